#include "core/interaction/HighlightOutline.h"

#include <glm/gtc/matrix_transform.hpp>
#include <numbers>

#include "core/interaction/Highlightable.h"
#include "core/interaction/OutlineMeshes.h"
#include "engine/Engine.h"
#include "engine/render/DrawList.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/MeshRecipes.h"

namespace game {
namespace {

using engine::Mat4;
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
    // A shell follows parts that come and go, as when a wire is cut, and a mod's key may change as its code likes. The
    // edge of a key of the game's own stays what it is.
    const engine::Bounds bounds = source->OutlinesAllOfItself() ? source->HitBounds() : engine::Bounds{};
    const bool hasMoved = bounds.Center != builtAround.Center || bounds.Size != builtAround.Size;
    if (!builtFrom || source->Style == Style::Shell || hasMoved) {
        const auto meshes = source->OutlinedMeshes(engine::Search::ActiveOnly);
        const std::vector<engine::Ptr<engine::MeshRenderer>> shown(meshes.begin(), meshes.end());
        if (shown != builtFrom || hasMoved) Rebuild(shown);
        builtAround = bounds;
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

void HighlightOutline::Rebuild(const std::vector<engine::Ptr<engine::MeshRenderer>>& shown) {
    builtFrom = shown;
    mesh = {};
    std::vector<engine::Vec3> points;
    const auto add = [&](const engine::Mesh& part, const engine::Mat4& pose) {
        if (source->Style == Style::Shell) return AddShell(mesh, part, pose, source->OutlineAmount);
        for (const engine::Vertex& vertex : part.Vertices())
            points.emplace_back(pose * engine::Vec4(vertex.Position, 1));
    };
    const bool isText = shown.empty() && source->OutlinesAllOfItself();
    if (const auto frame = isText ? source->HitBounds() : source->Frame) {
        add(*engine::MeshRecipes::Box(frame->Size), glm::translate(engine::Mat4(1), frame->Center));
    } else {
        for (const engine::MeshRenderer* part : shown)
            add(*part->Mesh, PoseWithin(part->Owner(), source->ShapeObject()));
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
