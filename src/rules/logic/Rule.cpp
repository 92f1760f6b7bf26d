#include "rules/logic/Rule.h"

#include "engine/log/Logger.h"

namespace game {
namespace {

const engine::Logger ruleLog("Rules.Rule");

}  // namespace

std::string Rule::GetQueryString() const {
    std::vector<std::string> texts;
    for (const Query& query : Queries) texts.push_back(query.ToString());
    return fmt::format("{0}", fmt::join(texts, " and "));
}

std::string Rule::GetSolutionString() const {
    return SubArgs(Solution->Text, SolutionArgs);
}

std::string Rule::GetSentence() const {
    return fmt::format("If {0}, {1}.", GetQueryString(), GetSolutionString());
}

void Rule::CacheStringValue() const {
    if (!CachedStringValue.empty()) return;
    CachedStringValue = fmt::format("Query: {0}, Solution: {1}", GetQueryString(), GetSolutionString());
}

const std::string& Rule::ToString() const {
    if (CachedStringValue.empty()) {
        ruleLog.Warn(
            "Called ToString() without having previously cached this Rule's string! "
            "Could cause dropped frames during gameplay!");
        CacheStringValue();
    }
    return CachedStringValue;
}

}  // namespace game
