#include "rules/sets/MorseCodeRuleSet.h"

#include <set>
#include <stdexcept>

#include "engine/log/Logger.h"
#include "engine/text/Unicode.h"
#include "rules/RuleLanguage.h"

namespace game {
namespace {

using engine::EncodeUtf8;
using SignalDictionary = decltype(MorseCodeRuleSet::SignalDict);

const engine::Logger morseCodeRuleSetLog("Rules.MorseCodeRuleSetGenerator");

void CheckWordsDiffer() {
    std::set<std::u32string> seen;
    std::vector<std::string> repeated;
    for (const std::string& term : MorseCodeRuleSet::PossibleTerms) {
        const std::u32string word = MorseCodeRuleSet::WordOf(term);
        if (!seen.insert(word).second) repeated.push_back(EncodeUtf8(word));
    }
    if (repeated.empty()) return;
    throw std::runtime_error(fmt::format("Language: [{0}] Duplicate morse code words detected: {1}",
                                         RuleLanguage::Code(), fmt::join(repeated, ",")));
}

void CheckWordCanBeSent(const std::string& term, const SignalDictionary& signals) {
    const std::u32string word = MorseCodeRuleSet::WordOf(term);
    for (const char32_t character : word) {
        if (signals.contains(character)) continue;
        throw std::runtime_error(
            fmt::format("Language: [{0}] Term {1}: \"{2}\" has character '{3}' which has no corresponding Morse Code "
                        "signal! This cannot be played!",
                        RuleLanguage::Code(), term, EncodeUtf8(word), EncodeUtf8({&character, 1})));
    }
}

SignalDictionary CreateSignalDictionary() {
    const std::string language = RuleLanguage::Code();
    const std::u32string characters = RuleLanguage::Letters(MorseCodeRuleSet::CHARACTER_LIST_TERM);
    const auto& table = MorseCodeSignals::AllPossibleSignals();

    SignalDictionary signals;
    for (const char32_t character : characters) {
        if (!table.contains(character)) {
            throw std::runtime_error(
                fmt::format("Language [{0}]: No morse code signal available for character: \"{1}\" (full list: {2})",
                            language, EncodeUtf8({&character, 1}), EncodeUtf8(characters)));
        }
        if (!signals.emplace(character, MorseCodeSignals::Parse(table.at(character))).second) {
            throw std::runtime_error(fmt::format("Language [{0}]: Character \"{1}\" is listed twice in {2}", language,
                                                 EncodeUtf8({&character, 1}), MorseCodeRuleSet::CHARACTER_LIST_TERM));
        }
    }
    for (const auto& [character, signal] : MorseCodeSignals::OwnSignalsOf(language)) {
        signals[character] = MorseCodeSignals::Parse(signal);
    }
    morseCodeRuleSetLog.Debug("{0} characters added: {1}", signals.size(), EncodeUtf8(characters));
    return signals;
}

}  // namespace

const std::vector<std::string> MorseCodeRuleSet::PossibleTerms =
    NumberedTerms("MorseComponent/rule_Option", std::ssize(POSSIBLE_FREQUENCIES));

std::u32string MorseCodeRuleSet::WordOf(const std::string& term) {
    return RuleLanguage::ToLower(RuleLanguage::Letters(term));
}

std::string MorseCodeRuleSet::ToString() const {
    std::string text = "FrequencyTermMap: \n";
    for (const auto& [frequency, term] : FrequencyTermMap) {
        text += fmt::format("{0} (\"{1}\"): 3.{2} MHz\n", term, EncodeUtf8(RuleLanguage::Letters(term)), frequency);
    }
    return text;
}

MorseCodeRuleSet MorseCodeRuleSetGenerator::CreateRules(bool) {
    static_assert(MorseCodeRuleSet::NUM_FREQUENCIES_USED <= MorseCodeRuleSet::POSSIBLE_FREQUENCIES.size(),
                  "Not enough frequencies or words to satisfy desired rule set size!");
    CheckWordsDiffer();

    MorseCodeRuleSet ruleSet;
    std::vector<int> frequencies(MorseCodeRuleSet::POSSIBLE_FREQUENCIES.begin(),
                                 MorseCodeRuleSet::POSSIBLE_FREQUENCIES.end());
    std::vector<std::string> terms = MorseCodeRuleSet::PossibleTerms;
    for (int i = 0; i < MorseCodeRuleSet::NUM_FREQUENCIES_USED; ++i) {
        const int frequency = TakeRandom(frequencies);
        ruleSet.FrequencyTermMap[frequency] = TakeRandom(terms);
        ruleSet.FrequenciesInDrawOrder.push_back(frequency);
    }
    for (const auto& [frequency, term] : ruleSet.FrequencyTermMap) ruleSet.ValidFrequencies.push_back(frequency);

    ruleSet.SignalDict = CreateSignalDictionary();
    for (const std::string& term : MorseCodeRuleSet::PossibleTerms) CheckWordCanBeSent(term, ruleSet.SignalDict);
    return ruleSet;
}

}  // namespace game
