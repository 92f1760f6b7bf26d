#include "core/interaction/Highlightable.h"

#include "core/interaction/HighlightOutline.h"
#include "core/interaction/OutlineMeshes.h"
#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "input/QvInputManager.h"
#include "platform/objects/GlobalTemplates.h"

namespace game {
namespace {

using engine::Bounds;
using engine::Vec3;

const engine::Logger highlightableLog("Highlightable");

/// A copy without an outline peeps out at the sides of its mesh, and stays below its top.
constexpr Vec3 PLAIN_COPY_SCALE{1.1f, 0.56f, 1.1f};

}  // namespace

ENGINE_REGISTER(Highlightable);

void Highlightable::OnCreated() {
    hasShape = !Parts(engine::Search::WithInactive).empty();
    layer = Owner().Layer;
    if (!hasShape) return;
    if (QvInputManager::Instance)
        scanlineMode = QvInputManager::CurrentControlType() == ControlType::Touch;
    else
        highlightableLog.Error("Trying to choose highlight shader, but QvInputManager is not yet initialzied!");
}

std::vector<Highlightable::Part> Highlightable::Parts(engine::Search search) const {
    if (Frame) return {{&ShapeObject(), *Frame}};
    const auto renderers = Shape ? Shape->GetComponentsInChildren<engine::MeshRenderer>(search)
                                 : Owner().GetComponents<engine::MeshRenderer>();
    std::vector<Part> parts;
    parts.reserve(renderers.size());
    for (const engine::MeshRenderer* renderer : renderers)
        if (renderer->Mesh) parts.push_back({&renderer->Owner(), renderer->LocalBounds(), renderer->Mesh});
    return parts;
}

Vec3 Highlightable::OutlineScale() const {
    if (HighlightScale != Vec3(0)) return HighlightScale;
    return OutlineAmount != 0 || Style != StyleEnum::Shell ? Vec3(1) : PLAIN_COPY_SCALE;
}

std::optional<Bounds> Highlightable::BoxRound(const std::vector<Part>& parts, const engine::GameObject& space) {
    std::optional<Bounds> box;
    for (const Part& part : parts) {
        const Bounds here = part.Box.Transformed(PoseWithin(*part.Object, space));
        box = box ? box->With(here) : here;
    }
    return box;
}

Bounds Highlightable::HitBounds() const {
    const std::optional<Bounds> box = HitBox ? HitBox : BoxRound(Parts(engine::Search::WithInactive), Owner());
    return box ? Bounds{box->Center, box->Size + 2 * HitMargin} : Bounds{Vec3(0), Vec3(1)};
}

Highlightable::HighlightTypeEnum Highlightable::GetHighlightType() const {
    if (hasShape) return highlightType;
    for (const Highlightable* below : GetComponentsInChildren<Highlightable>())
        if (below->hasShape && !below->IgnoreAsChildHighlight) return below->highlightType;
    return HighlightTypeEnum::Selection;
}

void Highlightable::On(HighlightTypeEnum type) {
    if (scanlineMode)
        ScanlineOn();
    else
        On(true, type);
}

void Highlightable::Off() {
    if (scanlineMode)
        ScanlineOff();
    else
        On(false, HighlightTypeEnum::Selection);
}

void Highlightable::On(bool on, HighlightTypeEnum type) {
    if (hasShape && on) highlightType = type;
    Show(on);
    for (Highlightable* follower : FollowersToSwitch(on)) follower->On(on, type);
}

void Highlightable::ScanlineActivate(HighlightTypeEnum type) {
    if (!scanlineMode) return;
    highlightType = type;
    Show(true);
    for (Highlightable* follower : FollowersToSwitch(true)) follower->ScanlineActivate(type);
}

void Highlightable::ScanlineDeactivate() {
    if (!scanlineMode) return;
    Show(false);
    for (Highlightable* follower : FollowersToSwitch(false)) follower->ScanlineDeactivate();
}

std::vector<Highlightable*> Highlightable::FollowersToSwitch(bool on) const {
    std::vector<Highlightable*> followers = GetComponentsInChildren<Highlightable>();
    std::erase_if(followers, [&](const Highlightable* other) {
        return &other->Owner() == &Owner() || other->IgnoreAsChildHighlight || other->isOn == on;
    });
    return followers;
}

void Highlightable::Show(bool shown) {
    if (!hasShape) return;
    isOn = shown;
    if (outline && outline->Owner().Parent() != &ShapeObject()) engine::Destroy(&outline->Owner());
    if (shown && !outline) CreateOutline();
    if (outline) outline->Owner().SetActive(shown);
}

void Highlightable::CreateOutline() {
    const GlobalTemplates* global = GlobalTemplates::Instance;
    const engine::GameObject& original =
        global && global->Highlight ? *global->Highlight : engine::Templates::Get("interaction/Highlight");
    engine::GameObject& copy = engine::Instantiate(original, &ShapeObject());
    copy.Layer = layer;
    outline = &copy.NeedComponent<HighlightOutline>();
    outline->Follow(*this);
}

}  // namespace game
