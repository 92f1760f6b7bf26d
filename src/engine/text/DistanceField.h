#pragma once

#include <cstdint>

#include "engine/text/Typeface.h"

namespace engine {

/// A picture of a shape that stays sharp when it is magnified: each texel holds its distance from the outline, 128 on
/// it and more inside.
struct DistanceField {
    /// How many texels from the outline the values reach 0 and 255.
    static constexpr float SPREAD = 8;

    int Width = 0, Height = 0;
    Vec2 Corner{0};                    ///< the lower left one, in texels from the shape's origin
    std::vector<std::uint8_t> Texels;  ///< row by row from the bottom

    /// The outline and the thickening, which moves it outwards, are in texels. Empty for an empty outline, and for one
    /// that needs more room than this.
    static DistanceField Of(std::span<const Typeface::Edge> outline, float thickening, Vec2 room);
};

}  // namespace engine
