/*
 * Judges a button press by two lookups and makes the tables for them. The display's term gives the
 * button to read, that button's term gives a precedence list, and the first entry found on a
 * button is the right press. The generator draws both tables from the seed. `CacheStringValues`
 * has to run once they are filled, because the log and `ToString` take the text of the lists from
 * its cache; the judgement itself doesn't need it.
 */
#include "rules/sets/WhosOnFirstRuleSet.h"

#include <set>

#include "engine/log/Logger.h"
#include "rules/RuleLanguage.h"

namespace game {
namespace {

const engine::Logger whosOnFirstRuleSetLog("Rules.WhosOnFirst");

std::string WithWord(const std::string& term) {
    return fmt::format("{0} (\"{1}\")", term, RuleLanguage::Text(term));
}

// Compares the words and not the terms, since two different terms may have the same text in a
// language. The caller keeps one set for each kind, so a display word may also be a keypad word. A
// duplicate is only logged.
void ReportIfDuplicate(const char* kind, const std::string& term, std::set<std::string>& seen) {
    const std::string word = RuleLanguage::Text(term);
    if (!seen.insert(word).second)
        whosOnFirstRuleSetLog.Error("[{0}] Duplicate {1} word: {2} ({3})", RuleLanguage::Code(), kind, word, term);
}

/// The first button that carries the term, or -1.
int FindButton(const IWhosOnFirstModule& module, const std::string& term) {
    // The parameters are unsigned because `std::tolower` is undefined for negative values other
    // than EOF, which a plain `char` may hold.
    const auto isSameLetter = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    for (int button = 0; button < WhosOnFirstRuleSet::NUM_BUTTONS; ++button) {
        if (std::ranges::equal(module.GetButtonTerm(button), term, isSameLetter)) return button;
    }
    return -1;
}

}  // namespace

const std::vector<std::string> WhosOnFirstRuleSet::DisplayTerms = NumberedTerms("WhosOnFirst/rule_DISPLAY", 28);
const std::array<std::vector<std::string>, 2> WhosOnFirstRuleSet::KeypadTerms = {
    NumberedTerms("WhosOnFirst/rule_KEYPAD_group1_", 14), NumberedTerms("WhosOnFirst/rule_KEYPAD_group2_", 14)};

bool WhosOnFirstRuleSet::ButtonPushed(const IWhosOnFirstModule& module, int pushed) const {
    whosOnFirstRuleSetLog.Debug("WoF button {0} pushed.", pushed);
    // This has to be tested before the index is used: as an unsigned position, a negative one
    // would be out of range and `at` below would throw.
    if (module.GetCurrentDisplayTermIndex() < 0) {
        whosOnFirstRuleSetLog.Debug("Button pressed during invalid phase! Strike!");
        return false;
    }
    if (!module.IsModuleActive()) {
        whosOnFirstRuleSetLog.Debug("Component not active! Strike!");
        return false;
    }

    const std::string& displayTerm = DisplayTerms.at(module.GetCurrentDisplayTermIndex());
    const int buttonToRead = DisplayTermToButtonIndexMap.at(displayTerm);
    const std::string label = module.GetButtonTerm(buttonToRead);
    // The texts are only looked up and joined when the log will take them.
    if (whosOnFirstRuleSetLog.IsEnabled(engine::LogLevel::Debug)) {
        whosOnFirstRuleSetLog.Debug("Current Display: {0}", WithWord(displayTerm));
        whosOnFirstRuleSetLog.Debug("ButtonIndex to check: {0}. Label: {1}\nPrecedence List is: {2}", buttonToRead,
                                    WithWord(label), PrecedenceText(label));
    }

    const auto precedence = TermsPrecedenceMap.find(label);
    if (precedence == TermsPrecedenceMap.end()) return false;
    // Entries that are on no button are passed over, and the first one that is present decides. If
    // the list is A, B, C and the buttons carry only B and C, pressing B is right and pressing C
    // is wrong. When a term is on two buttons, the one with the lower number counts.
    for (const std::string& term : precedence->second) {
        const int button = FindButton(module, term);
        if (button < 0) continue;
        whosOnFirstRuleSetLog.Debug("Top precedence label is {0} (button index {1}). Button pushed: {2} Result: {3}",
                                    WithWord(term), button, pushed, button == pushed ? "Correct" : "Incorrect");
        return button == pushed;
    }
    return false;
}

void WhosOnFirstRuleSet::CacheStringValues() {
    std::map<std::string, std::string> entries;
    // Each term's text is made once here and reused below, because a term appears in the list of
    // every word of its group. The texts are in the language that is current during the call.
    for (const auto& [term, precedence] : TermsPrecedenceMap) entries[term] = WithWord(term);
    for (const auto& [term, precedence] : TermsPrecedenceMap) {
        std::vector<std::string_view> texts;
        // The views point into `entries`, whose strings stay in place when a map grows, so they
        // hold until the join.
        for (const std::string& entry : precedence) texts.push_back(entries[entry]);
        precedenceMapStrings[term] = fmt::format("{0}", fmt::join(texts, ", "));
    }
}

std::string WhosOnFirstRuleSet::ToString() const {
    std::string text = "Display Word \"Look At\" Index:\n";
    for (const std::string& term : DisplayTerms) {
        // Throws if a display term has no button yet, so the rules must have been generated first.
        text += fmt::format("{0}: {1}, ", WithWord(term), DisplayTermToButtonIndexMap.at(term));
    }
    text += "\n\nPrecedent Map:\n";
    for (const auto& group : KeypadTerms) {
        for (const std::string& term : group) text += fmt::format("{0}: {1}\n", WithWord(term), PrecedenceText(term));
    }
    return text;
}

// Gives an empty text for a term that has not been cached, so that logging works before
// `CacheStringValues` has run.
std::string WhosOnFirstRuleSet::PrecedenceText(const std::string& term) const {
    const auto found = precedenceMapStrings.find(term);
    return found == precedenceMapStrings.end() ? std::string() : found->second;
}

WhosOnFirstRuleSet WhosOnFirstRuleSetGenerator::CreateRules(bool) {
    WhosOnFirstRuleSet ruleSet;
    std::set<std::string> displayWords;
    for (const std::string& term : WhosOnFirstRuleSet::DisplayTerms) {
        // All display draws come before the keypad shuffles. Changing this order, or that of the
        // terms, would change the rules of a seed.
        ruleSet.DisplayTermToButtonIndexMap[term] = rand.Next(0, WhosOnFirstRuleSet::NUM_BUTTONS);
        ReportIfDuplicate("display", term, displayWords);
    }

    std::set<std::string> keypadWords;
    for (const auto& group : WhosOnFirstRuleSet::KeypadTerms) {
        for (const std::string& term : group) {
            std::vector<std::string>& precedence = ruleSet.TermsPrecedenceMap[term];
            // Each word gets its own copy of the group to shuffle, so its list also contains the
            // word itself. As the button that was read carries that word, the search in
            // `ButtonPushed` finds a match there at the latest.
            precedence = group;
            Shuffle(precedence, rand);
            ReportIfDuplicate("keypad", term, keypadWords);
        }
    }
    return ruleSet;
}

}  // namespace game
