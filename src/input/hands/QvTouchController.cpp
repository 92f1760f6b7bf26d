#include "input/hands/QvTouchController.h"

#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/headset/Headset.h"
#include "input/hands/QvTrackedController.h"

namespace game {
namespace {

using engine::ControllerButton;

/// A vibration that nobody renews or ends stops by itself.
constexpr float LONGEST_UNATTENDED_VIBRATION = 0.1f;

}  // namespace

ENGINE_REGISTER(QvOculusTouchDevice);
ENGINE_REGISTER(QvTouchController);

engine::Side QvOculusTouchDevice::ControllerType() const {
    return NeedComponent<QvTrackedController>().Side();
}

const engine::Controller& QvOculusTouchDevice::State() const {
    return ControllerBinding::ControllerOf(ControllerType());
}

void QvOculusTouchDevice::SetHaptics(float amplitude) const {
    engine::Headset::Current()->Vibrate(ControllerType(), amplitude, LONGEST_UNATTENDED_VIBRATION);
}

void QvOculusTouchDevice::OnStep() {
    const engine::Quat rotation = Owner().Rotation();
    const engine::Vec3 turn = engine::EulerAngles(rotation * glm::conjugate(std::exchange(lastRotation, rotation)));
    for (int axis = 0; axis < 3; ++axis) angularVelocity[axis] = engine::DeltaAngle(0, turn[axis]);

    const auto report = [this](ControllerButton button, const auto& pressed, const auto& released) {
        if (State().WentUp(button)) released();
        if (!State().WentDown(button)) return;
        pressed();
        AnyButtonPressed();
    };
    report(ControllerButton::One, ButtonOnePressed, ButtonOneReleased);
    report(ControllerButton::Two, ButtonTwoPressed, ButtonTwoReleased);
    report(ControllerButton::Menu, ButtonStartPressed, ButtonStartReleased);
    report(ControllerButton::Trigger, PrimaryIndexTriggerPulled, PrimaryIndexTriggerReleased);
    report(ControllerButton::Grip, PrimaryHandTriggerPulled, PrimaryHandTriggerReleased);
}

QvTouchController::QvTouchController()
    : ControllerBinding({.Interact = 0.2f,
                         .Grab = 0.15f,
                         .InteractSelection = 0.1f,
                         .HoldableSelection = 0.1f,
                         .Breaking = 0.1f,
                         .BreakForce = 0.1f,
                         .Explosion = 1.2f}) {}

void QvTouchController::OnStarted() {
    ControllerBinding::OnStarted();
    oculusTouchDevice = &NeedComponent<QvOculusTouchDevice>();
    QvOculusTouchDevice& device = *oculusTouchDevice;
    QvTrackedController* hand = trackedController;
    device.PrimaryIndexTriggerPulled.Add(hand, &QvTrackedController::InteractDown);
    device.PrimaryIndexTriggerReleased.Add(hand, &QvTrackedController::InteractEnded);
    // Where one button is both trigger and grip, a press of a part must not also snatch the bomb.
    device.PrimaryHandTriggerPulled.Add(this, [this] {
        const bool isAtAPart = trackedController->IsInteracting() || trackedController->CurrentSelectable();
        if (!State().WentDown(ControllerButton::Trigger) || !isAtAPart) trackedController->GrabDown();
    });
    device.PrimaryHandTriggerReleased.Add(hand, &QvTrackedController::GrabReleased);
    for (auto* pressed : {&device.ButtonOnePressed, &device.ButtonStartPressed})
        pressed->Add(hand, &QvTrackedController::GrabMenuDown);
    for (auto* released : {&device.ButtonOneReleased, &device.ButtonStartReleased})
        released->Add(hand, &QvTrackedController::GrabMenuReleased);
    device.AnyButtonPressed.Add(hand, &QvTrackedController::HandleAnyButtonPress);

    firstPitch = Pitch();
    hand->DisableAllRendering();
}

void QvTouchController::OnStep() {
    if (!hasStartedTracking && Pitch() != firstPitch) {
        hasStartedTracking = true;
        trackedController->EnableAllRendering();
    }
    trackedController->UpdateVelocities(oculusTouchDevice->Velocity(), oculusTouchDevice->AngularVelocity());
    AnimateModel();
}

void QvTouchController::AnimateModel() const {
    auto* animator = TouchDeviceModel->GetComponent<engine::Animator>();
    if (!animator) return;
    const engine::Controller& state = State();
    animator->SetBool("Button 1", state.IsHeld(ControllerButton::One));
    animator->SetBool("Button 2", state.IsHeld(ControllerButton::Two));
    animator->SetFloat("Joy X", state.Pad.x);
    animator->SetFloat("Joy Y", state.Pad.y);
    animator->SetFloat("Grip", state.Grip);
    animator->SetFloat("Trigger", state.Trigger);
}

float QvTouchController::GetAxis(JxHoldable::AxisEnum axis) const {
    switch (axis) {
        case JxHoldable::AxisEnum::X: return State().Pad.x;
        case JxHoldable::AxisEnum::Y: return State().Pad.y;
        case JxHoldable::AxisEnum::TRIGGER: return State().Trigger;
        case JxHoldable::AxisEnum::GRIP: return State().Grip;
    }
    return 0;
}

bool QvTouchController::GetButtonState(JxHoldable::ButtonEnum button) const {
    switch (button) {
        case JxHoldable::ButtonEnum::BUTTON1: return State().IsHeld(ControllerButton::One);
        case JxHoldable::ButtonEnum::BUTTON2: return State().IsHeld(ControllerButton::Two);
        case JxHoldable::ButtonEnum::TOUCHPAD: return State().IsHeld(ControllerButton::PadClick);
    }
    return false;
}

}  // namespace game
