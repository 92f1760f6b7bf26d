#pragma once

#include <array>
#include <boost/describe/enum.hpp>
#include <memory>
#include <string>

#include "engine/math/Math.h"

namespace engine {

/// The controls of a gamepad, by place: `Action1` is the bottom face button, 2 the right, 3 the left, 4 the top one.
BOOST_DEFINE_ENUM_CLASS(PadControl, DPadLeft, DPadRight, DPadUp, DPadDown, LeftStickLeft, LeftStickRight, LeftStickUp,
                        LeftStickDown, RightStickLeft, RightStickRight, RightStickUp, RightStickDown, LeftStickButton,
                        RightStickButton, Action1, Action2, Action3, Action4, LeftTrigger, RightTrigger, LeftBumper,
                        RightBumper, Back, Start, Options, Plus, Menu)

/// How far something is pushed, from 0 to 1, in this frame and in the one before.
struct ControlState {
    float Value = 0;
    float LastValue = 0;

    bool IsPressed() const { return Value > 0; }
    bool WasPressed() const { return Value > 0 && LastValue <= 0; }
    bool WasReleased() const { return Value <= 0 && LastValue > 0; }
};

/// A gamepad. A real one is fed by its driver; one that code makes and attaches to `Gamepads` is fed in the same way
/// and cannot be told from it.
class InputDevice {
public:
    const std::string Name;
    const std::string Meta;  ///< tells pads of one name apart

    explicit InputDevice(std::string name, std::string meta = {}) : Name(std::move(name)), Meta(std::move(meta)) {}
    virtual ~InputDevice() = default;

    const ControlState& Control(PadControl control) const { return states[static_cast<int>(control)]; }
    /// Start, Options, Plus, Menu and Back as one control.
    ControlState Command() const;
    /// x is right and y is up; dead zones are already taken off.
    Vec2 LeftStick() const { return Axes(PadControl::LeftStickLeft); }
    Vec2 RightStick() const { return Axes(PadControl::RightStickLeft); }
    Vec2 DPad() const { return Axes(PadControl::DPadLeft); }
    /// Of the four face buttons.
    bool AnyButtonWasPressed() const;
    bool AnyControlWasPressed() const;

    /// Whether its controls are known by place. Of another device, no control is ever pressed.
    virtual bool IsSupported() const { return true; }
    /// Runs the motors, each from 0 to 1, until the next call, but for a few seconds at most.
    virtual void SetMotors(float /*left*/, float /*right*/) {}
    void Vibrate(float intensity) { SetMotors(intensity, intensity); }

    /// Nothing is pressed from now on. What is being held counts again once it has been let go.
    void ClearInputState();

    // What is fed shows from the next frame on. A press that is over by then still shows for one frame.
    void FeedButton(PadControl control, bool down);
    void FeedTrigger(PadControl control, float raw);
    void FeedLeftStick(Vec2 raw) { FeedStick(PadControl::LeftStickLeft, raw); }
    void FeedRightStick(Vec2 raw) { FeedStick(PadControl::RightStickLeft, raw); }

protected:
    /// Once a frame while it is attached, just before what was fed becomes its state.
    virtual void Update() {}

private:
    friend class Gamepads;

    static constexpr int CONTROLS = static_cast<int>(PadControl::Menu) + 1;

    /// The four directions from `left` on, as one value.
    Vec2 Axes(PadControl left) const;
    void FeedStick(PadControl left, Vec2 raw);
    void Commit();
    void ReleaseAll();

    std::array<ControlState, CONTROLS> states{};
    std::array<float, CONTROLS> fed{};
    std::array<bool, CONTROLS> isPressUnseen{};
    std::array<bool, CONTROLS> isHeldSinceClearing{};
};

/// A device stays good for whoever holds it; once it is detached, nothing on it is pressed.
using SharedDevice = std::shared_ptr<InputDevice>;

}  // namespace engine
