#pragma once

#include "core/BombComponent.h"
#include "rules/sets/MorseCodeSignals.h"

namespace engine {
class Text;
}

namespace game {

class KeypadButton;
class MorseCodeRuleSet;

/// Blinks a word in Morse code, over and over. The player tunes to the frequency that the manual gives for that word
/// and transmits. Its buttons have no owner: they work from the start, whether it is active, solved or neither.
class MorseCodeComponent : public BombComponent {
public:
    float DotLength = 0.45f;  ///< seconds of one unit
    int LetterSpaceDurationInUnits = 3;
    int WordSpaceDurationInUnits = 7;
    engine::Ptr<engine::GameObject> LEDLit, LEDUnlit;
    engine::Ptr<engine::Text> DisplayText;  ///< its term takes the parameter "FREQ"
    engine::Ptr<KeypadButton> TransmitButton, UpButton, DownButton;

    int ChosenFrequency = 0;        ///< the answer
    int CurrentFrequencyIndex = 0;  ///< a place in `MorseCodeRuleSet::ValidFrequencies`

    int CurrentFrequency() const;

    void Activate() override;
    std::string DescribePuzzle() const override;

private:
    void OnStarted() override;

    void PickRandomWord();
    /// Stops at both ends of the list.
    void Tune(int steps);
    void RefreshDisplay();
    void OnButtonTransmitPushed();

    engine::Task LoopRoutine();
    engine::Task PlayWord();
    engine::Task PlaySequence(std::vector<SignalEnum> signals);
    engine::Task HoldLED(bool lit, int units);
    void SetLED(bool lit);

    std::shared_ptr<const MorseCodeRuleSet> ruleSet;
    std::u32string chosenWord;

    BOOST_DESCRIBE_CLASS(MorseCodeComponent, (BombComponent),
                         (DotLength, LetterSpaceDurationInUnits, WordSpaceDurationInUnits, LEDLit, LEDUnlit,
                          DisplayText, TransmitButton, UpButton, DownButton),
                         (), ())
};

}  // namespace game
