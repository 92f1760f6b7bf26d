#pragma once

#include <array>
#include <map>

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"

namespace game {

/// Which colour to press for each colour that flashes, by the serial number and the strikes so far.
class SimonRuleSet : public AbstractRuleSet {
public:
    static constexpr const char* HAS_VOWEL_STRING = "HASVOWEL";
    static constexpr const char* OTHERWISE_STRING = "OTHERWISE";
    /// The most strikes that have a map of their own.
    static constexpr int MAX_STRIKES = 2;

    /// The colour to press, by the number of the colour that flashes. Two flashes may call for the same press.
    using ColorMap = std::array<SimonColor, 4>;

    /// Under each of the two keys, the maps for 0, 1, and 2 or more strikes.
    std::map<std::string, std::vector<ColorMap>> RuleList;

    ColorMap GetSolutionMap(const std::string& serialNumber, int strikeCount) const;
    static std::string GetTermForColor(SimonColor color);
    std::string ToString() const override;
};

class SimonRuleSetGenerator : public AbstractRuleSetGenerator<SimonRuleSet> {
    SimonRuleSet CreateRules(bool useDefault) override;
    std::vector<SimonRuleSet::ColorMap> DrawMaps();
};

}  // namespace game
