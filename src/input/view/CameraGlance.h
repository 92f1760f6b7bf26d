#pragma once

#include "input/Approach.h"

namespace game {

/// How far the player glances aside: from -1 to 1, to the right and downwards.
struct CameraGlance {
    engine::Vec2 Value{0};

    static float CalculateAxis(float oldValue, float newValue, float baseRotateSpeed) {
        return Approach(oldValue, glm::clamp(newValue, -1.0f, 1.0f), baseRotateSpeed);
    }

    void EaseTowards(engine::Vec2 wanted, float speed) {
        Value = {CalculateAxis(Value.x, wanted.x, speed), CalculateAxis(Value.y, wanted.y, speed)};
    }
};

}  // namespace game
