#include "core/interaction/Selectable.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/IFocusable.h"
#include "core/interaction/IMirroredRow.h"
#include "core/interaction/InteractiveObject.h"
#include "core/interaction/Layers.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"
#include "engine/physics/FixedJoint.h"
#include "engine/scene/PrototypeCheck.h"
#include "input/QvInputManager.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

const engine::Logger selectableLog("Input");

bool IsVertical(Direction direction) {
    return direction == Direction::Up || direction == Direction::Down;
}

/// Whether the row or column numbers grow or shrink in that direction.
int SignOf(Direction direction) {
    return direction == Direction::Down || direction == Direction::Right ? 1 : -1;
}

void AddTriggerBox(SelectableArea& area, const engine::Bounds& bounds) {
    area.Colliders.push_back(&area.Owner().AddComponent<engine::BoxCollider>([&bounds](engine::BoxCollider& box) {
        box.Center = bounds.Center;
        box.Size = bounds.Size;
        box.IsTrigger = true;
        box.SetEnabled(false);
    }));
}

}  // namespace

ENGINE_REGISTER(Selectable);

// A node may do without a highlight. But if it leads to no others, and one lies unused, the reference was forgotten.
const bool CHECKS_SELECTABLES = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    if (object.Parent()) return;
    auto unused = object.GetComponentsInChildren<Highlightable>(engine::Search::WithInactive);
    const auto nodes = object.GetComponentsInChildren<Selectable>(engine::Search::WithInactive);
    for (const Selectable* node : nodes) std::erase(unused, node->Highlight.Get());
    if (unused.empty()) return;
    for (const Selectable* node : nodes)
        if (node->Children.empty()) engine::RequireReference(node->Highlight, "Selectable", "Highlight");
});

void Selectable::OnCreated() {
    for (Selectable* child : Children)
        if (child && !child->Parent) child->Parent = this;
}

void Selectable::OnStarted() {
    highlightCount = 0;
    CreateSelectableArea();
    Init();
    if (SelectableArea && !SelectableArea->Selectable) SelectableArea->Selectable = this;
}

void Selectable::Init() {
    if (ChildRowLength <= 0) return;
    if (Localization::IsCurrentLanguageRTL())
        for (IMirroredRow* row : GetComponentsInChildren<IMirroredRow>()) row->SetRTL();

    bool keepsLastSelected = false;
    for (int cell = 0; cell < std::ssize(Children); ++cell) {
        Selectable* child = Children[cell];
        if (!child) continue;
        child->x = cell % ChildRowLength;
        child->y = cell / ChildRowLength;
        keepsLastSelected |= child == LastSelectedChild;
    }
    if (!keepsLastSelected) LastSelectedChild = nullptr;
}

Selectable* Selectable::GetDefaultChild() const {
    if (DefaultSelectableIndex >= 0 && DefaultSelectableIndex < std::ssize(Children) &&
        Children[DefaultSelectableIndex])
        return Children[DefaultSelectableIndex];
    for (Selectable* child : Children)
        if (child) return child;
    return nullptr;
}

Selectable* Selectable::GetCurrentChild() const {
    return LastSelectedChild ? LastSelectedChild.Get() : GetDefaultChild();
}

Selectable* Selectable::GetChild(int cX, int cY) const {
    const int cell = cY * ChildRowLength + cX;
    if (cX < 0 || cX >= ChildRowLength || cell < 0 || cell >= std::ssize(Children)) return nullptr;
    return Children[cell];
}

int Selectable::GetNextEmptyChildIndex() const {
    for (int cell = 0; cell < std::ssize(Children); ++cell)
        if (!Children[cell]) return cell;
    return -1;
}

bool Selectable::IsLeafNode() const {
    return !GetDefaultChild();
}

bool Selectable::IsLeafParent() const {
    return std::ranges::all_of(PresentChildren(), &Selectable::IsLeafNode);
}

std::vector<Selectable*> Selectable::PresentChildren() const {
    std::vector<Selectable*> present;
    for (Selectable* child : Children)
        if (child) present.push_back(child);
    return present;
}

Selectable* Selectable::GetSelectable(Direction direction) const {
    if (!Parent || Parent->ChildRowLength <= 0 || IsPassThrough || direction == Direction::None) return nullptr;
    return Parent->UseRowBasedChildSelection ? GetSelectableByRow(direction) : GetNearestSelectable(direction);
}

Selectable* Selectable::GetNearestSelectable(Direction direction) const {
    const int rows = (std::ssize(Parent->Children) + Parent->ChildRowLength - 1) / Parent->ChildRowLength;
    const int count = std::max(Parent->ChildRowLength, rows);
    // The straight line is searched to its end before any cell beside it.
    const auto search = [&](int nearest, int farthest) -> Selectable* {
        for (int aside = 0; aside < count; ++aside)
            for (int ahead = nearest; ahead <= farthest; ++ahead)
                if (Selectable* found = Probe(direction, aside, ahead)) return found;
        return nullptr;
    };
    if (Selectable* found = search(1, count - 1)) return found;
    const bool wraps = IsVertical(direction) ? Parent->AllowSelectionWrapY : Parent->AllowSelectionWrapX;
    return wraps ? search(-count, -1) : nullptr;
}

Selectable* Selectable::GetSelectableByRow(Direction direction) const {
    for (int i = 0; i < Parent->ChildRowLength; ++i)
        if (Selectable* found = IsVertical(direction) ? Probe(direction, -i, 1) : Probe(direction, 0, i + 1))
            return found;
    return nullptr;
}

Selectable* Selectable::Probe(Direction direction, int aside, int ahead) const {
    const int forward = SignOf(direction) * ahead;
    for (const int side : {-aside, aside}) {
        Selectable* found =
            IsVertical(direction) ? Parent->GetChild(x + side, y + forward) : Parent->GetChild(x + forward, y + side);
        if (found && found->Owner().IsActiveInHierarchy()) return found;
    }
    return nullptr;
}

bool Selectable::IsInteracting() const {
    const auto* part = GetComponent<InteractiveObject>();
    return part && part->IsInteracting();
}

bool Selectable::IsSelectableAreaActive() const {
    return SelectableArea && SelectableArea->IsActive() && IsActiveAndEnabled();
}

float Selectable::GetFocusDistance() const {
    const bool isTouch = QvInputManager::CurrentControlType() == ControlType::Touch;
    if (isTouch && !engine::Approximately(TouchFocusDistance, 0)) return TouchFocusDistance;
    return engine::Approximately(FocusDistance, 0) ? DEFAULT_FOCUS_DISTANCE : FocusDistance;
}

void Selectable::HandleSelect(bool playSound) {
    selectableLog.Debug("HandleSelect: {0}", Name());
    SetHighlight(true);
    if (playSound) engine::Audio::PlayAt("selectiontick", Owner().Position());
    OnSelect();
}

void Selectable::HandleDeselect(Selectable* newSelectable) {
    selectableLog.Debug("HandleDeselect: {0} (new selectable will be {1})", Name(),
                        newSelectable ? newSelectable->Name() : "");
    SetHighlight(false);
    OnInteractEnded();
    OnDeselect(newSelectable);
}

bool Selectable::HandleInteract() {
    selectableLog.Debug("OnInteract: {0}", Name());
    if (auto* module = GetComponent<IFocusable>()) {
        module->Focused();
        OnFocus();
    }
    if (auto* part = GetComponent<InteractiveObject>(); part && part->IsEnabled()) {
        part->OnInteractComplete.Remove(this);
        part->OnInteractComplete.Add(this, [this](InteractiveObject&) { OnInteractEnded(); });
        part->Interact();
    }
    return !OnInteract || OnInteract();
}

void Selectable::OnInteractEnded() {
    if (auto* part = GetComponent<InteractiveObject>()) part->InteractEnded();
}

bool Selectable::HandleCancel() {
    selectableLog.Debug("HandleCancel: {0}", Name());
    if (Selectable* parent = Parent) parent->HandleDefocus();
    return !OnCancel || OnCancel();
}

void Selectable::HandleDefocus() {
    if (auto* focusable = GetComponent<IFocusable>()) focusable->Defocused();
    OnDefocus();
}

bool Selectable::HandleDirection(Direction direction) {
    auto* part = GetComponent<InteractiveObject>();
    if (part && part->HandleDirection(direction)) return true;
    if (direction == Direction::Right) HandleRightPush();
    if (direction == Direction::Left) HandleLeftPush();
    return false;
}

void Selectable::HandleAnalog(float horizontal, float vertical) {
    if (auto* part = GetComponent<InteractiveObject>()) part->HandleAnalog(horizontal, vertical);
}

Highlightable::HighlightTypeEnum Selectable::GetHighlightType() const {
    using enum Highlightable::HighlightTypeEnum;
    if (ForceInteractionHighlight) return Interaction;
    return !ForceSelectionHighlight && GetComponent<InteractiveObject>() ? Interaction : Selection;
}

void Selectable::SetHighlight(bool on) {
    if (!Highlight) return;
    if (on) {
        Highlight->On(GetHighlightType());
        OnHighlight();
    } else {
        Highlight->Off();
        OnHighlightEnded();
    }
}

void Selectable::ToggleHighlightScanlineActive(bool isActive) {
    if (!Highlight) return;
    if (isActive)
        Highlight->ScanlineActivate(GetHighlightType());
    else
        Highlight->ScanlineDeactivate();
}

void Selectable::AddHighlight() {
    ++highlightCount;
    if (!IsHeldByJoint()) SetHighlight(true);
}

void Selectable::RemoveHighlight() {
    highlightCount = std::max(highlightCount - 1, 0);
    if (highlightCount == 0) SetHighlight(false);
}

void Selectable::OnMotionHeld() {
    SetHighlight(false);
}

void Selectable::OnMotionReleased() {
    if (highlightCount > 0 && !IsHeldByJoint()) SetHighlight(true);
}

bool Selectable::IsHeldByJoint() const {
    const auto* joint = GetComponent<engine::FixedJoint>();
    return joint && joint->ConnectedBody();
}

void Selectable::CreateSelectableArea() {
    if (!Highlight || SelectableArea) return;
    engine::GameObject& object = Highlight->Owner();
    SelectableArea = &object.AddComponent<game::SelectableArea>();
    SelectableArea->Selectable = this;
    if (Owner().Layer != layers::KEEPS_AREA_LAYER) object.Layer = layers::INTERACTIVE;

    AddTriggerBox(*SelectableArea, Highlight->HitBounds());
    for (const engine::BoxCollider* extra : AdditionalCrosshairColliders) {
        if (!extra) continue;
        AddTriggerBox(*SelectableArea, extra->LocalBounds());
        engine::Destroy(&extra->Owner());
    }
    SelectableArea->DeactivateSelectableArea();
}

void Selectable::SwitchArea(bool active) {
    if (active) CreateSelectableArea();
    if (!SelectableArea) return;
    if (active)
        SelectableArea->ActivateSelectableArea();
    else
        SelectableArea->DeactivateSelectableArea();
}

void Selectable::ActivateChildSelectableAreas() {
    SwitchArea(false);
    for (Selectable* child : PresentChildren()) child->SwitchArea(true);
}

void Selectable::DeactivateChildSelectableAreas(Selectable* newParent) {
    for (const Selectable* above = newParent; above; above = above->Parent)
        if (above == this) return;

    Selectable* node = this;
    for (; node && node != newParent; node = node->Parent) node->DeactivateImmediateChildSelectableAreas();
    if (node) node->SwitchArea(true);
}

void Selectable::DeactivateImmediateChildSelectableAreas() {
    for (Selectable* child : PresentChildren()) child->SwitchArea(false);
}

void Selectable::ActivateMotionControls() {
    for (Selectable* child : PresentChildren()) child->ActivateMotionControls();
    auto* holdable = GetComponent<FloatingHoldable>();
    if (holdable || IsLeafNode())
        SwitchArea(true);
    else if (GetComponent<IFocusable>())
        SwitchArea(false);  // a module counts as a leaf until it has made its parts
    if (holdable) holdable->EnableMotionControls();
}

void Selectable::DeactivateMotionControls() {
    for (Selectable* child : PresentChildren()) child->DeactivateMotionControls();
    auto* holdable = GetComponent<FloatingHoldable>();
    if (holdable || IsLeafNode()) SwitchArea(holdable != nullptr);
    if (holdable) holdable->DisableMotionControls();
}

}  // namespace game
