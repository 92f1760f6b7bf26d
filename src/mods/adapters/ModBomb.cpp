#include "mods/adapters/ModBomb.h"

#include "core/generation/BombComponentBacking.h"
#include "core/generation/BombFace.h"
#include "core/interaction/FloatingHoldable.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "flow/batching/TexturePacker.h"
#include "mods/adapters/ModSelectable.h"
#include "mods/adapters/Proxy.h"
#include "mods/api/JxBomb.h"
#include "mods/api/JxSelectable.h"

namespace game {
namespace {

const engine::Logger modBombLog("ModBomb");

constexpr float OUTLINE_WIDTH = 0.007f;  ///< that of the game's own case

BombComponentBacking* AddBacking(const JxModuleBacking* proxy) {
    if (!proxy) return nullptr;
    return &proxy->Owner().AddComponent<BombComponentBacking>([proxy](BombComponentBacking& backing) {
        backing.BackingDeep = proxy->BackingDeep;
        backing.BackingNormal = proxy->BackingNormal;
    });
}

}  // namespace

ENGINE_REGISTER(ModBomb);

void ModBomb::Init() {
    const auto& proxy = ProxyOf<JxBomb>(*this);
    WidgetAreas = proxy.WidgetAreas;
    visualTransform = proxy.visualTransform;
    // Nobody points at a face, only at the modules on it.
    for (ModSelectable* node : GetComponentsInChildren<ModSelectable>(engine::Search::WithInactive))
        node->CopySettingsFromProxy();
    Faces.clear();
    for (const JxBombFace* face : proxy.Faces) AddFace(*face);  // in this order, wherever they stand among the children
    Selectable& root = Owner().GetOrAddComponent<Selectable>();
    if (root.ChildRowLength == 0) root.ChildRowLength = static_cast<int>(Faces.size());
    const auto* node = GetComponent<JxSelectable>();
    if (!root.Highlight && (!node || node->SelectableColliders.empty())) root.Highlight = &AddHighlight();
    if (proxy.IsHoldable) AddHoldable();
    Scale = proxy.Scale;
    AddTexturePacker();
}

void ModBomb::AddFace(const JxBombFace& proxy) {
    // The case's own node leads to its faces, so it can't be that of one.
    engine::GameObject& object =
        &proxy.Owner() == &Owner() ? engine::GameObject::Create("Face", &Owner()) : proxy.Owner();
    BombFace& face = object.AddComponent<BombFace>();
    face.Anchors = proxy.Anchors;
    face.TimerAnchors = proxy.TimerAnchors;
    for (const JxModuleBacking* backing : proxy.Backings) face.Backings.emplace_back(AddBacking(backing));
    face.CreateComponentSpawnPoints();
    Faces.emplace_back(&face);

    // The generator fills this grid, so the mod cannot have listed its cells.
    Selectable& grid = face.Owner().GetOrAddComponent<Selectable>();
    if (!grid.Highlight) grid.IsPassThrough = true;  // a mouse cannot press it
    if (grid.ChildRowLength == 0) grid.ChildRowLength = static_cast<int>(face.Anchors.size());
    if (!grid.Parent) grid.Parent = &Owner().GetOrAddComponent<Selectable>();
}

/// A mouse picks up only what it can point at.
Highlightable& ModBomb::AddHighlight() {
    engine::GameObject& object = engine::GameObject::Create("Highlight", visualTransform);
    return object.AddComponent<Highlightable>([this](Highlightable& outline) {
        outline.Style = Highlightable::StyleEnum::Contour;
        outline.OutlineAmount = OUTLINE_WIDTH;
        outline.Shape = visualTransform;
    });
}

void ModBomb::AddHoldable() {
    const FloatingHoldable& usual = engine::Templates::Get("bomb/Case").NeedComponent<FloatingHoldable>();
    FloatingHoldable& holdable = Owner().AddComponent<FloatingHoldable>();
    holdable.CanBeRotated = usual.CanBeRotated;
    holdable.RestrictRotation = usual.RestrictRotation;
    holdable.MinimumDistance = usual.MinimumDistance;
    holdable.LetGoSound = usual.LetGoSound;
    holdable.DistanceCollider = visualTransform->GetComponent<engine::BoxCollider>();
    for (const FaceEnum face : {FaceEnum::Front, FaceEnum::Rear}) {
        if (holdable.Faces.size() < Faces.size())
            holdable.Faces.push_back({face, &Faces[holdable.Faces.size()]->NeedComponent<Selectable>()});
        else
            modBombLog.Warn("The case {0} can be held, but has no {1} face.", Name(), engine::NameOf(face));
    }
}

void ModBomb::AddTexturePacker() {
    const TexturePacker& usual =
        engine::Templates::Get("All/Templates/ModBombTexturePacker").NeedComponent<TexturePacker>();
    TexturePacker& packer = Owner().AddComponent<TexturePacker>();
    static_cast<TemplatePackerCommon::Limits&>(packer) = usual;
    packer.ShaderSettings = usual.ShaderSettings;
    packer.GenerateColorTextures = usual.GenerateColorTextures;
}

}  // namespace game
