#include "core/interaction/SelectableManager.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/InteractionHint.h"
#include "core/interaction/Selectable.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/time/Tween.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

using engine::GameObject;
using engine::Quat;
using engine::Tween;

const engine::Logger selectionLog("Input");

/// How long a player who steps back does not yet see that this has been done for him, and lets go of the button.
constexpr float SECONDS_FOR_THE_SAME_STEP = 0.8f;

std::string_view NameForLog(const Selectable* node) {
    return node ? std::string_view(node->Name()) : "nothing";
}

Selectable* RootSelectable() {
    return QvInputManager::Instance ? QvInputManager::Instance->RootSelectable() : nullptr;
}

/// Takes the place of whatever turned the node before.
Tween Turn(GameObject& node, Quat from, Quat to, float seconds) {
    Tween::CancelAll(node);
    return Tween::Value(node, from, to, seconds, [&node](Quat rotation) { node.SetRotation(rotation); })
        .Eased(engine::Ease::InOutSine);
}

}  // namespace

ENGINE_REGISTER(SelectableManager);

void SelectableManager::OnCreated() {
    baseHeldObjectTransform = &GameObject::Create("BaseHeldObjectTransform", &Owner());
    controlsInspectRotation = &GameObject::Create("ControlsInspectRotation", &Owner());
    controlsRotation = &GameObject::Create("ControlsRotation", controlsInspectRotation);
}

void SelectableManager::SetCurrentParent(Selectable* parent) {
    currentParent = parent;
    if (engine::Application::IsQuitting()) return;
    if (parent && parent->ShowTouchInteractionHint)
        InteractionHint::Instance().StartHint();
    else
        InteractionHint::Instance().StopHint();
}

Selectable* SelectableManager::GetCurrentSelectable() const {
    return currentParent ? currentParent->GetCurrentChild() : nullptr;
}

void SelectableManager::Select(Selectable* newSelectable, bool playSound) {
    if (!newSelectable || newSelectable == GetCurrentSelectable()) return;
    if (Selectable* old = GetCurrentSelectable()) old->HandleDeselect(newSelectable);
    if (newSelectable->IsDestroyed()) return;  // a mod may take its module away now
    ConfigureSelectableAreas(newSelectable);

    Selectable* parent = newSelectable->Parent;
    if (currentParent && currentParent != parent) currentParent->OnDefocus();
    SetCurrentParent(parent ? parent : newSelectable);
    if (parent) parent->LastSelectedChild = newSelectable;
    HighlightSelection(playSound);
}

void SelectableManager::HighlightSelection(bool playSound) {
    Selectable* selection = GetCurrentSelectable();
    const QvInputManager* input = QvInputManager::Instance;
    if (!selection || !(IsSecondScreen || (input && input->HighlightOnInteraction()))) return;
    selectionLog.Debug("Select {0}", selection->Name());
    selection->HandleSelect(playSound);
}

void SelectableManager::SelectRootDefault() {
    Selectable* root = RootSelectable();
    Select(root, false);
    ConfigureSelectableAreas(root);
}

void SelectableManager::ConfigureSelectableAreas(Selectable* newSelectable) {
    if (!newSelectable) return;
    Selectable* parent = newSelectable->Parent;
    // Among siblings and cousins the old areas stay, so that a pointer can go from one module straight to the next.
    if (parent && currentParent && parent->Parent.Get() != currentParent->Parent.Get() &&
        !QvInputManager::IsMotionControlMode())
        currentParent->DeactivateChildSelectableAreas(parent);
    (parent ? parent : newSelectable)->ActivateChildSelectableAreas();
}

void SelectableManager::HandleInteract() {
    Selectable* selection = GetCurrentSelectable();
    selectionLog.Debug("HandleInteract {0}", NameForLog(selection));
    if (!selection) {
        if (!currentParent) return;
        currentParent->HandleInteract();
        if (currentParent) currentParent->OnInteractEnded();  // the schemes end only that of a selection
        return;
    }

    if (FloatingHoldable* held = currentFloatingHoldable; held && selection->FocusOnInteraction) {
        held->Focus(selection->Owner(), selection->GetFocusDistance(), /*rotateControls=*/true);
        startedOnBackFace = held->ActiveFace == FaceEnum::Rear;
    }
    if (auto* holdable = selection->GetComponent<FloatingHoldable>()) {
        Hold(holdable);
        startedOnBackFace = holdable->ActiveFace == FaceEnum::Rear;
    }
    if (selection->HandleInteract()) DrillIntoSelection(*selection);
}

void SelectableManager::DrillIntoSelection(const Selectable& interacted) {
    if (currentParent) currentParent->OnDefocus();
    // The interaction may have changed the selection.
    Selectable* selection = GetCurrentSelectable();
    if (!selection) return;
    selectionLog.Debug("HandleInteract: Selecting child of {0}, which is {1}.", interacted.Name(), selection->Name());
    const bool isBroughtClose = selection->FocusOnInteraction || selection->GetComponent<FloatingHoldable>();
    if (isBroughtClose && selection->IsLeafNode()) return EnterWithoutParts(*selection);
    Select(selection->GetCurrentChild(), false);

    selection = GetCurrentSelectable();
    if (selection && selection->IsPassThrough) Select(selection->GetCurrentChild(), false);
}

void SelectableManager::EnterWithoutParts(Selectable& node) {
    node.HandleDeselect(nullptr);
    node.ActivateChildSelectableAreas();
    SetCurrentParent(&node);
}

void SelectableManager::HandleCancel() {
    if (!currentParent || currentParent.Get() == lockedSelectable || engine::Time::Now() < cancelsCountFrom) return;
    Selectable* selection = GetCurrentSelectable();
    if (const Selectable* root = currentParent; !root->Parent) {
        if (selection) selection->HandleCancel();
        // The handler of a thing's interaction may have kept the player from going down into it.
        const Selectable* held =
            currentFloatingHoldable ? currentFloatingHoldable->GetComponent<Selectable>() : nullptr;
        if (held && held->Parent == root) LetGo();
        return;
    }

    if (selection) selection->HandleDeselect(currentParent);
    selectionLog.Debug("HandleCancel: {0} (parent is {1})", NameForLog(selection), NameForLog(currentParent));
    if (!selection) currentParent->HandleDefocus();
    // The handlers may have cleared the selection.
    if ((!selection || selection->HandleCancel()) && currentParent) ClimbToParent(*currentParent);
}

void SelectableManager::StepBackForPlayer() {
    HandleCancel();
    cancelsCountFrom = engine::Time::Now() + SECONDS_FOR_THE_SAME_STEP;
}

void SelectableManager::ClimbToParent(Selectable& left) {
    ConfigureSelectableAreas(&left);
    if (left.GetComponent<FloatingHoldable>()) LetGo();
    selectionLog.Debug("HandleCancel: Selecting parent of {0}, which is {1}", NameForLog(GetCurrentSelectable()),
                       left.Name());
    if (left.FocusOnInteraction && currentFloatingHoldable) currentFloatingHoldable->Defocus(true, true);
    if (!currentParent) return;
    SetCurrentParent(currentParent->Parent);

    const Selectable* selection = GetCurrentSelectable();
    if (selection && selection->IsPassThrough) HandleCancel();
    HighlightSelection(false);
}

void SelectableManager::HandleDirectionChange(Direction direction, bool playSound) {
    if (!currentParent) SetCurrentParent(RootSelectable());
    Selectable* selection = GetCurrentSelectable();
    if (!selection || selection->HandleDirection(direction) || lockedSelectable) return;
    // A push to the side may have turned a page.
    selection = GetCurrentSelectable();
    if (selection) Select(selection->GetSelectable(direction), playSound);
}

void SelectableManager::ClearSelection() {
    if (Selectable* selection = GetCurrentSelectable()) selection->SetHighlight(false);
    SetCurrentParent(nullptr);
    startedOnBackFace = false;
}

void SelectableManager::LockSelection(Selectable* selectable) {
    Select(selectable, true);
    lockedSelectable = selectable;
}

void SelectableManager::EnableMotionControls() {
    selectionLog.Debug("Enable motion controls");
    if (Selectable* root = RootSelectable()) root->ActivateMotionControls();
}

void SelectableManager::DisableMotionControls() {
    selectionLog.Debug("Disable motion controls");
    if (Selectable* root = RootSelectable()) root->DeactivateMotionControls();
}

void SelectableManager::Hold(FloatingHoldable* holdable) {
    if (!holdable || QvInputManager::IsMotionControlMode()) return;
    LetGo();
    if (PlayerController* player = PlayerController::Current())
        player->MoveCameraToHoldableTarget(holdable->HoldableTarget);
    currentFloatingHoldable = holdable;
    holdable->Hold();

    SetControlsRotation(holdable->Owner().Rotation());
    ResetTiltAndSpin();
    if (QvInputManager::Instance) QvInputManager::Instance->ResetRotation();
}

void SelectableManager::LetGo() {
    if (!currentFloatingHoldable) return;
    currentFloatingHoldable->LetGo();
    currentFloatingHoldable = nullptr;
    if (PlayerController* player = PlayerController::Current()) player->MoveCameraToDefault();
}

void SelectableManager::TutorialSetHoldable(FloatingHoldable* holdable) {
    currentFloatingHoldable = holdable;
}

FaceEnum SelectableManager::GetActiveFace() const {
    return currentFloatingHoldable ? currentFloatingHoldable->ActiveFace : FaceEnum::Front;
}

FaceEnum SelectableManager::FaceAt(float degrees) const {
    if (!currentFloatingHoldable || currentFloatingHoldable->Faces.size() < 2) return GetActiveFace();
    const float fromRear = std::abs(engine::DeltaAngle(180, degrees));
    if (std::abs(fromRear - 90) <= FaceSelectionAngleFuzz) return GetActiveFace();
    return fromRear < 90 ? FaceEnum::Rear : FaceEnum::Front;
}

void SelectableManager::HandleFaceSelection() {
    const FaceEnum shown = FaceAt(zSpin);
    if (shown != GetActiveFace()) SetActiveFace(shown);
}

void SelectableManager::SetActiveFace(FaceEnum face) {
    selectionLog.Debug("SetActiveFace({0})", engine::NameOf(face));
    FloatingHoldable* held = currentFloatingHoldable;
    if (!held) return;
    if (Selectable* node = held->Faces.size() > 1 ? held->GetFaceSelectable(face) : nullptr) {
        Select(node, false);
        if (node->IsPassThrough) HandleInteract();
    }
    held->ActiveFace = face;
    held->Defocus(false, false);
}

void SelectableManager::RotateControlsToFocus(Quat targetRotation, float tweenTime) {
    isRotatingToFocus = true;
    Turn(*controlsRotation, controlsRotation->Rotation(), targetRotation, tweenTime).Then([this] {
        isRotatingToFocus = false;
        ResetTiltAndSpin();
    });
}

void SelectableManager::RotateBaseObject(Quat startingRotation, Quat targetRotation, float tweenTime) {
    baseHeldObjectTransform->SetRotation(startingRotation);
    Turn(*baseHeldObjectTransform, startingRotation, targetRotation, tweenTime);
}

void SelectableManager::SetHeldObjectTiltEulerAngles(engine::Vec3 value) {
    if (glm::distance(value, heldObjectTiltEulerAngles) < 1e-5f) return;
    heldObjectTiltEulerAngles = value;
    OnHeldObjectTiltChangedExternally(value);
}

void SelectableManager::ResetTiltAndSpin() {
    zSpin = GetActiveFace() == FaceEnum::Rear ? 180 : 0;
    SetHeldObjectTiltEulerAngles(engine::Vec3(0));
}

}  // namespace game
