#pragma once

namespace game {

/// The owner of keypad buttons, which judges their presses.
class IButtonParent {
public:
    virtual ~IButtonParent() = default;

    /// True: the button stays down with its lamp for right. False: it comes back and flashes its lamp for wrong.
    virtual bool ButtonDown(int index) = 0;
    /// A press that was not accepted has ended. The button ignores the answer.
    virtual bool ButtonUp(int /*index*/) { return false; }
    /// While it is, the buttons ignore presses and releases.
    virtual bool IsLocked() const = 0;
};

}  // namespace game
