/*
 * Registers a content check that tests the lock codes of the valid editions and, language by
 * language, whether the puzzles' words can be told apart and played. A trial switches the language
 * from which the words are taken, then each check adds its findings to one shared list, so a
 * single run can report many faults. The Morse and password checks generate real rule sets and
 * examine what comes out.
 */
#include "rules/RuleContentCheck.h"

#include <fmt/format.h>

#include <set>

#include "engine/data/ContentCheck.h"
#include "engine/text/Unicode.h"
#include "rules/RuleLanguage.h"
#include "rules/RuleManager.h"
#include "rules/sets/MorseCodeRuleSet.h"
#include "rules/sets/PasswordRuleSet.h"
#include "rules/sets/WhosOnFirstRuleSet.h"

// Checks the editions of the manual, and for each language the word lists that its rules are made of.

namespace game {
namespace {

using engine::ContentCheck;
using Faults = std::vector<std::string>;

const std::string META_DATA_FILE = std::string(RuleManager::META_DATA_RESOURCE) + ".json";

/// The terms of each list whose words players must tell apart.
std::vector<std::vector<std::string>> WordLists() {
    // The keypad groups are joined, so words must differ across groups too and not only within
    // one.
    std::vector<std::string> keys;
    for (const auto& group : WhosOnFirstRuleSet::KeypadTerms) std::ranges::copy(group, std::back_inserter(keys));
    return {WhosOnFirstRuleSet::DisplayTerms,
            keys,
            MorseCodeRuleSet::PossibleTerms,
            PasswordRuleSet::PossibleTerms,
            {"BigButton/rule_press", "BigButton/rule_hold", "BigButton/rule_abort", "BigButton/rule_detonate"},
            {"NeedyVentComponent/label_yes", "NeedyVentComponent/label_no"},
            NumberedTerms("IndicatorWidget/LABEL", 12),
            NumberedTerms("MemoryComponent/label_", 4)};
}

// Words are compared in upper case, so "left" and "Left" clash. A term without letters never
// enters the set, so two of them are not also reported as duplicates.
void CheckWordsDiffer(const std::vector<std::string>& terms, Faults& faults) {
    std::set<std::u32string> seen;
    for (const std::string& term : terms) {
        if (RuleLanguage::Letters(term).empty())
            faults.push_back(term + ": there is no word");
        else if (!seen.insert(RuleLanguage::ToUpper(engine::DecodeUtf8(RuleLanguage::Text(term)))).second)
            faults.push_back(fmt::format("{0}: \"{1}\" is in its list twice", term, RuleLanguage::Text(term)));
    }
}

/// Some letters share a signal, so words that are written differently can still blink alike.
void CheckMorseWords(Faults& faults) {
    const MorseCodeRuleSet rules = MorseCodeRuleSetGenerator().GenerateRuleSet(1);
    std::map<std::vector<std::vector<SignalEnum>>, std::string> wordsBySignals;
    for (const std::string& term : MorseCodeRuleSet::PossibleTerms) {
        // A list for each letter keeps the borders between letters: two letters of one signal each
        // do not equal one letter of two.
        std::vector<std::vector<SignalEnum>> signals;
        for (const char32_t letter : MorseCodeRuleSet::WordOf(term)) signals.push_back(rules.SignalDict.at(letter));
        const std::string word = RuleLanguage::Text(term);
        // A failed emplace leaves the earlier word in the map, and the message names it as the one
        // that is matched.
        if (const auto [first, isNew] = wordsBySignals.emplace(signals, word); !isNew)
            faults.push_back(fmt::format("{0}: \"{1}\" blinks like \"{2}\"", term, word, first->second));
    }
}

void CheckPasswords(Faults& faults) {
    const std::u32string alphabet = PasswordRuleSetGenerator().GenerateRuleSet(1).Alphabet;
    const auto fail = [&](const char* fault) {
        faults.push_back(fmt::format("{0}: {1}", PasswordRuleSet::CHARACTER_LIST_TERM, fault));
    };
    // A set keeps one of each letter, so "ABCA" shrinks from 4 to 3 and is reported.
    if (std::set(alphabet.begin(), alphabet.end()).size() < alphabet.size()) fail("a letter is listed twice");
    if (std::ranges::any_of(alphabet, engine::IsCombiningMark)) fail("a drum can't show a combining mark by itself");
    // Ruling the other words out takes letters off each drum.
    if (alphabet.size() < 3 * PasswordRuleSet::CHARACTERS_PER_POSITION) fail("too few letters to fill the drums");
}

void CheckEditions(ContentCheck& check) {
    // A manager of its own leaves the rules in play alone. Loading throws when a language has no
    // valid edition or two, so the loop below runs only over a complete list.
    RuleManager manager;
    manager.LoadValidManualMetaData();
    for (const auto& [language, edition] : manager.ValidManualMetaDatas()) {
        const std::string& code = edition.LockCode;
        if (code.size() != 3 || code.find_first_not_of("0123456789") != std::string::npos)
            check.Fail(fmt::format("{0}: {1}: the lock code must be three digits", META_DATA_FILE, edition.ToString()));
    }
}

const bool CHECKS_RULE_CONTENT_CHECK = ContentCheck::Register([](ContentCheck& check) {
    check.Try([&] { CheckEditions(check); });
    check.Try([&] {
        for (const std::string& language : RuleLanguage::AllCodes())
            for (const std::string& fault : FaultsOfWordLists(language))
                check.Fail(fmt::format("languages/{0}: {1}", language, fault));
    });
});

}  // namespace

std::vector<std::string> FaultsOfWordLists(const std::string& languageCode) {
    // Has to come before the checks and live until the return, because they look up their words
    // through the language on trial.
    const RuleLanguage::Trial trial(languageCode);
    Faults faults;
    for (const std::vector<std::string>& terms : WordLists()) CheckWordsDiffer(terms, faults);
    for (const auto checkPuzzle : {CheckMorseWords, CheckPasswords}) {
        // Caught inside the loop, so a language that can't make one puzzle still has the other one
        // checked. Exceptions that do not derive from std::runtime_error pass on to the caller.
        try {
            checkPuzzle(faults);
        } catch (const std::runtime_error& unplayable) {
            faults.push_back(unplayable.what());
        }
    }
    return faults;
}

}  // namespace game
