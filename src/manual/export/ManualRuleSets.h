#pragma once

#include <boost/describe/class.hpp>
#include <map>
#include <string>
#include <vector>

#include "platform/files/SerializableDictionary.h"

// What six rule sets tell a manual about themselves: the terms of their rules in the manual's order, and the English
// sentences behind the terms. The fields are the keys of their JSON form.

namespace game {

class ButtonRuleSet;
class MemoryRuleSet;
class PasswordRuleSet;
class SimonRuleSet;
class WhosOnFirstRuleSet;
class WireRuleSet;

using TermList = std::vector<std::string>;
using TextsByTerm = SerializableDictionary<std::string, std::string>;

struct ManualWireRuleSet {
    std::map<int, TermList> RuleTerms;  ///< by the number of wires
    TextsByTerm EnglishStrings;

    BOOST_DESCRIBE_CLASS(ManualWireRuleSet, (), (RuleTerms, EnglishStrings), (), ())
};

struct ManualSimonRuleSet {
    std::map<std::string, std::vector<TermList>> RuleList;
    TextsByTerm EnglishStrings;

    BOOST_DESCRIBE_CLASS(ManualSimonRuleSet, (), (RuleList, EnglishStrings), (), ())
};

struct ManualButtonRuleSet {
    TermList InitialRuleTerms, HoldRuleQueryTerms, HoldRuleSolutionTerms;
    TextsByTerm EnglishStrings;

    BOOST_DESCRIBE_CLASS(ManualButtonRuleSet, (),
                         (InitialRuleTerms, HoldRuleQueryTerms, HoldRuleSolutionTerms, EnglishStrings), (), ())
};

struct ManualMemoryRuleSet {
    struct MemoryRule {
        std::string Term;               ///< shared by all rules of one kind
        std::vector<std::string> Args;  ///< the display's digit, then what else the sentence names

        BOOST_DESCRIBE_CLASS(MemoryRule, (), (Term, Args), (), ())
    };

    std::map<int, std::vector<MemoryRule>> RulesDictionary;  ///< by stage, from 0
    std::vector<std::string> EnglishStrings;                 ///< stage by stage, rule by rule

    BOOST_DESCRIBE_CLASS(ManualMemoryRuleSet, (), (RulesDictionary, EnglishStrings), (), ())
};

struct ManualPasswordRuleSet {
    TermList Terms;
    TextsByTerm EnglishStrings;  ///< in the current language, whatever the name says

    BOOST_DESCRIBE_CLASS(ManualPasswordRuleSet, (), (Terms, EnglishStrings), (), ())
};

struct LocalizedWhosOnFirstRuleSet {
    struct Tables {
        SerializableDictionary<std::string, int> DisplayTermToButtonIndexMap;
        SerializableDictionary<std::string, TermList> TermsPrecedenceMap;

        BOOST_DESCRIBE_CLASS(Tables, (), (DisplayTermToButtonIndexMap, TermsPrecedenceMap), (), ())
    };

    Tables RuleSet;
    TextsByTerm EnglishStrings;  ///< in the current language, whatever the name says

    BOOST_DESCRIBE_CLASS(LocalizedWhosOnFirstRuleSet, (), (RuleSet, EnglishStrings), (), ())
};

// Each throws when two rules share a term that must be their own.
ManualWireRuleSet GetManualRuleSet(const WireRuleSet& rules);
ManualSimonRuleSet GetManualRuleSet(const SimonRuleSet& rules);
ManualButtonRuleSet GetManualRuleSet(const ButtonRuleSet& rules);
ManualMemoryRuleSet GetManualRuleSet(const MemoryRuleSet& rules);
ManualPasswordRuleSet GetManualRuleSet(const PasswordRuleSet& rules);
LocalizedWhosOnFirstRuleSet GetLocalizedRuleset(const WhosOnFirstRuleSet& rules);

}  // namespace game
