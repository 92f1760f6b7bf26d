#include "engine/input/InputDevice.h"

#include <algorithm>

namespace engine {
namespace {

// Below the lower dead zone a stick or trigger is at rest; above the upper one it is pushed all the way.
constexpr float LOWER_DEAD_ZONE = 0.2f;
constexpr float UPPER_DEAD_ZONE = 0.9f;

float WithoutDeadZones(float raw) {
    return InverseLerp(LOWER_DEAD_ZONE, UPPER_DEAD_ZONE, raw);
}

}  // namespace

ControlState InputDevice::Command() const {
    using enum PadControl;
    ControlState command;
    for (const PadControl control : {Back, Start, Options, Plus, Menu}) {
        command.Value = std::max(command.Value, Control(control).Value);
        command.LastValue = std::max(command.LastValue, Control(control).LastValue);
    }
    return command;
}

bool InputDevice::AnyButtonWasPressed() const {
    using enum PadControl;
    return std::ranges::any_of(std::array{Action1, Action2, Action3, Action4},
                               [this](PadControl control) { return Control(control).WasPressed(); });
}

bool InputDevice::AnyControlWasPressed() const {
    // A worn stick never quite rests, and trembles.
    constexpr float FIRM = 0.3f;
    return std::ranges::any_of(states,
                               [](const ControlState& state) { return state.Value > FIRM && state.LastValue <= FIRM; });
}

void InputDevice::ClearInputState() {
    states = {};
    isPressUnseen = {};
    for (int i = 0; i < CONTROLS; ++i) isHeldSinceClearing[i] = fed[i] > 0;
}

void InputDevice::FeedButton(PadControl control, bool down) {
    const int index = static_cast<int>(control);
    if (down && fed[index] == 0) isPressUnseen[index] = true;
    fed[index] = down ? 1 : 0;
}

void InputDevice::FeedTrigger(PadControl control, float raw) {
    fed[static_cast<int>(control)] = WithoutDeadZones(raw);
}

Vec2 InputDevice::Axes(PadControl left) const {
    const ControlState* four = &Control(left);
    return {four[1].Value - four[0].Value, four[2].Value - four[3].Value};
}

void InputDevice::FeedStick(PadControl left, Vec2 raw) {
    const float length = glm::length(raw);
    const Vec2 value = length > 0 ? raw * (WithoutDeadZones(length) / length) : Vec2(0);
    int index = static_cast<int>(left);
    for (const float part : {-value.x, value.x, value.y, -value.y}) fed[index++] = std::max(part, 0.0f);
}

void InputDevice::Commit() {
    for (int i = 0; i < CONTROLS; ++i) {
        isHeldSinceClearing[i] = isHeldSinceClearing[i] && fed[i] > 0 && !isPressUnseen[i];
        if (isHeldSinceClearing[i]) continue;
        // A new press of a button that was down a frame ago shows its release first.
        const bool wasDown = states[i].IsPressed();
        const float value = !isPressUnseen[i] ? fed[i] : wasDown ? 0 : 1;
        isPressUnseen[i] = isPressUnseen[i] && wasDown;
        states[i] = {value, states[i].Value};
    }
}

void InputDevice::ReleaseAll() {
    states = {};
    fed = {};
    isPressUnseen = {};
}

}  // namespace engine
