#pragma once

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"

namespace game {

/// What the rules read of the big button at the moment of its release.
class IButtonModule : public virtual IRuleModule {
public:
    virtual ButtonColor GetButtonColor() const = 0;
    virtual ButtonInstruction GetButtonInstruction() const = 0;
    /// The colour of the strip.
    virtual BigButtonLEDColor GetIndicatorColor() const = 0;
    /// The press has lasted long enough to count as a hold.
    virtual bool IsHolding() const = 0;
    /// What the bomb's timer shows now.
    virtual std::string GetTimerText() const = 0;
};

struct QueryableButtonProperty {
    static const QueryableProperty IsButtonColor;        ///< takes "color"
    static const QueryableProperty IsButtonInstruction;  ///< takes "instruction"
    static const QueryableProperty IsIndicatorColor;     ///< takes "color"
    static const QueryableProperty IndicatorOtherwise;
    static const QueryableProperty ButtonOtherwise;
};

/// Each answers 0 when what the player does is right, and 1 when it is wrong.
struct ButtonSolutions {
    static const Solution Press, Hold;
    /// For a digit from 0 to 9.
    static const Solution& ReleaseOnTimerText(int digit);
};

/// Whether the big button is to be tapped or held, and when a held one is to be let go.
class ButtonRuleSet : public AbstractRuleSet {
public:
    /// Tap or hold. The last rule always holds.
    std::vector<Rule> RuleList;
    /// When to let go, by the strip's colour. The last rule always holds. Each has two terms: colour and release.
    std::vector<Rule> HoldRuleList;

    /// Whether letting go now is right.
    bool ButtonReleased(const IButtonModule& module) const;
    std::string ToString() const override;
};

class ButtonRuleSetGenerator : public AbstractRuleSetGenerator<ButtonRuleSet> {
    ButtonRuleSet CreateRules(bool useDefault) override;
    std::vector<Rule> CreateInitialRules();
    std::vector<Rule> CreateHoldRules();
    const Solution* SelectRelease();
};

}  // namespace game
