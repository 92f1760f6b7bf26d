#include "input/gamepad/QvVirtualGamepadDevice.h"

#include "engine/data/Enums.h"
#include "engine/log/Logger.h"

namespace game {
namespace {

using engine::PadControl;
using enum PadControl;

const engine::Logger virtualGamepadDeviceLog("QvVirtualGamepadDevice");

constexpr PadControl BUTTONS[] = {DPadLeft, DPadRight, DPadUp, DPadDown, Action1, Action2};

const PadControl* FirstControlOf(const engine::ActionSet::Action& action) {
    return action.Bindings.empty() ? nullptr : std::get_if<PadControl>(&action.Bindings.front());
}

}  // namespace

QvVirtualGamepadDevice::QvVirtualGamepadDevice() : InputDevice("Qv Virtual Gamepad") {
    for (const PadControl control : BUTTONS) buttons[control] = {};
    for (const PadControl control : {RightStickLeft, RightStickRight, RightStickUp, RightStickDown})
        buttons[control] = {};
}

void QvVirtualGamepadDevice::DoAction(const Action& action, bool hold) {
    const PadControl* control = FirstControlOf(action);
    if (!control) return virtualGamepadDeviceLog.Error("No device binding for action: {0}", action.Name);
    if (!buttons.contains(*control))
        return virtualGamepadDeviceLog.Error("No control configured for {0}", engine::NameOf(*control));

    Button& button = buttons[*control];
    button.Queue.push_back(true);
    if (hold)
        button.IsHeld = true;
    else
        button.Queue.push_back(false);
}

void QvVirtualGamepadDevice::ClearAction(const Action& action) {
    if (const PadControl* control = FirstControlOf(action); control && buttons.contains(*control))
        buttons[*control] = {};
}

void QvVirtualGamepadDevice::Update() {
    const int left = NextState(RightStickLeft);
    const int right = NextState(RightStickRight);
    FeedRightStick({left - right, 0});
    for (const PadControl control : BUTTONS) FeedButton(control, NextState(control));
}

bool QvVirtualGamepadDevice::NextState(PadControl control) {
    Button& button = buttons[control];
    if (button.Queue.empty()) return button.IsHeld;
    const bool state = button.Queue.front();
    button.Queue.pop_front();
    return state;
}

}  // namespace game
