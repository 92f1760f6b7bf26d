#pragma once

#include <array>

#include "engine/text/TextBlock.h"

namespace engine {

struct GlyphCorner {
    Vec2 Position;  ///< as in the layout
    Vec2 Texel;     ///< of the `GlyphAtlas`
    Color Colour;
};

/// Clockwise from the lower left.
using GlyphQuad = std::array<GlyphCorner, 4>;

/// What there is to draw of a text: its visible letters and underlines, coloured, moved and clipped.
std::vector<GlyphQuad> GlyphQuadsOf(const TextBlock& text);

}  // namespace engine
