#pragma once

#include <string>
#include <variant>
#include <vector>

#include "engine/input/InputDevice.h"
#include "engine/input/Key.h"

namespace engine {

/// Named actions that listen to one gamepad at a time, and to the keyboard. A subclass has its actions as members:
///     Action Select{*this, "Select"};
/// Actions keep no state: they are worked out from the devices when asked, so they cost nothing otherwise.
class ActionSet {
public:
    using Binding = std::variant<PadControl, Key>;

    /// As far pushed as the furthest of its bindings.
    class Action {
    public:
        const std::string Name;
        std::vector<Binding> Bindings;

        Action(ActionSet& set, std::string name) : Name(std::move(name)), set(set) { set.actions.push_back(this); }
        Action(const Action&) = delete;

        void AddBinding(Binding binding) { Bindings.push_back(binding); }
        ControlState State() const;
        float Value() const { return State().Value; }
        bool IsPressed() const { return State().IsPressed(); }
        bool WasPressed() const { return State().WasPressed(); }
        bool WasReleased() const { return State().WasReleased(); }

    private:
        const ActionSet& set;
    };

    /// Four actions as one direction, of length 1 at most.
    struct TwoAxisAction {
        const Action &NegativeX, &PositiveX, &NegativeY, &PositiveY;

        Vec2 Value() const;
        float X() const { return Value().x; }
        float Y() const { return Value().y; }
        bool IsPressed() const { return Value() != Vec2(0); }
    };

    /// With none it listens to the active device; with the null device, to the keyboard alone.
    SharedDevice Device;

    ActionSet() = default;
    ActionSet(const ActionSet&) = delete;
    ActionSet& operator=(const ActionSet&) = delete;

    const std::vector<const Action*>& Actions() const { return actions; }

private:
    std::vector<const Action*> actions;
};

}  // namespace engine
