#pragma once

#include <array>
#include <cstdint>

namespace game {

/// The generator behind every manual edition and the layout of every bomb, a variant of Knuth's subtractive one.
/// Printed manuals depend on each of its steps, and on which calls draw nothing.
class SeededRandom {
public:
    explicit SeededRandom(int seed);

    /// 0 <= result < 2147483647. One draw.
    int Next();
    /// 0 <= result < maxValue. One draw, also for 0 and 1.
    int Next(int maxValue);
    /// minValue <= result < maxValue. No draw when the bounds differ by less than 2.
    int Next(int minValue, int maxValue);
    /// 0 <= result < 1. One draw.
    double NextDouble() { return Sample(); }

    std::int64_t Draws() const { return draws; }

private:
    double Sample();

    std::array<std::int32_t, 56> seedArray{};  ///< element 0 is not used
    int inext = 0;
    int inextp = 31;
    std::int64_t draws = 0;
};

}  // namespace game
