#include "core/interaction/HighlightOutline.h"

#include <glm/gtc/matrix_transform.hpp>
#include <numbers>

#include "core/interaction/OutlineMeshes.h"
#include "engine/Engine.h"
#include "engine/render/DrawList.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/MeshRecipes.h"

namespace game {
namespace {

using engine::Mat4;
using Part = Highlightable::Part;
using Style = Highlightable::StyleEnum;

/// A line is drawn this many of its widths nearer to the eye, so that the bezel round a key does not hide it.
constexpr float LINE_LIFT = 4;

/// Brings a thing at that place nearer without moving it in the picture.
Mat4 TowardsEye(engine::Vec3 eye, engine::Vec3 place, float metres) {
    const float factor = std::max(0.5f, 1 - metres / glm::distance(eye, place));
    return glm::translate(glm::scale(glm::translate(Mat4(1), eye), engine::Vec3(factor)), -eye);
}

}  // namespace

ENGINE_REGISTER(HighlightOutline);

void HighlightOutline::Follow(Highlightable& highlight) {
    source = &highlight;
    Owner().SetLocalScale(highlight.OutlineScale());
    if (highlight.MaterialOverride) SetMaterial(highlight.MaterialOverride);

    engine::Material& material = OwnMaterial();
    material.Outline = highlight.Style == Style::Shell ? highlight.OutlineAmount : 0;
    material.IsTwoSided = highlight.Style != Style::Shell;
    sweepMaterial = material.Copy();
    sweepMaterial->IsScanline = true;
}

void HighlightOutline::OnEnabled() {
    Renderer::OnEnabled();
    shownAt = engine::Time::RealNow();
}

void HighlightOutline::Submit(engine::DrawList& list) {
    if (!source || !source->IsEnabled()) return;
    if (parts.empty() || source->FollowsParts()) {
        const auto before = std::exchange(parts, source->Parts(engine::Search::ActiveOnly));
        const std::optional<engine::Bounds> box = Highlightable::BoxRound(parts, source->ShapeObject());
        const auto [center, size] = std::exchange(builtAround, box.value_or(engine::Bounds{}));
        const auto isSame = [](const Part& a, const Part& b) { return a.Object == b.Object && a.Mesh == b.Mesh; };
        // A line is slow to build, so it follows only the box, and not each lamp that blinks on a case.
        const bool hasSameParts =
            source->Style == Style::Shell ? std::ranges::equal(parts, before, isSame) : !before.empty();
        if (center != builtAround.Center || size != builtAround.Size || !hasSameParts) Rebuild();
    }
    if (source->Style == Style::Contour)
        mesh = ContourAround(contourPoints, Owner().InverseTransformPoint(list.Eye), source->OutlineAmount);
    if (mesh.TriangleCount() == 0) return;

    const bool isResting = source->ScanlineMode() && !source->IsLit();
    const Pulse& pulse = CurrentPulse();
    Tint = isResting ? pulse.Colour.WithAlpha(RestingAlpha) : PulseColour();
    Tint.A *= source->Opacity;
    SubmitMesh(list, mesh);
    if (source->Style != Style::Shell) {
        const float lift = LINE_LIFT * source->OutlineAmount * Owner().WorldScale().y;
        list.Items.back().Matrix = TowardsEye(list.Eye, Bounds().Center, lift) * Owner().WorldMatrix();
    }
    if (!isResting || engine::Material::ScanlineOffset <= 0) return;

    engine::DrawItem sweep = list.Items.back();
    sweep.Material = sweepMaterial.get();
    sweep.Tint = pulse.PeakColour;
    sweep.Tint.A *= source->Opacity;
    list.Items.push_back(sweep);
}

void HighlightOutline::Rebuild() {
    mesh = {};
    std::vector<engine::Vec3> points;
    const auto add = [&](const engine::Mesh& part, const engine::Mat4& pose) {
        if (source->Style == Style::Shell) return AddShell(mesh, part, pose, source->OutlineAmount);
        for (const engine::Vertex& vertex : part.Vertices())
            points.emplace_back(pose * engine::Vec4(vertex.Position, 1));
    };
    for (const Part& part : parts) {
        const Mat4 pose = PoseWithin(*part.Object, source->ShapeObject());
        if (part.Mesh)
            add(*part.Mesh, pose);
        else
            add(*engine::MeshRecipes::Box(part.Box.Size), glm::translate(pose, part.Box.Center));
    }
    if (source->Style == Style::Rim) mesh = RimAround(points, source->OutlineAmount);
    if (source->Style == Style::Contour) contourPoints = OutermostOf(points);
}

const HighlightOutline::Pulse& HighlightOutline::CurrentPulse() const {
    return source->HighlightType() == Highlightable::HighlightTypeEnum::Interaction ? InteractionPulse : SelectionPulse;
}

engine::Color HighlightOutline::PulseColour() const {
    const Pulse& pulse = CurrentPulse();
    const double phase = (engine::Time::RealNow() - shownAt) / pulse.Seconds * 2 * std::numbers::pi;
    return engine::Lerp(pulse.Colour, pulse.PeakColour, static_cast<float>(0.5 + 0.5 * std::cos(phase)));
}

}  // namespace game
