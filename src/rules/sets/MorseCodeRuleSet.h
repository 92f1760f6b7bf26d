#pragma once

#include <array>
#include <map>

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"
#include "rules/sets/MorseCodeSignals.h"

namespace game {

/// The frequency on which to answer each word that the lamp can blink. A frequency of 502 is shown as 3.502 MHz.
class MorseCodeRuleSet : public AbstractRuleSet {
public:
    static constexpr int NUM_FREQUENCIES_USED = 16;
    static constexpr std::array POSSIBLE_FREQUENCIES = {502, 505, 512, 515, 522, 525, 532, 535, 542, 545, 552,
                                                        555, 562, 565, 572, 575, 582, 585, 592, 595, 600};
    static constexpr const char* CHARACTER_LIST_TERM = "MorseComponent/rule_characterList";
    /// The words from which those of an edition are drawn.
    static const std::vector<std::string> PossibleTerms;

    std::map<int, std::string> FrequencyTermMap;
    /// The frequencies in use, ascending.
    std::vector<int> ValidFrequencies;
    std::vector<int> FrequenciesInDrawOrder;
    /// The alphabet of the language, which holds every character of every word.
    std::map<char32_t, std::vector<SignalEnum>> SignalDict;

    /// The characters that are sent for a term: its word in lower case and without blanks.
    static std::u32string WordOf(const std::string& term);
    std::string ToString() const override;
};

/// Throws when the words of the current language repeat or cannot be sent.
class MorseCodeRuleSetGenerator : public AbstractRuleSetGenerator<MorseCodeRuleSet> {
    MorseCodeRuleSet CreateRules(bool useDefault) override;
};

}  // namespace game
