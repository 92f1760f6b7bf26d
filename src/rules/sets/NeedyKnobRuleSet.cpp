#include "rules/sets/NeedyKnobRuleSet.h"

#include <fmt/format.h>

#include <numeric>

namespace game {
namespace {

constexpr int LED_COLS = NeedyKnobRuleSet::LED_COLS;

bool ShowsPattern(const INeedyKnobModule& knob, const RuleArgs& args) {
    return knob.GetLEDConfiguration() == args.Get<LEDConfiguration>(NeedyKnobRuleSet::LED_CONFIG_ARG_KEY);
}

auto Answer(Direction direction) {
    return [direction](auto&, auto&) { return static_cast<int>(direction); };
}

/// Bit 0 of a row is its first lamp.
LEDConfiguration FromRows(int upper, int lower) {
    LEDConfiguration leds{};
    for (int column = 0; column < LED_COLS; ++column) {
        leds[Positions::KNOB_LEDS.IndexAt(0, column)] = (upper >> column) & 1;
        leds[Positions::KNOB_LEDS.IndexAt(1, column)] = (lower >> column) & 1;
    }
    return leds;
}

}  // namespace

const QueryableProperty QueryableNeedyKnobProperty::MatchesLEDConfig{"matchesLEDConfig", "{LEDConfig}",
                                                                     QueryableProperty::About(ShowsPattern)};

const Solution NeedyKnobSolutions::UpPosition{"NeedyUpPosition", "Up Position", Answer(Direction::Up),
                                              "Manual/needyknob.positionup"};
const Solution NeedyKnobSolutions::DownPosition{"NeedyDownPosition", "Down Position", Answer(Direction::Down),
                                                "Manual/needyknob.positiondown"};
const Solution NeedyKnobSolutions::LeftPosition{"NeedyLeftPosition", "Left Position", Answer(Direction::Left),
                                                "Manual/needyknob.positionleft"};
const Solution NeedyKnobSolutions::RightPosition{"NeedyRightPosition", "Right Position", Answer(Direction::Right),
                                                 "Manual/needyknob.positionright"};

Direction NeedyKnobRuleSet::GetSolution(const INeedyKnobModule& module) const {
    return static_cast<Direction>(ExecuteRuleList(module, Rules));
}

void NeedyKnobRuleSet::CacheStringValues() {
    for (const Rule& rule : Rules) rule.CacheStringValue();
}

std::string NeedyKnobRuleSet::ToString() const {
    std::string text;
    for (std::size_t i = 0; i < Rules.size(); ++i) {
        if (i == 0 || Rules[i].Solution != Rules[i - 1].Solution) text += Rules[i].Solution->Text + ":\n";
        const std::string leds = TextOf(LEDConfigurations[i]);
        text += fmt::format("{0}\n{1}\n\n", leds.substr(0, LED_COLS), leds.substr(LED_COLS));
    }
    return text;
}

NeedyKnobRuleSet NeedyKnobRuleSetGenerator::CreateRules(bool) {
    const std::array solutions = {&NeedyKnobSolutions::UpPosition, &NeedyKnobSolutions::DownPosition,
                                  &NeedyKnobSolutions::LeftPosition, &NeedyKnobSolutions::RightPosition};
    auto patterns = GeneratePossibilities(NeedyKnobRuleSet::NUM_RULES_PER_SOLUTION * std::ssize(solutions));

    NeedyKnobRuleSet ruleSet;
    for (const Solution* solution : solutions) {
        for (int i = 0; i < NeedyKnobRuleSet::NUM_RULES_PER_SOLUTION; ++i) {
            const LEDConfiguration leds = TakeRandom(patterns);
            const Query query{&QueryableNeedyKnobProperty::MatchesLEDConfig,
                              {NeedyKnobRuleSet::LED_CONFIG_ARG_KEY, leds}};
            ruleSet.Rules.push_back({.Queries = {query}, .Solution = solution, .Terms = {solution->Term}});
            ruleSet.LEDConfigurations.push_back(leds);
        }
    }
    return ruleSet;
}

std::vector<LEDConfiguration> NeedyKnobRuleSetGenerator::GeneratePossibilities(int count) {
    std::vector<int> pool(1 << LED_COLS);
    std::iota(pool.begin(), pool.end(), 0);

    // Patterns come in pairs that share a row, so that reading out one row is not always enough.
    std::vector<LEDConfiguration> patterns;
    while (std::ssize(patterns) < count) {
        std::array<int, 6> rows{};
        for (int& row : rows) row = TakeRandom(pool);
        patterns.push_back(FromRows(rows[1], rows[0]));
        patterns.push_back(FromRows(rows[2], rows[0]));
        patterns.push_back(FromRows(rows[3], rows[4]));
        patterns.push_back(FromRows(rows[3], rows[5]));
    }
    return patterns;
}

}  // namespace game
