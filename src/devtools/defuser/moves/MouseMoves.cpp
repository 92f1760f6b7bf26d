#include "devtools/defuser/moves/MouseMoves.h"

#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "input/QvInputManager.h"
#include "input/pointer/MouseControls.h"

namespace game {
namespace {

using engine::Input;
using engine::MouseButton;
using engine::Task;
using engine::Vec2;

constexpr int DRAG_FRAMES = 6;

}  // namespace

MouseMoves::~MouseMoves() {
    Lift();
    if (isRightButtonDown) Input::FeedButton(MouseButton::Right, false);
}

Task MouseMoves::LetGo() {
    co_await FeedRightButton(true);
    co_await FeedRightButton(false);
}

Task MouseMoves::Rotate(Direction direction) {
    const auto& mouse = dynamic_cast<MouseControls&>(*QvInputManager::Instance->Scheme(ControlType::Mouse));
    const Vec2 screen = engine::Screen::Size();
    const float reach = TURN_STEP / mouse.RotateAmountModifier * screen.y;
    const Vec2 drag{direction == Direction::Left ? reach : -reach, 0};
    const Vec2 start = (screen - drag) / 2.0f;

    co_await Settle();
    Input::FeedPointer(start);
    co_await FeedRightButton(true);
    for (int frame = 1; frame <= DRAG_FRAMES; ++frame) {
        Input::FeedPointer(start + drag * (static_cast<float>(frame) / DRAG_FRAMES));
        co_await engine::EndOfFrame();
    }
    co_await FeedRightButton(false);
    co_await Settle();
}

void MouseMoves::Feed(Vec2 pixel, bool down) {
    Input::FeedPointer(pixel);
    Input::FeedButton(MouseButton::Left, down);
}

Task MouseMoves::FeedRightButton(bool down) {
    isRightButtonDown = down;
    Input::FeedButton(MouseButton::Right, down);
    co_await engine::EndOfFrame();
}

}  // namespace game
