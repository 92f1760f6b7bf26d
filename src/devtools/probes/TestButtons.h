#pragma once

#include "engine/input/InputDevice.h"

namespace game {

/// What the tools listen to: the gamepad in use, and keys for who has none.
class TestButtons {
public:
    /// From 1 to 4: that face button, or that digit.
    static engine::ControlState Numbered(int number);
    /// Has it read as released from the next frame on, until it is pressed anew.
    static void Release(int number);

    // The shoulder button, or that arrow key.
    static engine::ControlState LeftBumper();
    static engine::ControlState RightBumper();
    // The same, or the trigger.
    static engine::ControlState LeftShoulder();
    static engine::ControlState RightShoulder();
};

}  // namespace game
