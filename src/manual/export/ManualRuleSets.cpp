#include "manual/export/ManualRuleSets.h"

#include "engine/data/Enums.h"
#include "platform/localization/Localization.h"
#include "rules/BombRules.h"

namespace game {
namespace {

const std::string& Add(TextsByTerm& texts, const std::string& term, const std::string& text) {
    if (!texts.emplace(term, text).second) throw std::invalid_argument("Two rules have the term \"" + term + "\".");
    return term;
}

ManualMemoryRuleSet::MemoryRule ToMemoryRule(const Rule& rule) {
    ManualMemoryRuleSet::MemoryRule record{rule.Terms.at(0)};
    for (const auto& [name, value] : rule.Queries.at(0).Args) record.Args.push_back(TextOf(value));
    for (const auto& [name, value] : rule.SolutionArgs)
        if (rule.Solution->Text.find("{" + name + "}") != std::string::npos) record.Args.push_back(TextOf(value));
    return record;
}

}  // namespace

ManualWireRuleSet GetManualRuleSet(const WireRuleSet& rules) {
    ManualWireRuleSet record;
    for (const auto& [wireCount, list] : rules.RulesDictionary)
        for (const Rule& rule : list)
            record.RuleTerms[wireCount].push_back(Add(record.EnglishStrings, rule.Terms.at(0), rule.CachedStringValue));
    return record;
}

ManualSimonRuleSet GetManualRuleSet(const SimonRuleSet& rules) {
    ManualSimonRuleSet record;
    for (const auto& [key, maps] : rules.RuleList) {
        for (const SimonRuleSet::ColorMap& map : maps) {
            TermList& terms = record.RuleList[key].emplace_back();
            for (const SimonColor color : map) terms.push_back(SimonRuleSet::GetTermForColor(color));
        }
    }
    using enum SimonColor;
    for (const SimonColor color : {Blue, Green, Red, Yellow})
        Add(record.EnglishStrings, SimonRuleSet::GetTermForColor(color), engine::NameOf(color));
    return record;
}

ManualButtonRuleSet GetManualRuleSet(const ButtonRuleSet& rules) {
    ManualButtonRuleSet record;
    for (const Rule& rule : rules.RuleList)
        record.InitialRuleTerms.push_back(Add(record.EnglishStrings, rule.Terms.at(0), rule.CachedStringValue));
    for (const Rule& rule : rules.HoldRuleList) {
        record.HoldRuleQueryTerms.push_back(Add(record.EnglishStrings, rule.Terms.at(0), rule.GetQueryString()));
        record.HoldRuleSolutionTerms.push_back(Add(record.EnglishStrings, rule.Terms.at(1), rule.GetSolutionString()));
    }
    return record;
}

ManualMemoryRuleSet GetManualRuleSet(const MemoryRuleSet& rules) {
    ManualMemoryRuleSet record;
    for (const auto& [stage, list] : rules.RulesDictionary) {
        for (const Rule& rule : list) {
            record.RulesDictionary[stage].push_back(ToMemoryRule(rule));
            record.EnglishStrings.push_back(rule.GetSentence());
        }
    }
    return record;
}

ManualPasswordRuleSet GetManualRuleSet(const PasswordRuleSet& rules) {
    ManualPasswordRuleSet record{PasswordRuleSet::PossibleTerms};
    for (size_t i = 0; i < record.Terms.size(); ++i)
        Add(record.EnglishStrings, record.Terms[i], rules.PossibleWords.at(i));
    return record;
}

LocalizedWhosOnFirstRuleSet GetLocalizedRuleset(const WhosOnFirstRuleSet& rules) {
    LocalizedWhosOnFirstRuleSet record;
    const auto translate = [&](const std::string& term) {
        return Add(record.EnglishStrings, term, Localization::GetLocalizedString(term));
    };
    for (const std::string& term : WhosOnFirstRuleSet::DisplayTerms)
        record.RuleSet.DisplayTermToButtonIndexMap.emplace(translate(term), rules.DisplayTermToButtonIndexMap.at(term));
    for (const TermList& group : WhosOnFirstRuleSet::KeypadTerms)
        for (const std::string& term : group)
            record.RuleSet.TermsPrecedenceMap.emplace(translate(term), rules.TermsPrecedenceMap.at(term));
    return record;
}

}  // namespace game
