#include "engine/audio/Limiter.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {
namespace {

/// 40 ms: longer than a wave of the lowest rumble, which the gain must not follow.
constexpr int HOLD_BLOCKS = 30;
constexpr float RECOVERY_PER_BLOCK = 0.004f;

}  // namespace

void Limiter::Process(std::span<float> samples) {
    for (std::size_t i = 0; i < samples.size(); i += 2) {
        if (frame % BLOCK_FRAMES == 0) PlanBlock();
        gain += slope;
        for (int side : {0, 1}) samples[i + side] = gain * std::exchange(delayed[2 * frame + side], samples[i + side]);
        frame = (frame + 1) % DELAY_FRAMES;
    }
}

void Limiter::PlanBlock() {
    float peak = CEILING;
    for (float sample : delayed) peak = std::max(peak, std::abs(sample));
    const float allowed = CEILING / peak;

    gain = goal;
    const float recovered = std::min(gain + RECOVERY_PER_BLOCK, 1.0f);
    blocksToHold = allowed < recovered ? HOLD_BLOCKS : std::max(blocksToHold - 1, 0);
    goal = std::min(allowed, blocksToHold > 0 ? gain : recovered);
    slope = (goal - gain) / BLOCK_FRAMES;
}

}  // namespace engine
