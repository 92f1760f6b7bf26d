#include "modules/morse/MorseCodeComponent.h"

#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "engine/text/Unicode.h"
#include "modules/parts/KeypadButton.h"
#include "platform/localization/Localization.h"
#include "rules/RuleManager.h"
#include "rules/sets/MorseCodeRuleSet.h"

namespace game {
namespace {

constexpr int DOT_UNITS = 1;
constexpr int DASH_UNITS = 3;
constexpr int SIGNAL_SPACE_UNITS = 1;

}  // namespace

ENGINE_REGISTER(MorseCodeComponent);

void MorseCodeComponent::OnStarted() {
    BombComponent::OnStarted();
    ruleSet = RuleManager::Instance().MorseCodeRuleSet();
    UpButton->OnPush.Add(this, [this] { Tune(+1); });
    DownButton->OnPush.Add(this, [this] { Tune(-1); });
    TransmitButton->OnPush.Add(this, &MorseCodeComponent::OnButtonTransmitPushed);

    DisplayText->SetEnabled(false);
    SetLED(false);
    PickRandomWord();
    RefreshDisplay();
}

void MorseCodeComponent::Activate() {
    BombComponent::Activate();
    DisplayText->SetEnabled(true);
    StartTask(LoopRoutine());
}

void MorseCodeComponent::PickRandomWord() {
    const std::vector<int>& frequencies = ruleSet->ValidFrequencies;
    ChosenFrequency = frequencies[engine::Random::Logic().Index(frequencies.size())];
    const std::string& term = ruleSet->FrequencyTermMap.at(ChosenFrequency);
    chosenWord = MorseCodeRuleSet::WordOf(term);
    logger.Debug("Chosen word is: {0} (\"{1}\") (freq={2}).", term, engine::EncodeUtf8(chosenWord), ChosenFrequency);
}

int MorseCodeComponent::CurrentFrequency() const {
    return ruleSet->ValidFrequencies[CurrentFrequencyIndex];
}

void MorseCodeComponent::Tune(int steps) {
    CurrentFrequencyIndex = std::clamp<int>(CurrentFrequencyIndex + steps, 0, ruleSet->ValidFrequencies.size() - 1);
    RefreshDisplay();
}

void MorseCodeComponent::RefreshDisplay() {
    Localization::SetParameter("FREQ", std::to_string(CurrentFrequency()), DisplayText->Owner());
}

void MorseCodeComponent::OnButtonTransmitPushed() {
    if (CurrentFrequency() != ChosenFrequency) {
        logger.Debug("Transmit button pressed when selected frequency is {0} (Correct freq is {1})", CurrentFrequency(),
                     ChosenFrequency);
        HandleStrike(InteractionTypeEnum::PushButton);
        return;
    }
    if (IsSolved) return;
    logger.Debug("Transmit button pressed when selected frequency is {0}. Correct!", CurrentFrequency());
    HandlePass();
    StopAllTasks();
    SetLED(false);
}

engine::Task MorseCodeComponent::LoopRoutine() {
    while (!IsSolved && !HasBombDetonated()) {
        co_await PlayWord();
    }
}

engine::Task MorseCodeComponent::PlayWord() {
    logger.Debug("PlayWord: {0}", engine::EncodeUtf8(chosenWord));
    for (std::size_t i = 0; i < chosenWord.size(); ++i) {
        if (i > 0) co_await HoldLED(false, LetterSpaceDurationInUnits);
        co_await PlaySequence(ruleSet->SignalDict.at(chosenWord[i]));
    }
    co_await HoldLED(false, WordSpaceDurationInUnits);
}

engine::Task MorseCodeComponent::PlaySequence(std::vector<SignalEnum> signals) {
    for (std::size_t i = 0; i < signals.size(); ++i) {
        if (i > 0) co_await HoldLED(false, SIGNAL_SPACE_UNITS);
        const int units = signals[i] == SignalEnum::Dot ? DOT_UNITS : DASH_UNITS;
        co_await HoldLED(true, units);
    }
}

engine::Task MorseCodeComponent::HoldLED(bool lit, int units) {
    SetLED(lit);
    co_await engine::Seconds(DotLength * units);
}

void MorseCodeComponent::SetLED(bool lit) {
    LEDLit->SetActive(lit);
    LEDUnlit->SetActive(!lit);
}

std::string MorseCodeComponent::DescribePuzzle() const {
    return fmt::format("word: {}\ntransmit on: 3.{} MHz", engine::EncodeUtf8(chosenWord), ChosenFrequency);
}

}  // namespace game
