#pragma once

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"
#include "rules/Direction.h"

namespace game {

class INeedyKnobModule : public virtual IRuleModule {
public:
    /// The pattern that it shows.
    virtual LEDConfiguration GetLEDConfiguration() const = 0;
};

struct QueryableNeedyKnobProperty {
    static const QueryableProperty MatchesLEDConfig;  ///< takes `NeedyKnobRuleSet::LED_CONFIG_ARG_KEY`
};

/// Each answers with the number of a `Direction`.
struct NeedyKnobSolutions {
    static const Solution UpPosition, DownPosition, LeftPosition, RightPosition;
};

/// Where the knob has to point for each pattern of its lamps.
class NeedyKnobRuleSet : public AbstractRuleSet {
public:
    static constexpr const char* LED_CONFIG_ARG_KEY = "LEDConfig";
    static constexpr int NUM_RULES_PER_SOLUTION = 2;
    static constexpr int LED_ROWS = Positions::KNOB_LEDS.Rows;
    static constexpr int LED_COLS = Positions::KNOB_LEDS.Columns;

    /// Two each for up, down, left and right, in this order.
    std::vector<Rule> Rules;
    /// The pattern of each rule.
    std::vector<LEDConfiguration> LEDConfigurations;

    Direction GetSolution(const INeedyKnobModule& module) const;
    void CacheStringValues() override;
    std::string ToString() const override;
};

class NeedyKnobRuleSetGenerator : public AbstractRuleSetGenerator<NeedyKnobRuleSet> {
    NeedyKnobRuleSet CreateRules(bool useDefault) override;
    std::vector<LEDConfiguration> GeneratePossibilities(int count);
};

}  // namespace game
