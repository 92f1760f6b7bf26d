#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "rules/logic/Rule.h"

namespace game {

/// Base of the rules of one kind of module. A set is generated once and only read from then on.
class AbstractRuleSet {
public:
    /// How many numbers were drawn to generate it.
    std::int64_t Draws = 0;

    virtual ~AbstractRuleSet() = default;

    /// The whole set, for the log.
    virtual std::string ToString() const = 0;
    /// Builds the texts that play would otherwise have to build.
    virtual void CacheStringValues() {}

    /// The answer of the first rule whose queries all hold; 0 when there is none.
    static int ExecuteRuleList(const IRuleModule& module, const std::vector<Rule>& rules);
};

}  // namespace game
