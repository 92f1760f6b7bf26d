#pragma once

#include <functional>
#include <string>

#include "rules/IRuleModule.h"
#include "rules/logic/RuleArgs.h"

namespace game {

/// One kind of answer. Each exists once and for good; rules point to it.
struct Solution {
    std::string Name;
    /// English, with placeholders for `SubArgs`.
    std::string Text;
    /// What the number means is up to the rule set: a wire, a button, a direction.
    std::function<int(const IRuleModule&, const RuleArgs&)> SolutionMethod;
    /// Empty unless the manual prints the answer by a term of its own.
    std::string Term;
};

}  // namespace game
