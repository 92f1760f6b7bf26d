#pragma once

#include "engine/math/Math.h"
#include "engine/time/Time.h"

namespace game {

/// One frame's way from a value towards its target: `speed` sixtieths of what is left in every sixtieth of a second,
/// whatever the frame rate. It arrives in the end.
inline float Approach(float current, float target, float speed) {
    constexpr float SNAP_THRESHOLD = 0.0001f;
    const float shareLeft = std::pow(engine::Clamp01(1 - speed / 60), engine::Time::Delta() * 60);
    const float value = engine::Lerp(current, target, 1 - shareLeft);
    return std::abs(target - value) < SNAP_THRESHOLD ? target : value;
}

}  // namespace game
