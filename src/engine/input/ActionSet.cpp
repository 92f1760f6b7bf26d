#include "engine/input/ActionSet.h"

#include "engine/input/Gamepads.h"
#include "engine/input/Input.h"

namespace engine {
namespace {

ControlState StateOf(Key key) {
    const bool wasHeld = Input::IsHeld(key) ? !Input::WentDown(key) : Input::WentUp(key);
    return {Input::IsHeld(key) ? 1.0f : 0.0f, wasHeld ? 1.0f : 0.0f};
}

}  // namespace

ControlState ActionSet::Action::State() const {
    const InputDevice& device = set.Device ? *set.Device : *Gamepads::ActiveDevice();
    ControlState furthest;
    for (const Binding& binding : Bindings) {
        const Key* key = std::get_if<Key>(&binding);
        const ControlState state = key ? StateOf(*key) : device.Control(std::get<PadControl>(binding));
        furthest = {std::max(furthest.Value, state.Value), std::max(furthest.LastValue, state.LastValue)};
    }
    return furthest;
}

Vec2 ActionSet::TwoAxisAction::Value() const {
    const Vec2 value(PositiveX.Value() - NegativeX.Value(), PositiveY.Value() - NegativeY.Value());
    return value / std::max(glm::length(value), 1.0f);
}

}  // namespace engine
