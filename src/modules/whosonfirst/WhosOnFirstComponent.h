#pragma once

#include "core/BombComponent.h"
#include "modules/parts/IButtonParent.h"
#include "rules/sets/WhosOnFirstRuleSet.h"

namespace engine {
class Text;
}

namespace game {

class KeypadButton;
class StageIndicatorBar;

/// One word on a display and six on buttons, all made to be misheard. The rule set judges each press; after it, right
/// or wrong, the buttons sink and come back with new words, until three presses were right.
class WhosOnFirstComponent : public BombComponent, public IButtonParent, public IWhosOnFirstModule {
public:
    static constexpr int NUM_STAGES = 3;
    static constexpr float TIMEOUT_IN_SECONDS = 45;

    /// An unanswered stage is drawn anew after the timeout, without a strike.
    bool RefreshAfterTimeout = false;
    std::vector<engine::Ptr<KeypadButton>> Buttons;  ///< as in `Positions::WHOS_ON_FIRST_BUTTONS`
    engine::Ptr<engine::Text> DisplayText;
    engine::Ptr<StageIndicatorBar> StageIndicator;

    bool ButtonsEmerged = false;  ///< presses count
    /// A place in `WhosOnFirstRuleSet::DisplayTerms`; -1 between stages and once solved.
    int CurrentDisplayTermIndex = -1;

    /// How many stages are done.
    int CurrentStage() const { return currentStage; }

    void Activate() override;
    bool ButtonDown(int index) override;
    bool IsLocked() const override { return HasBombDetonated(); }

    int GetCurrentDisplayTermIndex() const override { return CurrentDisplayTermIndex; }
    bool IsModuleActive() const override { return IsActive; }
    std::string GetButtonTerm(int index) const override;
    std::string DescribePuzzle() const override;

private:
    void OnCreated() override;

    void CompleteStage();
    void ShuffleButtonLabels();
    /// Draws the word on the display.
    void SetRandomState();
    engine::Task EmergeButtons();
    engine::Task SetNextState();
    engine::Task RefreshWhenUnanswered();

    int currentStage = 0;

    BOOST_DESCRIBE_CLASS(WhosOnFirstComponent, (BombComponent),
                         (RefreshAfterTimeout, Buttons, DisplayText, StageIndicator), (), ())
};

}  // namespace game
