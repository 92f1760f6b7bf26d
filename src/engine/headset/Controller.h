#pragma once

#include <bitset>
#include <utility>

#include "engine/headset/TrackedPose.h"

namespace engine {

enum class Side { Left, Right };

enum class ControllerButton {
    Trigger,
    Grip,
    One,  ///< the lower of the two under the thumb
    Two,
    Menu,
    Back,
    PadClick,  ///< the touchpad or the stick, pushed in
    PadTouch,  ///< a finger lies on it
};

/// What a controller tells at one moment.
struct ControllerState {
    /// A trigger or grip that is pulled further than this counts as a held button.
    static constexpr float PULLED = 0.7f;

    bool IsConnected = false;
    /// Of its nose, with z where it points: the body lies behind the origin. Out of sight, it keeps its last pose.
    TrackedPose Pose;
    Vec3 Velocity{0};
    Vec3 AngularVelocity{0};  ///< radians a second
    float Trigger = 0, Grip = 0;
    /// Stick or finger, from -1 to 1, to the right and upwards.
    Vec2 Pad{0};

    bool IsHeld(ControllerButton button) const {
        if (button == ControllerButton::Trigger) return Trigger > PULLED;
        return button == ControllerButton::Grip ? Grip > PULLED : buttons[static_cast<int>(button)];
    }
    void Set(ControllerButton button, bool down) {
        if (button == ControllerButton::Trigger) Trigger = down;
        if (button == ControllerButton::Grip) Grip = down;
        buttons[static_cast<int>(button)] = down;
    }
    /// Not connected, still, and with nothing pressed. The pose stays.
    void Release() { Pose = std::exchange(*this, ControllerState()).Pose; }

private:
    std::bitset<static_cast<int>(ControllerButton::PadTouch) + 1> buttons;
};

/// A hand controller, a remote or the headset's own touchpad, as it is in this frame.
class Controller : public ControllerState {
public:
    bool WentDown(ControllerButton button) const { return IsHeld(button) && !before.IsHeld(button); }
    bool WentUp(ControllerButton button) const { return !IsHeld(button) && before.IsHeld(button); }

private:
    friend class Headset;

    ControllerState before;
};

}  // namespace engine
