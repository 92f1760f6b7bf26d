#pragma once

#include <array>
#include <map>

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"

namespace game {

class IWhosOnFirstModule : public virtual IRuleModule {
public:
    /// A place in `WhosOnFirstRuleSet::DisplayTerms`; negative between stages and once solved.
    virtual int GetCurrentDisplayTermIndex() const = 0;
    /// The bomb has activated the module.
    virtual bool IsModuleActive() const = 0;
    /// Buttons are numbered as in `Positions::WHOS_ON_FIRST_BUTTONS`.
    virtual std::string GetButtonTerm(int index) const = 0;
};

/// The word on the display names the button to read. That button's word names a list, and the first word of the list
/// that is on any button is the one to press.
class WhosOnFirstRuleSet : public AbstractRuleSet {
public:
    static constexpr int NUM_BUTTONS = Positions::WHOS_ON_FIRST_BUTTONS.Count();

    /// The 28 words of the display.
    static const std::vector<std::string> DisplayTerms;
    /// Two groups of 14 words. All buttons of a stage carry words of one group.
    static const std::array<std::vector<std::string>, 2> KeypadTerms;

    std::map<std::string, int> DisplayTermToButtonIndexMap;
    /// For each word of the buttons, its whole group in the order of precedence.
    std::map<std::string, std::vector<std::string>> TermsPrecedenceMap;

    /// Whether the press is right. Between stages and before activation none is.
    bool ButtonPushed(const IWhosOnFirstModule& module, int pushed) const;
    void CacheStringValues() override;
    std::string ToString() const override;

private:
    std::string PrecedenceText(const std::string& term) const;

    std::map<std::string, std::string> precedenceMapStrings;
};

class WhosOnFirstRuleSetGenerator : public AbstractRuleSetGenerator<WhosOnFirstRuleSet> {
    WhosOnFirstRuleSet CreateRules(bool useDefault) override;
};

}  // namespace game
