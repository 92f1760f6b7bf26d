#pragma once

#include <map>

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"

namespace game {

/// Buttons are numbered as in `Positions::MEMORY_BUTTONS`. The questions about buttons count stages from 1, as the
/// manual does, and answer -1 when they cannot tell.
class IMemoryModule : public virtual IRuleModule {
public:
    /// From 0.
    virtual int GetCurrentStage() const = 0;
    /// From 1 to 4; anything else while the display is blank.
    virtual int GetDisplayDigit() const = 0;
    virtual int GetIndexOfButtonLabelled(int digit) const = 0;
    virtual int GetIndexOfButtonPressedInStage(int displayStage) const = 0;
    virtual int GetIndexOfButtonWithSameLabelPressedInStage(int displayStage) const = 0;

    virtual void HandleCorrectEntry() = 0;
    virtual void HandleIncorrectEntry() = 0;
};

struct QueryableMemoryProperty {
    static const QueryableProperty IsDisplayDigit;  ///< takes "displaydigit"
};

/// Each answers with the button to press.
struct MemorySolutions {
    static const Solution ButtonIndex0, ButtonIndex1, ButtonIndex2, ButtonIndex3;
    static const Solution ButtonLabelled;                                                      ///< takes "digit"
    static const Solution ButtonIndexPushedInPreviousStage, ButtonLabelPushedInPreviousStage;  ///< take "stage"
};

/// Which button to press in each stage, by the digit on the display and by what was pressed before.
class MemoryRuleSet : public AbstractRuleSet {
public:
    static constexpr int NUM_STAGES = 5;
    static constexpr int NUM_DIGITS = 4;

    /// For each stage, from 0, the rules for the digits 1 to 4.
    std::map<int, std::vector<Rule>> RulesDictionary;

    /// The button that is right now.
    int GetSolutionIndex(const IMemoryModule& module) const;
    /// Tells the module whether the press was right, through one of its two handlers.
    void ButtonPushed(IMemoryModule& module, int pushed) const;
    void CacheStringValues() override;
    std::string ToString() const override;
};

class MemoryRuleSetGenerator : public AbstractRuleSetGenerator<MemoryRuleSet> {
    MemoryRuleSet CreateRules(bool useDefault) override;
    Rule CreateRule(int stage, int displayDigit);
    std::vector<const Solution*> CreateSolutionsList(int stage);
};

}  // namespace game
