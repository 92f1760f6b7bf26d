#pragma once

#include "engine/text/Font.h"
#include "engine/text/RichText.h"

namespace engine {

/// A glyph before it has a place. Lengths are shares of the text's size.
struct ShapedGlyph {
    const Typeface* Face;
    unsigned Id;
    int Character;  ///< index into the text without its tags
    char32_t Code;  ///< of that character
    int Level;      ///< of bidirectional embedding: odd runs from right to left
    float Em;
    float Advance;
    Vec2 Offset;
    engine::Emphasis Emphasis;
    bool MayStartLine = false;
};

/// The glyphs between two line feeds, in reading order.
using Paragraph = std::vector<ShapedGlyph>;

/// Picks a typeface and a direction for every character, and turns the characters into glyphs.
std::vector<Paragraph> ShapeText(const RichText& text, const Font& font, const Locale& locale, float characterSpacing);

/// Puts the glyphs of one line in the order in which they stand from left to right.
void ReorderForDisplay(std::span<ShapedGlyph> line);

}  // namespace engine
