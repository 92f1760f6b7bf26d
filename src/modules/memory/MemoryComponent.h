#pragma once

#include "core/BombComponent.h"
#include "modules/parts/IButtonParent.h"
#include "rules/sets/MemoryRuleSet.h"

namespace engine {
class Text;
}

namespace game {

class KeypadButton;
class StageIndicatorBar;

/// A digit on a display and four numbered buttons, through five stages whose answers look back at earlier ones. The
/// module keeps that history; the rule set judges a press by it and calls one of the two entry handlers. A wrong press
/// begins everything anew.
class MemoryComponent : public BombComponent, public IButtonParent, public IMemoryModule {
public:
    static constexpr int NUM_STAGES = MemoryRuleSet::NUM_STAGES;

    std::vector<engine::Ptr<KeypadButton>> Buttons;  ///< as in `Positions::MEMORY_BUTTONS`
    engine::Ptr<engine::Text> DisplayText;
    engine::Ptr<StageIndicatorBar> StageIndicator;

    std::string DisplaySequence;  ///< this attempt's digit for each stage
    bool IsInputValid = false;    ///< a press would be judged

    static std::string ConstructTermForDigit(const std::string& digitLabel);
    /// From 0.
    int CurrentStage() const { return currentStage; }

    void Activate() override;
    bool ButtonDown(int index) override;
    bool IsLocked() const override { return HasBombDetonated(); }
    void HandleCorrectEntry() override;
    void HandleIncorrectEntry() override;

    int GetCurrentStage() const override { return currentStage; }
    int GetDisplayDigit() const override;
    int GetIndexOfButtonLabelled(int digit) const override;
    int GetIndexOfButtonPressedInStage(int displayStage) const override;
    int GetIndexOfButtonWithSameLabelPressedInStage(int displayStage) const override;
    std::string DescribePuzzle() const override;

private:
    struct Press {
        int Index;
        std::string LabelTerm;
    };

    void OnCreated() override;

    /// Begins an attempt.
    void SetRandomState();
    void ShuffleButtonLabels();
    void SetCurrentStage(int stage);
    void ShowDigitAndAwaitInput();
    engine::Task EmergeButtons();
    engine::Task ClearDisplayAndSinkButtons();
    engine::Task GoToNextStage();
    engine::Task IncorrectEntryRoutine();
    bool IsStageDone(int stage) const { return stage >= 0 && stage < currentStage; }
    /// -1 when no button carries the term.
    int FindButton(const std::string& term) const;

    int currentStage = 0;
    bool buttonsEmerged = false;  ///< from the start of a rise to the start of the next sink
    std::vector<Press> presses;   ///< of this attempt, by stage

    BOOST_DESCRIBE_CLASS(MemoryComponent, (BombComponent), (Buttons, DisplayText, StageIndicator), (), ())
};

}  // namespace game
