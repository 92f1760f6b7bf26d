#pragma once

#include <cstdint>

namespace engine {

/// A stream of random numbers that is the same on every platform (a permuted congruential generator).
/// Every call is exactly one draw, whatever its bounds.
class Random {
public:
    /// The stream for the game's logic alone, so that a seed always gives the same bomb.
    static Random& Logic();
    /// The stream for sound, effects and interface.
    static Random& Cosmetic();
    /// A seed, not negative, that differs from call to call and from run to run.
    static int FreshSeed();

    explicit Random(int seed) { Seed(seed); }

    void Seed(int seed);
    /// From 0 to 1, both possible.
    float Value();
    /// min <= result < max; min when there is no such number.
    int Range(int min, int max);
    /// From min to max, both possible.
    float Range(float min, float max);
    /// A place in a list of this size.
    int Index(std::size_t size) { return Range(0, static_cast<int>(size)); }
    /// How many draws were made since the stream was seeded.
    std::int64_t Draws() const { return draws; }

private:
    std::uint32_t Next();

    std::uint64_t state = 0;
    std::int64_t draws = 0;
};

}  // namespace engine
