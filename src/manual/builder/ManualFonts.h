#pragma once

#include <string>
#include <string_view>

namespace game {

/// The typefaces of the current language's manual: those of the game, so that no font of the machine takes part.
struct ManualFonts {
    /// The game's names for the font of the words on the bomb, and for that of the manual's bold text.
    static constexpr const char* LABEL_FONT = "sans";
    static constexpr const char* BOLD_TEXT_FONT = "print bold";

    /// The CSS families for words on the bomb, in the order in which they are asked.
    static std::string LabelFamilies();
    /// The same for all other words.
    static std::string TextFamilies();
    /// The style that lists them as `--text` and `--label`, with the fonts inside, cut down to what the page takes from
    /// each. Throws for a letter that none of them has.
    static std::string StyleFor(std::string_view page);
};

}  // namespace game
