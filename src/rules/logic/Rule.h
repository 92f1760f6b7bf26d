#pragma once

#include <string>
#include <vector>

#include "rules/logic/QueryableProperty.h"

namespace game {

/// A condition with its arguments.
struct Query {
    const QueryableProperty* Property = nullptr;
    RuleArgs Args;

    bool Holds(const IRuleModule& module) const { return Property->QueryFunc(module, Args); }
    std::string ToString() const { return SubArgs(Property->Text, Args); }
};

/// One line of the manual: when all of its queries hold, its solution is the answer.
struct Rule {
    std::vector<Query> Queries;
    const game::Solution* Solution = nullptr;
    RuleArgs SolutionArgs;
    /// The localization terms of its sentence in the manual.
    std::vector<std::string> Terms;
    /// Built at generation, so that play builds no text.
    mutable std::string CachedStringValue;

    /// The queries joined by " and ".
    std::string GetQueryString() const;
    std::string GetSolutionString() const;
    /// "If <queries>, <solution>."
    std::string GetSentence() const;
    /// Keeps a text that is already set.
    void CacheStringValue() const;
    const std::string& ToString() const;
};

}  // namespace game
