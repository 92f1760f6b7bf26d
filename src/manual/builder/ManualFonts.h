#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace game {

/// The typefaces of the current language's manual: those of the game, so that no font of the machine takes part.
struct ManualFonts {
    /// The font of the game in which words stand on the bomb.
    static constexpr const char* LABEL_FONT = "sans";

    /// The CSS families for such words, in the order in which they are asked.
    static std::string LabelFamilies();
    /// The same for all other words.
    static std::string TextFamilies();
    /// Writes the fonts, cut down to the letters of the page, and fonts.css, which lists them as `--text` and
    /// `--label`. Throws for a letter that none of them has.
    static void Write(std::string_view page, const std::filesystem::path& folder);
};

}  // namespace game
