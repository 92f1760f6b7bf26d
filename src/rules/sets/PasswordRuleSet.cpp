/*
 * Builds the list of possible passwords and, for a chosen one, sets of letters that leave it as
 * the only listed word to spell. The generator reads the language's terms, puts them in upper case
 * and checks them. `GetCharacterValues` goes through `CreateLayout`, which gives each spinner the
 * whole alphabet, strikes letters until the other words are impossible and then cuts the spinners
 * to size. Words are stored as UTF-8 but compared as code points, so that one letter is one
 * position.
 */
#include "rules/sets/PasswordRuleSet.h"

#include <stdexcept>

#include "engine/log/Logger.h"
#include "engine/text/Unicode.h"
#include "rules/RuleLanguage.h"

namespace game {
namespace {

using engine::DecodeUtf8;
using engine::EncodeUtf8;
using Layout = PasswordRuleSet::Layout;

constexpr int NUM_CHARACTERS = PasswordRuleSet::NUM_CHARACTERS;

const engine::Logger passwordRuleSetLog("PasswordRuleset");

bool Contains(const std::u32string& letters, char32_t letter) {
    return letters.find(letter) != std::u32string::npos;
}

// The comparison also covers the lengths, so a word that doesn't have exactly one letter for each
// spinner can't be spelled.
bool CanSpell(const Layout& layout, const std::u32string& word) {
    return std::ranges::equal(layout, word, Contains);
}

// Both words need at least five letters, or `at` throws. For "THEIR" against "THERE" the result is
// 3 and 4.
std::vector<int> GetIncorrectCharPositions(const std::u32string& word, const std::u32string& correct) {
    std::vector<int> positions;
    for (int position = 0; position < NUM_CHARACTERS; ++position) {
        if (word.at(position) != correct.at(position)) positions.push_back(position);
    }
    return positions;
}

// The right letter is taken out first so that the random removal can't hit it, and is put back at
// the end. From 26 letters, 25 remain, 20 are removed at random and the right one makes 6. A
// spinner that pruning has left with fewer is not filled up again. The shuffle is needed because
// the right letter would otherwise be last on every spinner.
void ReduceToCharacterCount(std::u32string& letters, char32_t correct) {
    std::erase(letters, correct);
    while (letters.size() > PasswordRuleSet::CHARACTERS_PER_POSITION) {
        letters.erase(engine::Random::Logic().Index(letters.size()), 1);
    }
    letters += correct;
    Shuffle(letters);
}

void CheckWord(const std::string& term, const std::u32string& word, const std::u32string& alphabet) {
    const auto fault = [&](const std::string& what) {
        return std::runtime_error(fmt::format("Language: [{0}] Term {1}: \"{2}\" has {3}", RuleLanguage::Code(), term,
                                              EncodeUtf8(word), what));
    };
    if (word.size() != NUM_CHARACTERS)
        throw fault(fmt::format("{0} characters but MUST have {1}", word.size(), NUM_CHARACTERS));
    // Spinners are filled from the alphabet, so a word with a letter outside it could never be
    // spelled.
    for (const char32_t letter : word) {
        if (Contains(alphabet, letter)) continue;
        throw fault(fmt::format("character '{0}' which is not present in {1}!", EncodeUtf8({&letter, 1}),
                                PasswordRuleSet::CHARACTER_LIST_TERM));
    }
}

}  // namespace

const std::vector<std::string> PasswordRuleSet::PossibleTerms = NumberedTerms("PasswordComponent/rule_Option", 35, 2);

std::string PasswordRuleSet::GetWord() const {
    return PossibleWords.at(engine::Random::Logic().Index(PossibleWords.size()));
}

Layout PasswordRuleSet::GetCharacterValues(const std::string& correctWord, bool isRightToLeft) const {
    passwordRuleSetLog.Info("Password correct answer: {0}", correctWord);
    Layout layout = CreateLayout(correctWord);
    // Reversing has to come last: pruning and cutting pair spinner 0 with the word's first letter.
    // For the same reason a reversed layout must not be handed to `GetMatches`.
    if (isRightToLeft) std::ranges::reverse(layout);
    return layout;
}

// Matches come in the order of the list, and a word that is listed twice is returned twice.
std::vector<std::string> PasswordRuleSet::GetMatches(const Layout& layout) const {
    std::vector<std::string> matches;
    for (const std::string& word : PossibleWords) {
        if (CanSpell(layout, DecodeUtf8(word))) matches.push_back(word);
    }
    return matches;
}

std::u32string PasswordRuleSet::GetCharactersInPosition(const std::vector<std::string>& words, int position) {
    std::u32string letters;
    for (const std::string& word : words) {
        const char32_t letter = DecodeUtf8(word).at(position);
        if (!Contains(letters, letter)) letters += letter;
    }
    return letters;
}

bool PasswordRuleSet::TestRuleSet() const {
    for (int i = 0; i < 1000; ++i) {
        const std::string word = GetWord();
        const std::vector<std::string> matches = GetMatches(CreateLayout(word));
        // Comparing with a list of just this word fails for no match, for a second match and for a
        // duplicate of the word itself. Every round draws from the global stream, so a call shifts
        // whatever is drawn there later.
        if (matches == std::vector{word}) continue;
        passwordRuleSetLog.Info("Password rules failed {0} {1}", word, matches.size());
        return false;
    }
    passwordRuleSetLog.Info("Password rules success");
    return true;
}

std::string PasswordRuleSet::ToString() const {
    return fmt::format("Possibilities: {0}", fmt::join(PossibleWords, ", "));
}

Layout PasswordRuleSet::CreateLayout(const std::string& correctWord) const {
    Layout layout;
    layout.fill(Alphabet);
    // Pruning comes before the cut to size. The cut only removes further wrong letters, so it
    // can't bring a rejected word back, while pruning afterwards could leave a spinner short.
    PruneFalseMatches(layout, correctWord);
    const std::u32string correct = DecodeUtf8(correctWord);
    for (int position = 0; position < NUM_CHARACTERS; ++position)
        ReduceToCharacterCount(layout[position], correct.at(position));
    return layout;
}

void PasswordRuleSet::PruneFalseMatches(Layout& layout, const std::string& correctWord) const {
    const std::u32string correct = DecodeUtf8(correctWord);
    const auto copies = std::ranges::count(PossibleWords, correctWord);
    if (copies == 0 || !CanSpell(layout, correct))
        passwordRuleSetLog.Error("Correct word not present in password spinners");
    if (copies > 1) passwordRuleSetLog.Error("Password and incorrect match were the same.");

    // Letters only ever go, so a word that has been ruled out stays so and one pass is enough.
    for (const std::string& other : PossibleWords) {
        const std::u32string word = DecodeUtf8(other);
        // Equal words have no differing position to choose from, so they must be skipped before
        // the draw below.
        if (word == correct || !CanSpell(layout, word)) continue;
        const std::vector<int> positions = GetIncorrectCharPositions(word, correct);
        const int position = positions[engine::Random::Logic().Index(positions.size())];
        std::erase(layout[position], word[position]);
    }
}

PasswordRuleSet PasswordRuleSetGenerator::CreateRules(bool) {
    PasswordRuleSet ruleSet;
    // The alphabet must be set before the loop, because `CheckWord` tests each word against it.
    // Both are in upper case, so the comparison is exact.
    ruleSet.Alphabet = RuleLanguage::ToUpper(RuleLanguage::Letters(PasswordRuleSet::CHARACTER_LIST_TERM));
    for (const std::string& term : PasswordRuleSet::PossibleTerms) {
        const std::u32string word = RuleLanguage::ToUpper(DecodeUtf8(RuleLanguage::Text(term)));
        CheckWord(term, word, ruleSet.Alphabet);
        ruleSet.PossibleWords.push_back(EncodeUtf8(word));
    }
    return ruleSet;
}

}  // namespace game
