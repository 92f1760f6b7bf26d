#include "input/gaze/GazeControls.h"

#include <span>

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "input/Approach.h"
#include "input/QvInputManager.h"
#include "input/gaze/Crosshair.h"
#include "input/gaze/GazeTracker.h"
#include "input/gaze/TouchpadControls.h"
#include "input/pointer/DoubleClick.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

using Steps = std::span<const float>;

constexpr float FREE_ROLLS[] = {-180, -90, 0, 90, 180}, RESTRICTED_ROLLS[] = {-30, 0, 30};
/// The outermost steps are an overshoot, from which the object springs back.
constexpr float STEEPEST_PITCH = 90, OVERSHOOT_PITCH = 100;
constexpr float FREE_PITCHES[] = {-OVERSHOOT_PITCH, -STEEPEST_PITCH, 0, STEEPEST_PITCH, OVERSHOOT_PITCH};
constexpr float RESTRICTED_PITCHES[] = {-45, 0, 45};

constexpr float ROTATE_SPEED = 5, RESTRICTED_ROTATE_SPEED = 10;
/// Degrees from its step at which a restricted object turns back, and from the overshoot at which a free one does.
constexpr float RESTRICTED_ARRIVAL = 5, OVERSHOOT_ARRIVAL = 1;

float StepUp(Steps steps, float angle) {
    if (angle < steps.front()) return angle;
    const auto next = std::ranges::upper_bound(steps, angle);
    return next != steps.end() ? *next : steps.back();
}

float StepDown(Steps steps, float angle) {
    if (angle > steps.back()) return angle;
    const auto here = std::ranges::lower_bound(steps, angle);
    return here != steps.begin() ? here[-1] : steps.front();
}

bool IsTiltInverted() {
    PlayerSettingsManager& settings = PlayerSettingsManager::Instance();
    return settings.Initialized() && settings.PlayerSettings().InvertTiltControls;
}

}  // namespace

ENGINE_REGISTER(GazeControls);

void GazeControls::OnCreated() {
    if (TouchpadControls* touchpad = QvInputManager::Instance->TouchpadControls) ListenTo(*touchpad);
}

void GazeControls::ListenTo(TouchpadControls& touchpad) {
    selectableManager = QvInputManager::Instance->SelectableManager;
    touchpad.OnTapDown.Add(this, &GazeControls::Interact);
    touchpad.OnTapUp.Add(this, &GazeControls::InteractEnded);
    touchpad.OnBackShortPress.Add(this, &GazeControls::HandleBackButtonPress);
    touchpad.OnSwipeLeft.Add(this, [this] { HandleSwipe(Direction::Left); });
    touchpad.OnSwipeRight.Add(this, [this] { HandleSwipe(Direction::Right); });
    touchpad.OnSwipeDown.Add(this, [this] { HandleSwipe(Direction::Down); });
    touchpad.OnSwipeUp.Add(this, [this] { HandleSwipe(Direction::Up); });
}

void GazeControls::Enable() {
    Crosshair->Owner().SetActive(true);
    Tracker->Owner().SetActive(true);
    AdoptRotation();
}

void GazeControls::Disable() {
    Crosshair->Owner().SetActive(false);
    Tracker->Owner().SetActive(false);
    Tracker->ClearSelection();
}

void GazeControls::ClearGazeTracker() {
    Tracker->ClearSelection();
}

void GazeControls::Select(Selectable& selectable) {
    if (!QvInputManager::Instance->RootSelectable() || &selectable == currentSelectable) return;
    Deselect();
    currentSelectable = &selectable;
    selectable.HandleSelect(/*playSound=*/true);
}

void GazeControls::Deselect() {
    if (Selectable* old = std::exchange(currentSelectable, nullptr)) old->SetHighlight(false);
}

void GazeControls::Interact() {
    QvInputManager& input = *QvInputManager::Instance;
    if (!input.IsActiveController(this) || !input.RootSelectable() || !currentSelectable) return;
    input.Select(currentSelectable);
    DoubleClick::NotePress(currentSelectable, Tracker->Aim());
    Tracker->ClearSelection();
    selectableManager->HandleInteract();
}

void GazeControls::InteractEnded() {
    if (!QvInputManager::Instance->IsActiveController(this)) return TakeOver();
    if (Selectable* selection = selectableManager->GetCurrentSelectable()) selection->OnInteractEnded();
}

void GazeControls::TakeOver() {
    if (!TouchpadControls::RemoteHand()) SwitchTo(ControlType::Gaze);
}

void GazeControls::SwitchTo(ControlType type) {
    QvInputManager::Instance->SetControlType(type);
    QvInputManager::Instance->SetCurrentDevice(engine::Gamepads::ActiveDevice());
}

void GazeControls::HandleBackButtonPress() {
    if (!QvInputManager::Instance->IsActiveController(this)) return TakeOver();
    Tracker->ClearSelection();
    selectableManager->HandleCancel();
}

bool GazeControls::ShouldPushFloatingHoldablesBackFromCamera() const {
    const FloatingHoldable* held = selectableManager->GetCurrentFloatingHoldable();
    return !held || !held->RestrictRotation;
}

void GazeControls::ResetRotation() {
    targetPitch = targetRoll = 0;
    origZSpin = selectableManager->GetActiveFace() == FaceEnum::Rear ? 180 : 0;
}

void GazeControls::AdoptRotation() {
    const float roll = selectableManager->GetHeldObjectTiltEulerAngles().z;
    targetPitch = 0;
    targetRoll = std::round(engine::DeltaAngle(0, roll) / 90) * 90;
    origZSpin = std::abs(engine::DeltaAngle(roll, selectableManager->GetZSpin())) > 90 ? 180 : 0;
}

void GazeControls::HandleSwipe(Direction direction) {
    const FloatingHoldable* held = selectableManager->GetCurrentFloatingHoldable();
    const bool isFree = held && !held->RestrictRotation;
    if (direction == Direction::Up || direction == Direction::Down) {
        const Steps pitches = isFree ? Steps(FREE_PITCHES) : Steps(RESTRICTED_PITCHES);
        const bool isSwapped = selectableManager->StartedOnBackFace() != IsTiltInverted();
        targetPitch = ((direction == Direction::Up) != isSwapped ? StepUp : StepDown)(pitches, targetPitch);
        return;
    }
    const Steps rolls = isFree ? Steps(FREE_ROLLS) : Steps(RESTRICTED_ROLLS);
    const bool isRight = direction == Direction::Right;
    const bool isAtEnd = isFree && targetRoll == (isRight ? rolls.back() : rolls.front());
    const float roll = (isRight ? StepUp : StepDown)(rolls, isAtEnd ? -targetRoll : targetRoll);
    // The other face would take the selection, and so let go of the part.
    const Selectable* part = selectableManager->GetCurrentSelectable();
    const bool isPartHeld = part && part->IsInteracting();
    if (!isPartHeld || selectableManager->FaceAt(roll + origZSpin) == selectableManager->GetActiveFace())
        targetRoll = roll;
}

void GazeControls::OnStep() {
    if (!QvInputManager::Instance->IsActiveController(this)) return;
    if (selectableManager->IsRotatingToFocus())
        ResetRotation();
    else
        HandleRotation();
}

void GazeControls::HandleRotation() {
    engine::Vec3 tilt = selectableManager->GetHeldObjectTiltEulerAngles();
    if (targetRoll - tilt.z > 180) tilt.z += 360;
    if (targetRoll - tilt.z < -180) tilt.z -= 360;

    float pitchSpeed = ROTATE_SPEED, rollSpeed = ROTATE_SPEED;
    const FloatingHoldable* held = selectableManager->GetCurrentFloatingHoldable();
    if (held && held->RestrictRotation) {
        if (std::abs(targetRoll - tilt.z) < RESTRICTED_ARRIVAL) targetRoll = 0;
        if (std::abs(targetPitch - tilt.x) < RESTRICTED_ARRIVAL) targetPitch = 0;
        pitchSpeed = rollSpeed = RESTRICTED_ROTATE_SPEED;
    } else if (std::abs(tilt.x) > STEEPEST_PITCH + 0.01f) {
        pitchSpeed = RESTRICTED_ROTATE_SPEED;
        if (std::abs(std::abs(tilt.x) - OVERSHOOT_PITCH) < OVERSHOOT_ARRIVAL)
            targetPitch = std::copysign(STEEPEST_PITCH, tilt.x);
    }
    tilt.x = Approach(tilt.x, targetPitch, pitchSpeed);
    tilt.z = Approach(tilt.z, targetRoll, rollSpeed);

    selectableManager->SetHeldObjectTiltEulerAngles(tilt);
    selectableManager->SetControlsRotation(selectableManager->GetBaseHeldObjectTransform()->Rotation() *
                                           engine::Euler(tilt));
    selectableManager->SetZSpin(targetRoll + origZSpin);
    selectableManager->HandleFaceSelection();
}

}  // namespace game
