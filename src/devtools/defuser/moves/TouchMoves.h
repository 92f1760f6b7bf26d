#pragma once

#include "devtools/defuser/moves/PointerMoves.h"

namespace game {

/// Plays with one finger: on the things themselves, on the buttons that a module's overlay puts in their place, and
/// on the back button and the arrows of the screen.
class TouchMoves : public PointerMoves {
public:
    using PointerMoves::PointerMoves;
    ~TouchMoves() override { Lift(); }

    engine::Task LetGo() override;
    engine::Task Rotate(Direction direction) override;

private:
    /// For a player who has switched the arrows off. The same drag brings a tilted bomb level.
    engine::Task RotateByDrag(Direction direction);
    void Feed(engine::Vec2 pixel, bool down) override;
    Sighting Locate(const Selectable& target) const override;
};

}  // namespace game
