/*
 * Gives the rules their words in one language, along with the letter operations that puzzles need.
 * Text, Letters and both changes of case ask Code for the language, and Code prefers one on trial
 * to the current one, so a Trial redirects them all together.
 */
#include "rules/RuleLanguage.h"

#include <fmt/format.h>
#include <unicode/uchar.h>

#include <algorithm>

#include "engine/localization/Localizer.h"
#include "engine/text/Locale.h"
#include "engine/text/Unicode.h"

namespace game {
namespace {

using engine::Localizer;

// There is one slot for the whole program, so trials must not nest: the end of an inner one would
// also clear the outer one's language.
std::optional<std::string> languageOnTrial;

/// A puzzle counts its letters, so one that would become two, such as "ß", stays as it is.
std::u32string LetterByLetter(std::u32string text, std::string (engine::Locale::*change)(std::string_view) const) {
    const engine::Locale locale(RuleLanguage::Code());
    for (char32_t& letter : text) {
        const std::u32string changed = engine::DecodeUtf8((locale.*change)(engine::EncodeUtf8({&letter, 1})));
        if (changed.size() == 1) letter = changed[0];
    }
    return text;
}

}  // namespace

RuleLanguage::Trial::Trial(std::string code) {
    languageOnTrial = std::move(code);
}

RuleLanguage::Trial::~Trial() {
    languageOnTrial.reset();
}

std::string RuleLanguage::Code() {
    return languageOnTrial.value_or(Localizer::CurrentLanguage().Code);
}

std::string RuleLanguage::EditionCodeOf(const std::string& code) {
    const std::vector<engine::Language>& own = Localizer::Sources().front()->Languages;
    // A language is added when the first source lacks it but the localizer knows it. An unknown
    // code comes back unchanged, so looking up its edition fails instead of ending at English.
    const bool isAdded = std::ranges::count(own, code, &engine::Language::Code) == 0 && Localizer::FindLanguage(code);
    return isAdded ? own.front().Code : code;
}

std::vector<std::string> RuleLanguage::AllCodes() {
    std::vector<std::string> codes;
    for (const engine::Language& language : Localizer::Languages()) codes.push_back(language.Code);
    return codes;
}

std::string RuleLanguage::Text(const std::string& term) {
    return Localizer::Translate(term, Code());
}

std::u32string RuleLanguage::Letters(const std::string& term) {
    std::u32string letters = engine::DecodeUtf8(Text(term));
    // ICU does not count a no-break space as white space here, so it stays in the word.
    std::erase_if(letters, [](char32_t letter) { return u_isWhitespace(letter); });
    return letters;
}

std::u32string RuleLanguage::ToUpper(std::u32string text) {
    return LetterByLetter(std::move(text), &engine::Locale::ToUpper);
}

std::u32string RuleLanguage::ToLower(std::u32string text) {
    return LetterByLetter(std::move(text), &engine::Locale::ToLower);
}

std::vector<std::string> NumberedTerms(const std::string& stem, int count, int digits) {
    std::vector<std::string> terms;
    // With two digits, 7 becomes "07", while 123 keeps all three.
    for (int number = 1; number <= count; ++number) terms.push_back(fmt::format("{0}{1:0{2}}", stem, number, digits));
    return terms;
}

}  // namespace game
