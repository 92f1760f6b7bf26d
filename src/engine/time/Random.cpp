#include "engine/time/Random.h"

#include <bit>
#include <random>

namespace engine {

Random& Random::Logic() {
    static Random stream(FreshSeed());
    return stream;
}

Random& Random::Cosmetic() {
    static Random stream(FreshSeed());
    return stream;
}

int Random::FreshSeed() {
    return static_cast<int>(std::random_device()() >> 1);
}

void Random::Seed(int seed) {
    // Neighbouring seeds are scattered first, or their first draws would be alike.
    std::uint64_t mixed = static_cast<std::uint32_t>(seed) + 0x9e3779b97f4a7c15u;
    mixed = (mixed ^ mixed >> 30) * 0xbf58476d1ce4e5b9u;
    mixed = (mixed ^ mixed >> 27) * 0x94d049bb133111ebu;
    state = mixed ^ mixed >> 31;
    draws = 0;
}

float Random::Value() {
    constexpr float LARGEST = (1 << 24) - 1;
    return static_cast<float>(Next() >> 8) / LARGEST;
}

int Random::Range(int min, int max) {
    const std::uint64_t draw = Next();
    if (max <= min) return min;
    const auto span = static_cast<std::uint64_t>(std::int64_t{max} - min);
    return static_cast<int>(min + static_cast<std::int64_t>(draw * span >> 32));
}

float Random::Range(float min, float max) {
    return min + (max - min) * Value();
}

std::uint32_t Random::Next() {
    ++draws;
    const std::uint64_t old = state;
    state = old * 6364136223846793005u + 1442695040888963407u;
    return std::rotr(static_cast<std::uint32_t>((old >> 18 ^ old) >> 27), static_cast<int>(old >> 59));
}

}  // namespace engine
