#pragma once

#include <deque>
#include <map>

#include "engine/input/ActionSet.h"

namespace game {

/// A gamepad that code presses. Once it is attached to `engine::Gamepads`, the game reads it like any other. Its right
/// stick only goes sideways, and the other way than the action's name says.
class QvVirtualGamepadDevice : public engine::InputDevice {
public:
    using Action = engine::ActionSet::Action;

    QvVirtualGamepadDevice();

    /// Presses the action's first control: for one frame, after the presses that are waiting, or until `ClearAction`.
    void DoAction(const Action& action, bool hold = false);
    /// Releases it, and drops the presses that are waiting.
    void ClearAction(const Action& action);

private:
    struct Button {
        std::deque<bool> Queue;
        bool IsHeld = false;
    };

    void Update() override;
    bool NextState(engine::PadControl control);

    std::map<engine::PadControl, Button> buttons;
};

}  // namespace game
