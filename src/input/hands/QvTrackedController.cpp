#include "input/hands/QvTrackedController.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"
#include "flow/SceneManager.h"
#include "flow/rooms/Room.h"
#include "input/QvInputManager.h"
#include "input/gaze/LaserPointer.h"
#include "input/hands/ControllerBinding.h"
#include "input/hands/MotionControls.h"
#include "input/hands/OverlapSphereZone.h"
#include "menus/dossier/MainMenu.h"
#include "progress/DemoManager.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

using engine::GameObject;
using engine::Vec3;

constexpr float LASER_REACH = 100;
constexpr float FASTEST_THROWN_SPIN = 100;
/// Metres between a held thing and its place in the hand, from which on the hand feels it, and feels it fully.
constexpr float FAINTEST_STRETCH = 0.025f, FULL_STRETCH = 0.15f;
/// Of a thing that is put into the left hand, from its tip.
constexpr Vec3 FORCED_GRAB_OFFSET{0.125f, 0, 0.125f}, FORCED_GRAB_ANGLES{-35, 0, 0};

bool IsInAHand(const GameObject& holdable) {
    const auto* joint = holdable.GetComponent<engine::FixedJoint>();
    return joint && joint->ConnectedBody();
}

Selectable* NodeOfHoldable(const GameObject* holdable) {
    return holdable ? holdable->GetComponent<Selectable>() : nullptr;
}

/// Even its lowest corner.
bool IsAboveItsPlace(const GameObject& thing) {
    const auto* holdable = thing.GetComponent<FloatingHoldable>();
    return !holdable || !holdable->DistanceCollider ||
           holdable->DistanceCollider->WorldBounds().Min().y > holdable->OrigPosition.y;
}

GameObject* RoomsDossier() {
    const Room* room = SceneManager::Instance ? SceneManager::Instance->CurrentRoom() : nullptr;
    return room && room->MainMenu ? &room->MainMenu->Owner() : nullptr;
}

float MenuButtonHoldTime() {
    return DemoManager::Instance().Settings.MotionControlMenuButtonHoldTime;
}

}  // namespace

ENGINE_REGISTER(QvTrackedController);

bool QvTrackedController::IsSchemeActive() const {
    return Controls && Controls->IsActiveController();
}

bool QvTrackedController::IsInteractionAllowed() const {
    return Controls && Controls->IsInteractionAllowed;
}

bool QvTrackedController::IsConnected() const {
    return ControllerBinding::ControllerOf(Side()).IsConnected;
}

bool QvTrackedController::IsLaserController() const {
    return Controls && Controls->LaserController == this;
}

bool QvTrackedController::IsGrabbingObject() const {
    return fixedJoint && fixedJoint->ConnectedBody();
}

GameObject* QvTrackedController::CurrentlyGrabbedObject() const {
    return IsGrabbingObject() ? &fixedJoint->Owner() : nullptr;
}

bool QvTrackedController::IsHoldingMenu() const {
    return IsGrabbingObject() && currentHoldable == RoomsDossier();
}

GameObject* QvTrackedController::GrabAnchor() const {
    return &BodyGrabZone->Owner();
}

// A forced grab outlasts the time in which the hand was off, but the two have drifted apart.
void QvTrackedController::OnEnabled() {
    GameObject* held = CurrentlyGrabbedObject();
    if (!held || isReleaseAllowed) return;
    ForceReleaseObject(false);
    ForceGrab(*held, /*dropIfAlreadyHolding=*/false, /*allowRelease=*/false);
}

void QvTrackedController::OnDisabled() {
    if (IsGrabbingObject() && BodyRenderer && ControllerTip) ReleaseObject(false);
}

void QvTrackedController::OnStep() {
    shouldHandleInteractHaptics = false;
    isBack = !std::exchange(wasConnected, IsConnected());
    FollowOldPull();
    if (!IsGrabbingObject()) isReleaseAllowed = true;  // what it held may have gone with its room
    Show();
    if (!IsConnected()) {
        GrabMenuReleased();
        if (!IsGrabbingObject()) SetCurrentHoldable(nullptr);
        return SetCurrentSelectable(nullptr);
    }
    if (HasLaserTip() && IsLaserController()) return UpdateLaser();

    if (IsGrabbingObject()) {
        // What cannot be dropped must not be knocked out either.
        if (isReleaseAllowed && IsAboveItsPlace(fixedJoint->Owner())) fixedJoint->PassesThroughAll = false;
        FeelStretch();
    } else if (UseSingleTriggerForGrabbingAndInteracting) {
        SelectForSingleTrigger();
    } else {
        SelectForSeparateTriggers();
    }

    if (menuButtonDownSince && engine::Time::Now() - *menuButtonDownSince > MenuButtonHoldTime()) {
        GrabMenu();
        GrabMenuReleased();
    }
}

void QvTrackedController::FollowOldPull() {
    constexpr float PULLED = engine::ControllerState::PULLED, LONGEST_TREMOR = 0.3f;  // seconds
    const float pull = ControllerBinding::ControllerOf(Side()).Trigger;
    if (isBack || pull > PULLED) pulledUntil = engine::Time::RealNow() + LONGEST_TREMOR;
    // A worn trigger never comes back all the way.
    const bool isLetGo = pull < PULLED / 2 || engine::Time::RealNow() >= pulledUntil;
    isOldPull = isBack || (isOldPull && !isLetGo);
}

void QvTrackedController::UpdateLaser() {
    const engine::Ray ray{ControllerTip->Owner().Position(), ControllerTip->Owner().Forward()};
    const auto hits = engine::Physics::RaycastAll(ray, LASER_REACH, engine::MaskOf(layers::INTERACTIVE));
    const SelectableArea* area = SelectableArea::AimedAt(ray, hits);
    SetCurrentSelectable(area ? area->Selectable.Get() : nullptr);
    ControllerTip->LaserPointer->OnIntersectionUpdated(hits.empty() ? Vec3(0) : hits.front().Point, !hits.empty());
}

void QvTrackedController::SelectForSeparateTriggers() {
    SetCurrentSelectable(IsInteractionAllowed() ? TipZone->GetSelectable() : nullptr);
    SetCurrentHoldable(BodyGrabZone->GetFloatingHoldableGO());
}

void QvTrackedController::SelectForSingleTrigger() {
    const bool isAtAPart = IsInteractionAllowed() && TipInteractZone->HasInteraction();
    SetCurrentSelectable(isAtAPart ? TipZone->GetSelectable() : nullptr);
    if (isAtAPart) return SetCurrentHoldable(nullptr);
    GameObject* atTip = TipZone->GetFloatingHoldableGO();
    SetCurrentHoldable(atTip ? atTip : BodyGrabZone->GetFloatingHoldableGO());
}

void QvTrackedController::FeelStretch() {
    const GameObject& held = fixedJoint->Owner();
    if (!held.IsActiveInHierarchy()) return;
    const float stretch = glm::distance(held.Position(), Owner().TransformPoint(fixedJoint->ConnectedAnchor()));
    if (stretch > FAINTEST_STRETCH)
        HapticEvent(HapticType::Breaking,
                    engine::Clamp01(engine::InverseLerp(FAINTEST_STRETCH, FULL_STRETCH, stretch)));
}

void QvTrackedController::SetCurrentSelectable(Selectable* selectable) {
    if (isCurrentlyInteracting) return;
    Selectable* old = std::exchange(currentSelectable, selectable);
    if (old && old != selectable) old->RemoveHighlight();
    if (!selectable) return ChangeTipState(TipState::Idle);
    if (old == selectable) return;
    selectable->AddHighlight();
    const bool works = selectable->GetHighlightType() == Highlightable::HighlightTypeEnum::Interaction;
    ChangeTipState(works ? TipState::Interactive : TipState::Selectable);
    HapticEvent(HapticType::InteractiveSelection, 1);
}

void QvTrackedController::SetCurrentHoldable(GameObject* holdable) {
    const bool isFree = holdable && !IsInAHand(*holdable);
    BodyRenderer->OwnMaterial().Colour = isFree ? BodyColorHoldable : BodyColorIdle;
    const GameObject* old = std::exchange(currentHoldable, holdable);
    if (old == holdable) return;
    if (ShowHighlightForHoldables) {
        if (Selectable* node = NodeOfHoldable(old)) node->RemoveHighlight();
        if (Selectable* node = NodeOfHoldable(holdable)) node->AddHighlight();
    }
    if (isFree) HapticEvent(HapticType::HoldableSelection, 1);
}

void QvTrackedController::ChangeTipState(TipState state) {
    ControllerTip->ChangeTipState(IsGrabbingObject() ? TipState::Hidden : state);
}

void QvTrackedController::SetRendered(bool rendered) {
    isRendered = rendered;
    Show();
}

void QvTrackedController::Show() const {
    const bool isShown = isRendered && IsConnected();
    ControllerTip->Owner().SetActive(isShown);
    BodyRenderer->Owner().SetActive(isShown && !IsGrabbingObject());
}

void QvTrackedController::InteractDown() {
    if (!IsSchemeActive()) return QvInputManager::Instance->SetControlType(ControlType::Motion);
    Interact();
}

void QvTrackedController::Interact() {
    if (!currentSelectable || isOldPull || isCurrentlyInteracting || currentSelectable->IsInteracting()) return;
    shouldHandleInteractHaptics = true;  // a part asks for its vibration while it is pressed
    currentSelectable->HandleInteract();
    isCurrentlyInteracting = true;
}

void QvTrackedController::InteractEnded() {
    if (!std::exchange(isCurrentlyInteracting, false) || !currentSelectable) return;
    currentSelectable->OnInteractEnded();
    SetCurrentSelectable(nullptr);
}

void QvTrackedController::GrabDown() {
    if (IsSchemeActive()) GrabObject();
}

void QvTrackedController::GrabReleased() {
    if (currentHoldable) ReleaseObject(false);
}

void QvTrackedController::InteractOrGrabDown() {
    if (!IsSchemeActive() || HasLaserTip()) return InteractDown();
    if (IsGrabbingObject()) return;
    if (TipZone->HasInteraction()) return Interact();
    // A press that narrowly misses a part must not snatch the bomb from the other hand.
    if (currentHoldable && !(TipInteractZone->HasInteraction() && IsInAHand(*currentHoldable))) GrabObject();
}

void QvTrackedController::InteractOrGrabReleased() {
    if (IsGrabbingObject()) ReleaseObject(false);
    InteractEnded();
}

void QvTrackedController::HandleAnyButtonPress() {
    if (Controls) Controls->HandleAnyButtonPress(*this);
}

void QvTrackedController::UpdateVelocities(Vec3 newVelocity, Vec3 newAngularVelocity) {
    velocity = newVelocity;
    angularVelocity = newAngularVelocity;
}

void QvTrackedController::GrabObject() {
    const engine::Ptr<GameObject> thing = currentHoldable;
    if (!thing || IsGrabbingObject()) return;
    if (auto* holdable = thing->GetComponent<FloatingHoldable>()) {
        holdable->OnMotionHeld(NeedComponent<engine::Rigidbody>(), BreakForce, BreakTorque);
        fixedJoint = thing->GetComponent<engine::FixedJoint>();
        Show();
        ChangeTipState(TipState::Hidden);
        SetCurrentSelectable(nullptr);
        HapticEvent(HapticType::Grab, 1);
    }
    if (Selectable* node = NodeOfHoldable(thing)) {
        node->OnMotionHeld();
        node->OnInteract();
    }
}

void QvTrackedController::ForceReleaseObject(bool jointBroke) {
    isReleaseAllowed = true;
    ReleaseObject(jointBroke);
}

void QvTrackedController::ReleaseObject(bool jointBroke) {
    if (!isReleaseAllowed) return;
    if (const GameObject* held = CurrentlyGrabbedObject()) {
        if (!jointBroke) engine::Destroy(fixedJoint);
        fixedJoint = nullptr;
        if (auto* body = held->GetComponent<engine::Rigidbody>()) {
            body->MaxAngularVelocity = FASTEST_THROWN_SPIN;
            body->SetVelocity(velocity);
            body->SetAngularVelocity(angularVelocity);
        }
        ChangeTipState(TipState::Idle);
    }
    SetCurrentHoldable(nullptr);
    if (jointBroke) HapticEvent(HapticType::BreakEvent, 1);
    Show();
}

void QvTrackedController::ForceGrab(GameObject& objectToHold, bool dropIfAlreadyHolding, bool allowRelease) {
    if (!IsSchemeActive()) return;
    const bool isSame = CurrentlyGrabbedObject() == &objectToHold;
    if (IsGrabbingObject() && (dropIfAlreadyHolding || !isSame)) ForceReleaseObject(false);
    if (isSame) return;

    const Vec3 offset = FORCED_GRAB_OFFSET * Vec3(Hand == HandEnum::Left ? 1 : -1, 1, 1);
    objectToHold.SetPosition(Owner().TransformPoint(ControllerTip->Owner().LocalPosition() + offset));
    objectToHold.SetRotation(Owner().Rotation() * engine::Euler(FORCED_GRAB_ANGLES));
    SetCurrentHoldable(&objectToHold);
    isReleaseAllowed = allowRelease;
    GrabObject();
    // It may have come inside the table, or under it, and its way up leads through.
    if (fixedJoint) fixedJoint->PassesThroughAll = true;
}

void QvTrackedController::GrabMenuDown() {
    if (isBack) return;
    if (MenuButtonHoldTime() > 0 && !IsHoldingMenu())
        menuButtonDownSince = engine::Time::Now();
    else
        GrabMenu();
}

void QvTrackedController::GrabMenu() {
    if (GameObject* dossier = RoomsDossier()) ForceGrab(*dossier, /*dropIfAlreadyHolding=*/true, /*allowRelease=*/true);
}

void QvTrackedController::HapticEvent(HapticType type, float intensity) {
    if (!PlayerSettingsManager::Instance().PlayerSettings().RumbleEnabled) return;
    if (!AbstractHapticUtil::IsInteractType(type) || shouldHandleInteractHaptics) OnHapticEvent(type, intensity);
}

}  // namespace game
