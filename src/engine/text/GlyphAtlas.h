#pragma once

#include "engine/math/Shapes.h"

namespace engine {

class Texture;
class Typeface;

/// The one texture that all texts are drawn from. A glyph is put into it when it is first shown, and stays in its
/// place until the texture is full and can grow no more: then it starts over.
class GlyphAtlas {
public:
    struct Entry {
        Rect Shape;   ///< in ems from the glyph's origin, with a margin; empty for a blank
        Rect Texels;  ///< from the texel of the shape's lower left corner; the texture's rows run downwards
    };

    static const Texture& Picture();
    /// Another number each time that it starts over, when all earlier entries become useless.
    static int Generation();
    /// The thickening is in ems.
    static Entry Get(const Typeface& face, unsigned glyph, float thickening);
    /// A place that is wholly inside a shape, for lines.
    static Vec2 SolidTexel();
};

}  // namespace engine
