#pragma once

#include "rules/Lists.h"
#include "rules/logic/QueryableProperty.h"
#include "rules/logic/WeightedPicker.h"

namespace game {

/// The seed for which some rule sets have a fixed table.
inline constexpr int DEFAULT_SEED = 1;

/// Base of what makes a rule set from a seed. Every run begins with a fresh stream and fresh weights, so no set
/// depends on another. Each draw and its place in the order is fixed by the manuals that are in print.
template <class RuleSet>
class AbstractRuleSetGenerator {
public:
    virtual ~AbstractRuleSetGenerator() = default;

    RuleSet GenerateRuleSet(int seed) {
        solutionWeights.Clear();
        queryPropertyWeights.Clear();
        rand = SeededRandom(seed);
        RuleSet ruleSet = CreateRules(seed == DEFAULT_SEED);
        ruleSet.Draws = rand.Draws();
        return ruleSet;
    }

protected:
    virtual RuleSet CreateRules(bool useDefault) = 0;

    const QueryableProperty* SelectQueryableProperty(const std::vector<const QueryableProperty*>& possible) {
        return queryPropertyWeights.Pick(possible, rand);
    }
    const Solution* SelectSolution(const std::vector<const Solution*>& possible) {
        return solutionWeights.Pick(possible, rand);
    }
    int GetNumRules() { return rand.NextDouble() < 0.6 ? 3 : 4; }
    int GetNumQueriesForRule() { return rand.NextDouble() < 0.6 ? 1 : 2; }

    /// Takes an element out of the list. One draw, also for the last element.
    template <class T>
    T TakeRandom(std::vector<T>& list) {
        return TakeAt(list, rand.Next(static_cast<int>(list.size())));
    }

    SeededRandom rand{DEFAULT_SEED};
    WeightedPicker<const Solution*> solutionWeights{0.05f};
    WeightedPicker<const QueryableProperty*> queryPropertyWeights{0.1f};
};

}  // namespace game
