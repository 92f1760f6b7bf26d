#pragma once

#include <optional>
#include <string_view>

namespace engine {

/// A colour as people write it (sRGB), each part from 0 to 1. The renderer turns it into light.
struct Color {
    float R = 1, G = 1, B = 1, A = 1;

    /// Reads "#rrggbb" and "#rrggbbaa".
    static std::optional<Color> Parse(std::string_view text);

    constexpr Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }

    constexpr Color operator+(Color other) const { return {R + other.R, G + other.G, B + other.B, A + other.A}; }
    constexpr Color operator-(Color other) const { return {R - other.R, G - other.G, B - other.B, A - other.A}; }
    constexpr Color operator*(Color other) const { return {R * other.R, G * other.G, B * other.B, A * other.A}; }
    constexpr Color operator*(float factor) const { return {R * factor, G * factor, B * factor, A * factor}; }
    bool operator==(const Color&) const = default;
};

inline constexpr Color WHITE{1, 1, 1, 1};
inline constexpr Color BLACK{0, 0, 0, 1};
inline constexpr Color CLEAR{0, 0, 0, 0};

}  // namespace engine
