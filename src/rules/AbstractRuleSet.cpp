/*
 * Finds a module's answer by trying rules in order and running the solution of the first that
 * fires. The steps go into a trace that the destructor writes, so it reaches the log on each way
 * out of the evaluation.
 */
#include "rules/AbstractRuleSet.h"

#include "engine/log/Logger.h"

namespace game {
namespace {

const engine::Logger ruleSetLog("Rules");

/// The steps of one evaluation, logged as one entry at its end, and only put together when somebody reads the log.
class Trace {
public:
    ~Trace() {
        if (IsOn) ruleSetLog.Write(engine::LogLevel::Debug, text);
    }

    // Arguments are evaluated even when the trace is off, so callers test IsOn themselves before
    // building a costly one.
    template <class... Args>
    void Line(fmt::format_string<Args...> format, Args&&... args) {
        if (IsOn) text += fmt::format(format, std::forward<Args>(args)...) + '\n';
    }

    const bool IsOn = ruleSetLog.IsEnabled(engine::LogLevel::Debug);

private:
    std::string text;
};

bool Fires(const Rule& rule, const IRuleModule& module, Trace& trace) {
    for (const Query& query : rule.Queries) {
        if (!query.Holds(module)) {
            trace.Line("Result: false. Rule failed.");
            return false;
        }
        trace.Line("Result: true.");
    }
    // A rule without queries gets through the loop untested, but it does not fire.
    return !rule.Queries.empty();
}

}  // namespace

int AbstractRuleSet::ExecuteRuleList(const IRuleModule& module, const std::vector<Rule>& rules) {
    Trace trace;
    if (trace.IsOn) trace.Line("Getting solution index for component {0}", module.ModuleName());
    for (std::size_t i = 0; i < rules.size(); ++i) {
        const Rule& rule = rules[i];
        if (trace.IsOn) trace.Line("Running rule {0}: \"{1}\"", i, rule.ToString());
        if (!Fires(rule, module, trace)) continue;

        trace.Line("All queries passed. Solution method: {0}", rule.Solution->Text);
        const int answer = rule.Solution->SolutionMethod(module, rule.SolutionArgs);
        trace.Line("Solution index is {0}", answer);
        return answer;
    }
    return 0;
}

}  // namespace game
