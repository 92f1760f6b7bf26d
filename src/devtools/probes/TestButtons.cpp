#include "devtools/probes/TestButtons.h"

#include <fmt/format.h>

#include "engine/input/ActionSet.h"
#include "engine/input/Gamepads.h"
#include "engine/input/Input.h"

namespace game {
namespace {

using engine::Key;
using engine::PadControl;

engine::ControlState StateOfAny(std::vector<engine::ActionSet::Binding> bindings) {
    engine::ActionSet set;
    engine::ActionSet::Action action(set, "testButton");
    action.Bindings = std::move(bindings);
    return action.State();
}

PadControl FaceButton(int number) {
    if (number < 1 || number > 4) throw std::out_of_range(fmt::format("There is no testButton{}", number));
    return static_cast<PadControl>(static_cast<int>(PadControl::Action1) + number - 1);
}

}  // namespace

engine::ControlState TestButtons::Numbered(int number) {
    return StateOfAny({FaceButton(number), Key::Digit0 + number});
}

void TestButtons::Release(int number) {
    engine::Gamepads::ActiveDevice()->FeedButton(FaceButton(number), false);
    engine::Input::FeedKey(Key::Digit0 + number, false);
}

engine::ControlState TestButtons::LeftBumper() {
    return StateOfAny({PadControl::LeftBumper, Key::LeftArrow});
}

engine::ControlState TestButtons::RightBumper() {
    return StateOfAny({PadControl::RightBumper, Key::RightArrow});
}

engine::ControlState TestButtons::LeftShoulder() {
    return StateOfAny({PadControl::LeftBumper, PadControl::LeftTrigger, Key::LeftArrow});
}

engine::ControlState TestButtons::RightShoulder() {
    return StateOfAny({PadControl::RightBumper, PadControl::RightTrigger, Key::RightArrow});
}

}  // namespace game
