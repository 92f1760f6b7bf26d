#pragma once

#include <boost/describe/class.hpp>

#include "engine/text/Typeface.h"

namespace engine {

/// An entry of content/fonts/fonts.json: a typeface by the name that texts use, backed by others for other scripts.
struct Font {
    std::string File;
    float Thickening = 0;  ///< added all round each stroke, as a share of the text's size
    /// For symbols, which have no common height: the ink itself gets the text's size and is what is aligned.
    bool FitsInk = false;

    /// Throws a `ContentError` for an unknown name.
    static const Font& Get(const std::string& name);
    /// The sign that stands for the sprite of this name; empty when there is none.
    static std::string SpriteSign(const std::string& name);

    const Typeface& Face() const { return Typeface::Get(File); }
    /// The font's own typeface, unless it lacks the character and a fallback has it.
    const Typeface& FaceFor(char32_t character) const;
};
BOOST_DESCRIBE_STRUCT(Font, (), (File, Thickening, FitsInk))

}  // namespace engine
