#pragma once

#include <boost/describe.hpp>
#include <string>

#include "engine/math/Math.h"

namespace engine {

BOOST_DEFINE_ENUM_CLASS(TextAlignment, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)

/// The place that an alignment names, as shares of a box from its lower left corner.
constexpr Vec2 AnchorOf(TextAlignment alignment) {
    const int index = static_cast<int>(alignment);
    return {index % 3 / 2.0f, 1 - index / 3 / 2.0f};
}

/// Everything but the words that decides where a text's letters go. Lengths are in the units of the text's object.
struct TextStyle {
    std::string Font = "sans";  ///< a name of content/fonts/fonts.json
    float Size = 0.01f;         ///< the height of a capital
    /// Above 0, the text shrinks from `Size` as far as this until it fits its box. Some fonts grow narrow first.
    float MinSize = 0;
    /// Width and height, around the origin. A side of 0 sets no limit, and the text is aligned to the origin.
    Vec2 Box{0};
    bool WordWrap = false;
    TextAlignment Alignment = TextAlignment::Center;
    float CharacterSpacing = 0;  ///< added between letters, as a share of the size
    float LineSpacing = 1;       ///< times the usual distance of lines
    /// The code of the language whose letter forms and line breaks it takes; empty for the current one.
    std::string Language;
    /// Above 0, the height around the origin that holds all ink, with tails, dots and marks: a key's face, a window.
    /// A text that sticks out is moved in, and shrinks if it must.
    float InkRoom = 0;

    bool operator==(const TextStyle&) const = default;
};
BOOST_DESCRIBE_STRUCT(TextStyle, (),
                      (Font, Size, MinSize, Box, WordWrap, Alignment, CharacterSpacing, LineSpacing, Language, InkRoom))

}  // namespace engine
