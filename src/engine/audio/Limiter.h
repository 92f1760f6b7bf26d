#pragma once

#include <array>
#include <span>

namespace engine {

/// Keeps the sum of all sounds below full scale without distorting it: it looks a block ahead, turns the gain down
/// before a peak arrives and lets it come back slowly. What is quiet enough passes unchanged, only delayed.
class Limiter {
public:
    static constexpr float CEILING = 0.95f;
    static constexpr int BLOCK_FRAMES = 64;
    static constexpr int DELAY_FRAMES = 2 * BLOCK_FRAMES;

    /// Left and right in turn.
    void Process(std::span<float> samples);

private:
    /// Sets the course of the gain over the block that is about to leave.
    void PlanBlock();

    std::array<float, 2 * DELAY_FRAMES> delayed{};
    int frame = 0;
    float gain = 1;
    float goal = 1;
    float slope = 0;
    int blocksToHold = 0;
};

}  // namespace engine
