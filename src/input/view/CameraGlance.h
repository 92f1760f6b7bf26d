#pragma once

#include "engine/math/Math.h"
#include "engine/time/Time.h"

namespace game {

/// One frame's way from a value towards its target, at that rate per second. It arrives in the end.
inline float Approach(float current, float target, float speed) {
    constexpr float SNAP_THRESHOLD = 0.0001f;
    const float value = engine::Lerp(current, target, speed * engine::Time::Delta());
    return std::abs(target - value) < SNAP_THRESHOLD ? target : value;
}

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
