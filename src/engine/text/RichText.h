#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math/Color.h"

namespace engine {

/// What the tags around a character ask of it.
struct Emphasis {
    std::optional<Color> Colour;
    float Scale = 1;
    bool IsBold = false;
    bool IsItalic = false;
    bool IsUnderlined = false;
};

/// A text with its tags taken out: `<b>`, `<i>`, `<u>`, `<color=yellow>` or `<color=#rrggbb>` and `<size=130%>`, each
/// with its closing tag, and `<sprite="NAME">`. Whatever else stands in angle brackets is shown as it is.
struct RichText {
    std::u32string Characters;
    std::vector<Emphasis> Emphases;  ///< one for each character

    static RichText Parse(std::string_view text);
};

}  // namespace engine
