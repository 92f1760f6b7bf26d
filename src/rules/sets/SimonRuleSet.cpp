/*
 * Looks up the colour to press for each flash and fills the table behind that, either with the
 * fixed default rules or from the seed. `GetSolutionMap` chooses a list by the serial number and a
 * map by the strikes; the map is then indexed with the number of the flashing colour.
 */
#include "rules/sets/SimonRuleSet.h"

#include <fmt/format.h>

#include "engine/data/Enums.h"
#include "rules/logic/WidgetRules.h"

namespace game {

SimonRuleSet::ColorMap SimonRuleSet::GetSolutionMap(const std::string& serialNumber, int strikeCount) const {
    const char* key = ContainsVowel(serialNumber) ? HAS_VOWEL_STRING : OTHERWISE_STRING;
    // Strikes beyond the last map keep using it: 5 strikes read map 2. Before the generator has
    // filled the table, `at` throws.
    return RuleList.at(key).at(std::clamp(strikeCount, 0, MAX_STRIKES));
}

std::string SimonRuleSet::GetTermForColor(SimonColor color) {
    // The order must follow the numbers of `SimonColor`, which serve as the index here.
    constexpr std::array TERMS = {"simon.red", "simon.blue", "simon.green", "simon.yellow"};
    return TERMS.at(static_cast<int>(color));
}

std::string SimonRuleSet::ToString() const {
    std::string text;
    for (const auto& [key, maps] : RuleList) {
        text += key + ":\n";
        for (std::size_t strikes = 0; strikes < maps.size(); ++strikes) {
            text += fmt::format("{0} Strikes: ", strikes);
            for (const SimonColor color : maps[strikes]) text += engine::NameOf(color) + ", ";
            text += '\n';
        }
    }
    return text;
}

SimonRuleSet SimonRuleSetGenerator::CreateRules(bool useDefault) {
    using enum SimonColor;
    SimonRuleSet ruleSet;
    auto& withVowel = ruleSet.RuleList[SimonRuleSet::HAS_VOWEL_STRING];
    auto& otherwise = ruleSet.RuleList[SimonRuleSet::OTHERWISE_STRING];
    if (useDefault) {
        // Each row is a strike count from 0 to 2, each column the number of the flashing colour.
        // With a vowel and no strikes, colour number 0 calls for blue.
        withVowel = {{Blue, Red, Yellow, Green}, {Yellow, Green, Blue, Red}, {Green, Red, Yellow, Blue}};
        otherwise = {{Blue, Yellow, Green, Red}, {Red, Blue, Yellow, Green}, {Yellow, Green, Blue, Red}};
    } else {
        // The vowel maps are drawn first; swapping the two calls would change the rules of a seed.
        withVowel = DrawMaps();
        otherwise = DrawMaps();
    }
    return ruleSet;
}

std::vector<SimonRuleSet::ColorMap> SimonRuleSetGenerator::DrawMaps() {
    std::vector<SimonRuleSet::ColorMap> maps(SimonRuleSet::MAX_STRIKES + 1);
    for (SimonRuleSet::ColorMap& map : maps) {
        for (SimonColor& press : map) press = static_cast<SimonColor>(rand.Next(std::ssize(map)));
    }
    return maps;
}

}  // namespace game
