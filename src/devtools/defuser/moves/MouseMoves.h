#pragma once

#include "devtools/defuser/moves/PointerMoves.h"

namespace game {

/// Plays with the mouse: the left button presses, a click of the right one goes back, and a drag with it turns.
class MouseMoves : public PointerMoves {
public:
    using PointerMoves::PointerMoves;
    ~MouseMoves() override;

    engine::Task LetGo() override;
    engine::Task Rotate(Direction direction) override;

private:
    void Feed(engine::Vec2 pixel, bool down) override;
    engine::Task FeedRightButton(bool down);

    bool isRightButtonDown = false;
};

}  // namespace game
