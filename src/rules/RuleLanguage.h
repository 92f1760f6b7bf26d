#pragma once

#include <string>
#include <vector>

namespace game {

/// The current language as the rules need it. Rules are drawn over terms, so every language gets the same ones from a
/// seed; only the words that are spelled or blinked differ.
struct RuleLanguage {
    /// While it lives, the rules take their words from this language, and no text on the screen changes.
    class Trial {
    public:
        explicit Trial(std::string code);
        Trial(const Trial&) = delete;
        ~Trial();
    };

    static std::string Code();
    static std::vector<std::string> AllCodes();
    /// The language whose manual serves that one: itself, or English for one that is not the game's own.
    static std::string EditionCodeOf(const std::string& code);

    static std::string Text(const std::string& term);
    /// The term's characters without any white space.
    static std::u32string Letters(const std::string& term);
    /// Letter for letter, so that a word keeps its length.
    static std::u32string ToUpper(std::u32string text);
    static std::u32string ToLower(std::u32string text);
};

/// The stem followed by each number from 1 to the count, with at least that many digits.
std::vector<std::string> NumberedTerms(const std::string& stem, int count, int digits = 1);

}  // namespace game
