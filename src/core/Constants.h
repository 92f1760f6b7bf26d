#pragma once

#include <functional>

#include "engine/math/Color.h"
#include "engine/math/Math.h"
#include "rules/Direction.h"

namespace game {

/// Called when something that takes time is done.
using VoidDelegate = std::function<void()>;

/// Small values that any area of the game may use.
struct Constants {
    static constexpr const char* INPUT_NAME_INTERACT = "Interact";
    static constexpr engine::Color DEFAULT_SELECTION_COLOR{1, 0.5f, 0.4f, 1};
    static constexpr glm::ivec2 STANDALONE_FALLBACK_RESOLUTION{1024, 768};
    static constexpr float MIN_ASPECT_RATIO = 1.25f;

    /// The roll, in degrees clockwise, that makes something upright point that way.
    static constexpr float EulerAngleFromRotation(Direction direction) {
        switch (direction) {
            case Direction::Right: return 90;
            case Direction::Down: return 180;
            case Direction::Left: return 270;
            default: return 0;
        }
    }
};

}  // namespace game
