#pragma once

#include <functional>
#include <string>
#include <vector>

#include "rules/logic/Solution.h"

namespace game {

/// One kind of condition. Each exists once and for good; queries point to it.
struct QueryableProperty {
    using Predicate = std::function<bool(const IRuleModule&, const RuleArgs&)>;

    std::string Name;
    /// English, with placeholders for `SubArgs`.
    std::string Text;
    Predicate QueryFunc;
    /// Never the first query of a rule.
    bool CompoundQueryOnly = false;
    /// Answers that become possible in a rule with this condition.
    std::vector<const Solution*> AdditionalSolutions;

    static const QueryableProperty IsSerialNumberOdd;
    static const QueryableProperty DoesSerialNumberStartWithLetter;
    static const QueryableProperty Otherwise;
    static const QueryableProperty MoreThanXBatteries;  ///< takes "batteryCount"
    static const QueryableProperty IndicatorXLit;       ///< takes "label"

    static bool Always(const IRuleModule&, const RuleArgs&) { return true; }

    /// A condition about one kind of module, which is false of every other.
    template <class Module>
    static Predicate About(bool (*holds)(const Module&, const RuleArgs&)) {
        return [holds](const IRuleModule& module, const RuleArgs& args) {
            const auto* own = dynamic_cast<const Module*>(&module);
            return own && holds(*own, args);
        };
    }
};

}  // namespace game
