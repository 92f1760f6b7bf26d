#pragma once

#include "rules/Direction.h"

namespace game {

struct InputUtil {
    static constexpr float DIRECTION_SELECTION_THRESHOLD = 0.5f;

    /// The way that a stick is pushed. Up and down win on a diagonal.
    static constexpr Direction GetDirection(float selectionVertical, float selectionHorizontal) {
        if (selectionVertical > DIRECTION_SELECTION_THRESHOLD) return Direction::Up;
        if (selectionVertical < -DIRECTION_SELECTION_THRESHOLD) return Direction::Down;
        if (selectionHorizontal > DIRECTION_SELECTION_THRESHOLD) return Direction::Right;
        if (selectionHorizontal < -DIRECTION_SELECTION_THRESHOLD) return Direction::Left;
        return Direction::None;
    }
};

}  // namespace game
