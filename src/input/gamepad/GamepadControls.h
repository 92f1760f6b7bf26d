#pragma once

#include <optional>

#include "input/AbstractControls.h"
#include "input/gamepad/DefuserActions.h"
#include "input/gamepad/StickPush.h"
#include "input/view/CameraGlance.h"

namespace game {

class SelectableManager;

/// Plays the game with a gamepad: the left stick moves the selection, the right one turns the held object, or with a
/// shoulder button the view. It also decides which of several pads is the player's, and runs the haptics.
class GamepadControls : public AbstractControls {
public:
    /// Seconds without a face button on the current pad before another can take over.
    static constexpr float MIN_TIME_BETWEEN_DEVICE_SWITCH = 0.5f;

    float RotateSpeed = 9;  ///< degrees in a sixtieth of a second
    float TiltSpeed = 12;   ///< per second
    float TiltLimitDegrees = 95;
    float BaseViewRotateSpeed = 5;  ///< of a glance, per second

    void ResetRotation() override {}
    bool ShouldPushFloatingHoldablesBackFromCamera() const override { return true; }
    bool HighlightOnInteraction() const override { return true; }
    bool MenuActionPressed() const override { return actions && actions->Menu.WasPressed(); }
    void SetDevice(const engine::SharedDevice& device) override { actions->Device = device; }

private:
    void OnCreated() override;
    void OnStep() override;

    void OnDeviceDetached(const engine::SharedDevice& device);
    void WatchForPickUp();
    /// True when a press did it, which then must not count as a selection.
    bool SwitchDevice();
    void TurnView(bool isLooking);
    void TurnForInspection();
    void TurnHeldObject(engine::Vec2 stick) const;
    /// Of a thing that has only one side to read.
    bool IsBlankBackShown() const;
    void Navigate();
    void HandleButtons();

    engine::Ptr<SelectableManager> selection;
    std::optional<DefuserActions> actions;
    bool firstFrameOfNewGamepad = false;
    bool isButtonHeld = false;
    StickPush push;
    float timeSinceLastButtonPress = 0;
    CameraGlance glance;
    std::optional<engine::Quat> startInspectRotation;  ///< while inspecting
    float inspectSnapTimer = 0;

    BOOST_DESCRIBE_CLASS(GamepadControls, (AbstractControls),
                         (RotateSpeed, TiltSpeed, TiltLimitDegrees, BaseViewRotateSpeed), (), ())
};

}  // namespace game
