#include "platform/BindingUtil.h"

#include "engine/input/Gamepads.h"

namespace game {
namespace {

template <class Control>
std::optional<Control> FirstBinding(const BindingUtil::Action& action) {
    for (const auto& binding : action.Bindings)
        if (const Control* control = std::get_if<Control>(&binding)) return *control;
    return std::nullopt;
}

}  // namespace

std::optional<engine::PadControl> BindingUtil::GetInputControlType(const Action& action,
                                                                   const engine::ActionSet* actionSet) {
    if (!actionSet || !actionSet->Device || actionSet->Device == engine::Gamepads::NullDevice()) return std::nullopt;
    return FirstBinding<engine::PadControl>(action);
}

std::optional<engine::Key> BindingUtil::GetKeyCombo(const Action& action, const engine::ActionSet* actionSet) {
    if (!actionSet || actionSet->Device != engine::Gamepads::NullDevice()) return std::nullopt;
    return FirstBinding<engine::Key>(action);
}

const BindingUtil::Action* BindingUtil::GetPlayerActionFromSet(std::string_view name,
                                                               const engine::ActionSet* actionSet) {
    if (!actionSet || name.empty()) return nullptr;
    for (const Action* action : actionSet->Actions())
        if (action->Name == name) return action;
    return nullptr;
}

}  // namespace game
