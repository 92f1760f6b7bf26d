#pragma once

#include "input/hands/ControllerBinding.h"

namespace game {

/// Reads a Touch controller: its motion, and its buttons as events.
class QvOculusTouchDevice : public engine::Component {
public:
    engine::Event<void()> AnyButtonPressed;  ///< after the button's own event
    engine::Event<void()> PrimaryIndexTriggerPulled, PrimaryIndexTriggerReleased;
    engine::Event<void()> PrimaryHandTriggerPulled, PrimaryHandTriggerReleased;
    engine::Event<void()> ButtonOnePressed, ButtonOneReleased, ButtonTwoPressed, ButtonTwoReleased;
    engine::Event<void()> ButtonStartPressed, ButtonStartReleased;

    engine::Vec3 Velocity() const { return State().Velocity; }
    /// Degrees in the last frame, whatever its length.
    engine::Vec3 AngularVelocity() const { return angularVelocity; }
    void SetHaptics(float amplitude) const;

private:
    void OnStep() override;
    engine::Side ControllerType() const;
    const engine::Controller& State() const;

    engine::Vec3 angularVelocity{0};
    engine::Quat lastRotation = engine::NO_ROTATION;

    BOOST_DESCRIBE_CLASS(QvOculusTouchDevice, (engine::Component), (), (), ())
};

/// A hand with a Touch controller: the trigger presses, the grip takes, and the first button calls the dossier. It is
/// unseen until the controller has moved.
class QvTouchController : public ControllerBinding {
public:
    engine::Ptr<engine::GameObject> TouchDeviceModel;

    QvTouchController();

    float GetAxis(JxHoldable::AxisEnum axis) const override;
    bool GetButtonState(JxHoldable::ButtonEnum button) const override;

private:
    void OnStarted() override;
    void OnStep() override;
    void Vibrate(float strength) override { oculusTouchDevice->SetHaptics(strength); }
    void EndVibration() override { Vibrate(0); }
    void AnimateModel() const;
    float Pitch() const { return engine::EulerAngles(Owner().Rotation()).x; }

    engine::Ptr<QvOculusTouchDevice> oculusTouchDevice;
    float firstPitch = 0;
    bool hasStartedTracking = false;

    BOOST_DESCRIBE_CLASS(QvTouchController, (ControllerBinding), (TouchDeviceModel), (), ())
};

}  // namespace game
