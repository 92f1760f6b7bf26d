#pragma once

#include "engine/math/Math.h"
#include "rules/Direction.h"

namespace game {

/// Tells one push of a stick or D-pad from the next, however the thumb trembles.
class StickPush {
public:
    /// Takes the position of this frame. True when a push begins with it.
    bool Follow(engine::Vec2 stick);
    /// `None` between two pushes.
    Direction Current() const { return current; }

private:
    /// Whether it still leans the way of the push.
    bool IsAlong(engine::Vec2 stick) const;

    Direction current = Direction::None;
    float farthest = 0;  ///< from the middle, since the push began
};

}  // namespace game
