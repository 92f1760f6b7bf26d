#include "input/hands/QvSteamVRController.h"

#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/headset/Headset.h"
#include "engine/headset/TrackingSpace.h"
#include "input/hands/QvTrackedController.h"

namespace game {
namespace {

using engine::ControllerButton;

/// These controllers know one strength: a weaker vibration is a shorter pulse in each frame.
constexpr float LONGEST_PULSE_MICROSECONDS = 3999;

}  // namespace

ENGINE_REGISTER(QvSteamRenderModel);
ENGINE_REGISTER(QvSteamVRController);

void QvSteamRenderModel::OnStep() {
    if (!updateDynamically) return;
    engine::ControllerState state;
    if (index) state = ControllerBinding::ControllerOf(*index);
    engine::Animator& animator = NeedComponent<engine::Animator>();
    animator.SetFloat("Trigger", state.Trigger);
    animator.SetBool("Grip", state.IsHeld(ControllerButton::Grip));
    animator.SetBool("Menu", state.IsHeld(ControllerButton::Menu));
    animator.SetBool("Pad", state.IsHeld(ControllerButton::PadClick));
}

QvSteamVRController::QvSteamVRController()
    : ControllerBinding({.Interact = 0.1f,
                         .Grab = 0.12f,
                         .InteractSelection = 0.05f,
                         .HoldableSelection = 0.075f,
                         .Breaking = 0.075f,
                         .BreakForce = 0.1f,
                         .Explosion = 1.2f}) {}

void QvSteamVRController::OnStep() {
    if (RenderModel) RenderModel->index = trackedController->Side();
    // Recentring turns the play area.
    const engine::TrackingSpace* space = engine::TrackingSpace::Current();
    const engine::Quat toWorld = space ? space->InWorld().Rotation : engine::NO_ROTATION;
    trackedController->UpdateVelocities(toWorld * State().Velocity, toWorld * State().AngularVelocity);
    HandleButtons();
}

void QvSteamVRController::HandleButtons() {
    const engine::Controller& state = State();
    if (state.WentDown(ControllerButton::Trigger)) trackedController->InteractOrGrabDown();
    if (state.WentUp(ControllerButton::Trigger)) trackedController->InteractOrGrabReleased();
    if (state.WentDown(ControllerButton::Trigger) || state.WentDown(ControllerButton::PadClick))
        trackedController->HandleAnyButtonPress();
    if (state.WentDown(ControllerButton::Menu)) trackedController->GrabMenuDown();
    if (state.WentUp(ControllerButton::Menu)) trackedController->GrabMenuReleased();
}

void QvSteamVRController::Vibrate(float strength) {
    const float microseconds = std::trunc(engine::Lerp(0.0f, LONGEST_PULSE_MICROSECONDS, strength));
    engine::Headset::Current()->Vibrate(trackedController->Side(), 1, microseconds * 1e-6f);
}

float QvSteamVRController::GetAxis(JxHoldable::AxisEnum axis) const {
    switch (axis) {
        case JxHoldable::AxisEnum::X: return State().Pad.x;
        case JxHoldable::AxisEnum::Y: return State().Pad.y;
        case JxHoldable::AxisEnum::TRIGGER: return State().Trigger;
        case JxHoldable::AxisEnum::GRIP: return State().IsHeld(ControllerButton::Grip);
    }
    return 0;
}

bool QvSteamVRController::GetButtonState(JxHoldable::ButtonEnum button) const {
    if (button == JxHoldable::ButtonEnum::BUTTON1) return State().IsHeld(ControllerButton::Menu);
    return button == JxHoldable::ButtonEnum::TOUCHPAD && State().IsHeld(ControllerButton::PadClick);
}

}  // namespace game
