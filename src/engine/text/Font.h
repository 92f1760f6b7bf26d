#pragma once

#include <boost/describe/class.hpp>

#include "engine/text/Locale.h"
#include "engine/text/Typeface.h"

namespace engine {

/// A typeface for the letters that a font lacks, in the game and in the manual.
struct FallbackFont {
    std::string Regular, Bold;  ///< files; without a bold one the regular serves for both
    std::string Licence;        ///< the file that goes with them
    /// For these it is asked first, and only their manuals carry it. With none it serves all alike.
    std::vector<std::string> Languages;
    float LeastLineSpacing = 0;  ///< in those languages, whose letters reach further up and down than Latin ones

    const std::string& File(bool isBold) const { return isBold && !Bold.empty() ? Bold : Regular; }
    bool IsMeantFor(const Locale& locale) const;
};
BOOST_DESCRIBE_STRUCT(FallbackFont, (), (Regular, Bold, Licence, Languages, LeastLineSpacing))

/// A typeface of the same character as a font's own, for languages that the own one can't write.
struct StandInFont {
    std::string File;
    std::vector<std::string> Languages;
};
BOOST_DESCRIBE_STRUCT(StandInFont, (), (File, Languages))

/// An entry of content/fonts/fonts.json: a typeface by the name that texts use, backed by others for other scripts.
struct Font {
    std::string File;
    bool IsBold = false;   ///< which weight of the fallbacks goes with it
    float Thickening = 0;  ///< added all round each stroke, as a share of the text's size
    /// For symbols, which have no common height: the ink itself gets the text's size and is what is aligned.
    bool FitsInk = false;
    /// A text that may shrink first has its letters narrowed, as far as this share of their width.
    float Narrowest = 1;
    std::vector<StandInFont> StandIns;
    Bundle* Holder = nullptr;  ///< whose table it stands in

    /// Throws a `ContentError` for an unknown name.
    static const Font& Get(const std::string& name);
    /// Texts are laid out long after they were read. This is a name under which the font that the current bundle means
    /// is found outside it too.
    static std::string LastingName(const std::string& name);
    /// In the order in which they are asked in that language.
    static std::vector<const FallbackFont*> Fallbacks(const Locale& locale);
    /// Whether the game, and the manual of that language, can show the character in that language's own form.
    static bool HasGlyph(char32_t character, const Locale& locale);
    static float LeastLineSpacing(const Locale& locale);
    /// The sign that stands for the sprite of this name; empty when there is none.
    static std::string SpriteSign(const std::string& name);

    const Typeface& Face() const { return face ? *face : *(face = &Typeface::Get(File, *Holder)); }
    /// The own one, or its stand-in for that language.
    const Typeface& FaceIn(const Locale& locale) const;
    /// The most fitting of the game's typefaces that has all these characters; none when no single one has.
    const Typeface* FaceFor(std::u32string_view word, const Locale& locale) const;

private:
    mutable const Typeface* face = nullptr;
};
BOOST_DESCRIBE_STRUCT(Font, (), (File, IsBold, Thickening, FitsInk, Narrowest, StandIns))

}  // namespace engine
