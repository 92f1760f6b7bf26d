#pragma once

#include <array>

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"

namespace game {

/// The words that a password can be, and the making of spinners with which exactly one of them can be spelled. The
/// words belong to the language and not to the seed. All words and letters are in upper case.
class PasswordRuleSet : public AbstractRuleSet {
public:
    static constexpr int NUM_CHARACTERS = 5;
    /// The wrong letters on a spinner, besides the right one.
    static constexpr int CHARACTERS_PER_POSITION = 5;
    static constexpr const char* CHARACTER_LIST_TERM = "PasswordComponent/rule_characterList";
    static const std::vector<std::string> PossibleTerms;

    /// The letters that each spinner offers.
    using Layout = std::array<std::u32string, NUM_CHARACTERS>;

    /// The word of each term.
    std::vector<std::string> PossibleWords;
    std::u32string Alphabet;

    /// Draws a word from the global stream.
    std::string GetWord() const;
    /// Draws spinners for the word from the global stream. They are in the module's order, from left to right, so in
    /// a right-to-left language the first holds the word's last letter.
    Layout GetCharacterValues(const std::string& correctWord, bool isRightToLeft) const;
    /// The words that can be spelled with spinners that are in reading order.
    std::vector<std::string> GetMatches(const Layout& layout) const;
    /// The different letters that the words have at a position, in the order in which they first appear.
    static std::u32string GetCharactersInPosition(const std::vector<std::string>& words, int position);
    /// Makes a thousand puzzles and tells whether each had exactly one answer.
    bool TestRuleSet() const;
    std::string ToString() const override;

private:
    Layout CreateLayout(const std::string& correctWord) const;
    void PruneFalseMatches(Layout& layout, const std::string& correctWord) const;
};

/// Draws nothing. Throws when a word of the current language has the wrong length or a letter outside its alphabet.
class PasswordRuleSetGenerator : public AbstractRuleSetGenerator<PasswordRuleSet> {
    PasswordRuleSet CreateRules(bool useDefault) override;
};

}  // namespace game
