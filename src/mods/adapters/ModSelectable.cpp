#include "mods/adapters/ModSelectable.h"

#include "core/BombComponent.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Layers.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "input/QvInputManager.h"
#include "mods/adapters/ModHoldable.h"
#include "mods/adapters/Proxy.h"
#include "mods/api/JxSelectable.h"

namespace game {
namespace {

constexpr float MOD_OUTLINE_WIDTH = 0.002f;
/// In metres: on a module, whose slot is 0.22 wide, and elsewhere, as round a case.
constexpr float LARGEST_MARK_ON_MODULE = 0.23f, LARGEST_MARK = 0.9f;

/// Whether its code has made it, maybe from a template, and nobody has taken it in yet.
bool IsNew(const JxSelectable* child) {
    const auto* node = child ? child->GetComponent<ModSelectable>() : nullptr;
    return child && !(node && node->Parent);
}

}  // namespace

ENGINE_REGISTER(ModSelectable);
ENGINE_REGISTER(ModHighlightable);

void ModSelectable::OnCreated() {
    auto& proxy = ProxyOf<JxSelectable>(*this);
    ForwardEvents(proxy);
    proxy.OnInteractionPunch.Add(this, &ModSelectable::OnAddInteractionPunch);
    proxy.OnUpdateChildren.Add(this, &ModSelectable::OnUpdateChildren);
    CreateSelectableArea();
    Init();
}

void ModSelectable::OnStarted() {
    Selectable::OnStarted();
    const auto& proxy = ProxyOf<JxSelectable>(*this);
    if (proxy.OnInteractEnded) HasInteractEnded = true;  // it lasts while the button is held
    if (Parent && std::ranges::any_of(proxy.Children, IsNew)) OnUpdateChildren(nullptr);  // made in an `OnCreated`
}

/// A player who is among the keys of a panel that goes finds those of the next one, or the way out, and sees the whole
/// bomb again once a module has gone.
void ModSelectable::OnDisabled() {
    const QvInputManager* input = QvInputManager::Instance;
    const Selectable* parent = input ? input->SelectableManager->GetCurrentParent() : nullptr;
    if (!parent || !parent->Owner().IsInside(Owner())) return;
    if (!Parent || !Parent->IsActiveAndEnabled()) return;
    input->SelectableManager->SetCurrentParent(Parent);
    Parent->OnDrillTo();
    FloatingHoldable* held = input->SelectableManager->GetCurrentFloatingHoldable();
    if (held && FocusOnInteraction) held->Defocus(/*rotateBaseObject=*/true, /*rotateControls=*/true);
}

void ModSelectable::ForwardEvents(const JxSelectable& proxy) {
    OnInteract.Add(&proxy, [this, &proxy] {
        if (!IsActiveAndEnabled()) return false;  // a gamepad's selection may stand on a key that has been hidden
        isInteracting = true;
        const bool goesIn = AskMod(*this, proxy.OnInteract, true);
        isPressed = true;
        return goesIn && IsActiveAndEnabled();
    });
    OnCancel.Add(&proxy, [this, &proxy] { return AskMod(*this, proxy.OnCancel, true); });
    OnDeselect.Add(&proxy, [this, &proxy](Selectable*) { TellMod(*this, proxy.OnDeselect); });
    const auto forward = [&](JxSelectable::Action& ours, const JxSelectable::Action& theirs) {
        ours.Add(&proxy, [this, &theirs] { TellMod(*this, theirs); });
    };
    forward(OnSelect, proxy.OnSelect);
    forward(OnHighlight, proxy.OnHighlight);
    forward(OnHighlightEnded, proxy.OnHighlightEnded);
    forward(OnFocus, proxy.OnFocus);
    forward(OnDefocus, proxy.OnDefocus);
    forward(OnLeft, proxy.OnLeft);
    forward(OnRight, proxy.OnRight);
}

void ModSelectable::CopyAllSettingsBelow(const engine::GameObject& root) {
    // Also those that the mod shows only later.
    for (ModSelectable* node : root.GetComponentsInChildren<ModSelectable>(engine::Search::WithInactive)) {
        node->CopySettingsFromProxy();
        node->LetPointAt();
    }
}

void ModSelectable::LetPointAt() {
    if (Highlight || !ProxyOf<JxSelectable>(*this).SelectableColliders.empty()) return;
    Highlight = &Owner().GetOrAddComponent<ModHighlightable>();
    Highlight->IgnoreAsChildHighlight = true;  // else a module that is pointed at would light its keys
}

void ModSelectable::CopySettingsFromProxy() {
    const auto& proxy = ProxyOf<JxSelectable>(*this);
    if (proxy.Parent) Parent = proxy.Parent->GetComponent<Selectable>();
    IsPassThrough = proxy.IsPassThrough;
    if (proxy.Highlight) {
        Highlight = &proxy.Highlight->Owner().GetOrAddComponent<ModHighlightable>();
        Highlight->IgnoreAsChildHighlight = true;  // of a node above this one
    }
    CopyChildren();
    AllowSelectionWrapX = proxy.AllowSelectionWrapX;
    AllowSelectionWrapY = proxy.AllowSelectionWrapY;
    ForceSelectionHighlight = proxy.ForceSelectionHighlight;
    ForceInteractionHighlight = proxy.ForceInteractionHighlight;
}

void ModSelectable::CopyChildren() {
    const auto& proxy = ProxyOf<JxSelectable>(*this);
    Children.clear();
    for (const JxSelectable* node : proxy.Children) {
        ModSelectable* child = node ? node->GetComponent<ModSelectable>() : nullptr;
        if (child && !child->Parent) child->Parent = this;
        Children.emplace_back(child);
    }
    if (proxy.ChildRowLength != 0)
        ChildRowLength = proxy.ChildRowLength;
    else if (!Children.empty())  // an emptied grid keeps its length, without which `Init` does nothing
        ChildRowLength = static_cast<int>(Children.size());
}

// A key that is shown only later has it before its `OnCreated`: as soon as the player is where it will be.
void ModSelectable::CreateSelectableArea() {
    const auto& colliders = ProxyOf<JxSelectable>(*this).SelectableColliders;
    if (!SelectableArea && !colliders.empty()) CreateSelectableArea(colliders);
    const bool isNew = !SelectableArea;
    Selectable::CreateSelectableArea();
    if (isNew && SelectableArea) hitBox = dynamic_cast<engine::BoxCollider*>(SelectableArea->Colliders.back().Get());
    FitHitBox();
    if (SelectableArea && !Parent && GetComponent<ModHoldable>()) SelectableArea->ActivateSelectableArea();
}

/// Its code may give it another text at any time, or show or move a part of it.
void ModSelectable::OnStep() {
    if (!IsSelectableAreaActive() || !Highlight || !Highlight->FollowsParts()) return;
    if (!Highlight->IsOn()) isPressed = false;
    // One that gives way to the pointer stays under it, but a press may move it away, at once or slowly.
    if (!Highlight->IsOn() || Highlight->ScanlineMode() || isPressed) FitHitBox();
}

void ModSelectable::FitHitBox() const {
    if (!hitBox || !Highlight) return;
    const engine::Bounds bounds = Highlight->HitBounds();
    hitBox->Center = bounds.Center;
    hitBox->Size = bounds.Size;
}

void ModSelectable::CreateSelectableArea(const std::vector<engine::Ptr<engine::Collider>>& colliders) {
    SelectableArea = &engine::GameObject::Create("SelectableArea", &Owner()).AddComponent<game::SelectableArea>();
    SelectableArea->Selectable = this;
    for (engine::Collider* collider : colliders) {
        if (!collider) continue;
        collider->Owner().GetOrAddComponent<game::SelectableArea>().Selectable = this;
        collider->SetEnabled(false);
        collider->IsTrigger = true;
        collider->Owner().Layer = layers::INTERACTIVE;
        SelectableArea->Colliders.emplace_back(collider);
    }
}

Highlightable::HighlightTypeEnum ModSelectable::GetHighlightType() const {
    const bool isKey = !ForceSelectionHighlight && Children.empty();
    return isKey ? Highlightable::HighlightTypeEnum::Interaction : Selectable::GetHighlightType();
}

void ModSelectable::OnInteractEnded() {
    Selectable::OnInteractEnded();
    if (std::exchange(isInteracting, false)) TellMod(*this, ProxyOf<JxSelectable>(*this).OnInteractEnded);
}

void ModSelectable::OnAddInteractionPunch(float intensityModifier) const {
    QvInputManager::Instance->AddInteractionPunch(Owner().Position(), HapticType::Interaction, intensityModifier);
}

void ModSelectable::OnUpdateChildren(JxSelectable* childToSelect) {
    QvInputManager& input = *QvInputManager::Instance;
    Selectable* before = input.GetCurrentSelectable();
    DeactivateImmediateChildSelectableAreas();
    for (const JxSelectable* child : ProxyOf<JxSelectable>(*this).Children) {
        if (!IsNew(child)) continue;
        child->Owner().GetOrAddComponent<ModSelectable>();
        CopyAllSettingsBelow(child->Owner());
    }
    CopyChildren();
    Init();

    if (input.SelectableManager->GetCurrentParent() == this) {
        OnDrillTo();
        if (childToSelect) input.Select(childToSelect->GetComponent<ModSelectable>());
        Selectable* now = input.GetCurrentSelectable();
        if (before && now != before) before->SetHighlight(false);
        if (now && now != before && input.HighlightOnInteraction()) now->SetHighlight(true);
    }
    if (!QvInputManager::IsMotionControlMode()) return;
    if (SelectableArea) SelectableArea->DeactivateSelectableArea();  // a hand touches it only while it has no children
    ActivateMotionControls();
}

void ModHighlightable::OnCreated() {
    const auto& proxy = ProxyOf<JxHighlightable>(*this);
    HighlightScale = proxy.HighlightScale;
    OutlineAmount = proxy.OutlineAmount;
    if (HighlightScale == engine::Vec3(0)) {  // the game chooses: what its own keys and holdables have
        const bool isInHand = !GetComponentInParent<BombComponent>();
        Style = isInHand ? StyleEnum::Contour : StyleEnum::Rim;
        if (OutlineAmount == 0) OutlineAmount = MOD_OUTLINE_WIDTH;
    }
    // A model file's meshes lie below it, and code may bring some later.
    if (Highlightable::Parts(engine::Search::WithInactive).empty()) Shape = &Owner();
    isMark = HitBounds().Size == engine::Vec3(0);
    Highlightable::OnCreated();
}

/// What shows now, also for the hit area. While nothing does, one box: round what may show later, round the texts, or
/// that of a mark.
std::vector<Highlightable::Part> ModHighlightable::Parts(engine::Search) const {
    std::vector<Part> parts = Highlightable::Parts(engine::Search::ActiveOnly);
    if (!parts.empty()) return parts;
    parts = Highlightable::Parts(engine::Search::WithInactive);
    if (parts.empty())
        for (const engine::Text* text : GetComponentsInChildren<engine::Text>(engine::Search::WithInactive)) {
            const engine::Bounds letters = text->LocalBounds();  // they may come later
            const bool isEmpty = letters.Size == engine::Vec3(0);
            parts.push_back({&text->Owner(), isEmpty ? engine::Bounds{{}, engine::Vec3(text->Size)} : letters});
        }
    return {{&Owner(), BoxRound(parts, Owner()).value_or(engine::Bounds{{}, SizeOfMark()})}};
}

void ModHighlightable::CreateOutline() {
    const auto* node = GetComponentInParent<Selectable>();
    const auto showsInItsPlace = [&](const Highlightable* other) {
        return &other->Owner() != &Owner() && !other->IgnoreAsChildHighlight &&
               other->GetComponentInParent<Selectable>() == node;
    };
    if (Shape && std::ranges::any_of(GetComponentsInChildren<Highlightable>(), showsInItsPlace)) return;
    Highlightable::CreateOutline();
}

/// By its scale, an object that was empty when it was created marks a place to press, such as a key that is painted on
/// a plate. Along an axis that is not scaled, the place is flat. A larger object may wait for something to show.
engine::Vec3 ModHighlightable::SizeOfMark() const {
    if (!isMark) return engine::Vec3(0);
    const engine::Vec3 isScaled(glm::notEqual(Owner().LocalScale(), engine::Vec3(1)));
    engine::Vec3 size = isScaled * glm::abs(Owner().WorldScale());
    const auto* module = GetComponentInParent<BombComponent>();
    if (module) size /= module->Owner().WorldScale();
    const engine::Vec3 largest(module ? LARGEST_MARK_ON_MODULE : LARGEST_MARK);
    return glm::all(glm::lessThan(size, largest)) ? isScaled : engine::Vec3(0);
}

}  // namespace game
