#include "rules/SeededRandom.h"

#include <stdexcept>

namespace game {
namespace {

constexpr std::int32_t MBIG = 2147483647;
constexpr std::int32_t MSEED = 161803398;

/// Large seeds overflow, and what they give then is part of the sequence.
std::int32_t WrappingDifference(std::int32_t a, std::int32_t b) {
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(a) - static_cast<std::uint32_t>(b));
}

std::int32_t Subtract(std::int32_t a, std::int32_t b) {
    const std::int32_t difference = WrappingDifference(a, b);
    return difference < 0 ? difference + MBIG : difference;
}

}  // namespace

SeededRandom::SeededRandom(int seed) {
    std::int32_t mj = WrappingDifference(MSEED, seed < 0 ? WrappingDifference(0, seed) : seed);
    std::int32_t mk = 1;
    seedArray[55] = mj;
    for (int i = 1; i < 55; ++i) {
        const int ii = 21 * i % 55;
        seedArray[ii] = mk;
        mk = Subtract(mj, mk);
        mj = seedArray[ii];
    }
    for (int pass = 0; pass < 4; ++pass) {
        for (int i = 1; i <= 55; ++i) seedArray[i] = Subtract(seedArray[i], seedArray[1 + (i + 30) % 55]);
    }
}

int SeededRandom::Next() {
    return Next(MBIG);
}

int SeededRandom::Next(int maxValue) {
    if (maxValue < 0) throw std::out_of_range("Max value is less than min value.");
    return static_cast<int>(Sample() * maxValue);
}

int SeededRandom::Next(int minValue, int maxValue) {
    if (maxValue < minValue) throw std::out_of_range("Min value is greater than max value.");
    const std::int64_t range = std::int64_t{maxValue} - minValue;
    if (range < 2) return minValue;
    return static_cast<int>(minValue + static_cast<std::int64_t>(Sample() * static_cast<double>(range)));
}

double SeededRandom::Sample() {
    if (++inext >= 56) inext = 1;
    if (++inextp >= 56) inextp = 1;
    seedArray[inext] = Subtract(seedArray[inext], seedArray[inextp]);
    ++draws;
    return seedArray[inext] * (1.0 / MBIG);  // a division would round differently
}

}  // namespace game
