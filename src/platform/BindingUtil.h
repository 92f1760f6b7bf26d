#pragma once

#include <optional>

#include "engine/input/ActionSet.h"

namespace game {

/// Finds out what an action is bound to, to show it to the player.
class BindingUtil {
public:
    using Action = engine::ActionSet::Action;

    /// The action's first gamepad control; none unless the set has a gamepad of its own.
    static std::optional<engine::PadControl> GetInputControlType(const Action& action,
                                                                 const engine::ActionSet* actionSet);
    /// The action's first key; none unless the set listens to the keyboard alone.
    static std::optional<engine::Key> GetKeyCombo(const Action& action, const engine::ActionSet* actionSet);
    static const Action* GetPlayerActionFromSet(std::string_view name, const engine::ActionSet* actionSet);
};

}  // namespace game
