#pragma once

#include <string>
#include <string_view>

namespace game {

/// The typefaces of the current language's manual: those of the game, so that no font of the machine takes part.
struct ManualFonts {
    /// The style that lists them in the order in which they are asked, as `--label` for words on the bomb and `--text`
    /// for all others, with the fonts inside, cut down to what the page takes from each. Throws for a letter that none
    /// of them has.
    static std::string StyleFor(std::string_view page);
};

}  // namespace game
