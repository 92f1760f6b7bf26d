#include "modules/memory/MemoryComponent.h"

#include "engine/Engine.h"
#include "engine/scene/PrototypeCheck.h"
#include "engine/text/Text.h"
#include "modules/parts/KeypadButton.h"
#include "modules/parts/SinkingButtons.h"
#include "modules/parts/StageIndicatorBar.h"
#include "platform/localization/Localization.h"
#include "rules/Lists.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

std::string TermOf(int digit) {
    return MemoryComponent::ConstructTermForDigit(std::to_string(digit));
}

}  // namespace

ENGINE_REGISTER(MemoryComponent);

const bool CHECKS_MEMORY = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    if (const auto* memory = object.GetComponent<MemoryComponent>())
        for (const KeypadButton* button : memory->Buttons)
            engine::RequireReference(!button || button->Text, "KeypadButton", "Text");
});

std::string MemoryComponent::ConstructTermForDigit(const std::string& digitLabel) {
    return "MemoryComponent/label_" + digitLabel;
}

void MemoryComponent::OnCreated() {
    BombComponent::OnCreated();
    SinkingButtons::Adopt(Buttons, *this);
    DisplayText->SetEnabled(false);
}

void MemoryComponent::Activate() {
    BombComponent::Activate();
    DisplayText->SetEnabled(true);
    SetRandomState();
    StartTask(EmergeButtons());
}

bool MemoryComponent::ButtonDown(int index) {
    if (!buttonsEmerged || !IsInputValid || !IsActive || IsLocked()) {
        logger.Debug("Button pressed while input is invalid!");
        return false;
    }
    presses.push_back({index, Buttons.at(index)->GetTerm()});
    logger.Debug("Memory button {0} pushed (label: {1}).", index,
                 Localization::GetLocalizedString(presses.back().LabelTerm));
    RuleManager::Instance().MemoryRuleSet()->ButtonPushed(*this, index);
    return !IsSolved;
}

void MemoryComponent::HandleCorrectEntry() {
    if (IsSolved) return;
    IsInputValid = false;
    if (currentStage < NUM_STAGES - 1) {
        StartTask(GoToNextStage());
        return;
    }
    StageIndicator->SetStage(StageIndicator->NumStages);
    HandlePass();
}

void MemoryComponent::HandleIncorrectEntry() {
    StopAllTasks();
    IsInputValid = false;
    HandleStrike(InteractionTypeEnum::PushButton);
    if (!IsSolved && !IsLocked()) StartTask(IncorrectEntryRoutine());
}

void MemoryComponent::SetRandomState() {
    SetCurrentStage(0);
    presses.clear();
    DisplaySequence.clear();
    for (int stage = 0; stage < NUM_STAGES; ++stage)
        DisplaySequence += std::to_string(engine::Random::Logic().Range(1, MemoryRuleSet::NUM_DIGITS + 1));
    ShuffleButtonLabels();
    ShowDigitAndAwaitInput();
}

void MemoryComponent::ShuffleButtonLabels() {
    std::array<int, MemoryRuleSet::NUM_DIGITS> digits{1, 2, 3, 4};
    Shuffle(digits);
    for (int i = 0; i < std::ssize(Buttons); ++i) Buttons[i]->SetTerm(TermOf(digits.at(i)));
    logger.Debug("Button labels are {0}", fmt::join(digits, ","));
}

void MemoryComponent::SetCurrentStage(int stage) {
    currentStage = stage;
    StageIndicator->SetStage(stage);
}

void MemoryComponent::ShowDigitAndAwaitInput() {
    Localization::SetTerm(ConstructTermForDigit(DisplaySequence.substr(currentStage, 1)), DisplayText->Owner());
    logger.Debug("Display set to {0}", DisplayText->Content);
    IsInputValid = true;
}

engine::Task MemoryComponent::EmergeButtons() {
    buttonsEmerged = true;
    co_await SinkingButtons::Emerge(Buttons);
}

engine::Task MemoryComponent::ClearDisplayAndSinkButtons() {
    Localization::SetTerm("General/EMPTY", DisplayText->Owner());
    co_await engine::Seconds(SinkingButtons::SECONDS_BEFORE_SINKING);
    buttonsEmerged = false;
    co_await SinkingButtons::Sink(Buttons);
}

engine::Task MemoryComponent::GoToNextStage() {
    SetCurrentStage(currentStage + 1);
    co_await ClearDisplayAndSinkButtons();
    ShuffleButtonLabels();
    co_await EmergeButtons();
    ShowDigitAndAwaitInput();
}

engine::Task MemoryComponent::IncorrectEntryRoutine() {
    co_await ClearDisplayAndSinkButtons();
    SetRandomState();
    co_await EmergeButtons();
}

int MemoryComponent::GetDisplayDigit() const {
    const std::optional<std::string> shown = Localization::GetTerm(DisplayText->Owner());
    for (int digit = 1; digit <= MemoryRuleSet::NUM_DIGITS; ++digit)
        if (shown == TermOf(digit)) return digit;
    return 0;
}

int MemoryComponent::FindButton(const std::string& term) const {
    for (int i = 0; i < std::ssize(Buttons); ++i)
        if (Buttons[i]->GetTerm() == term) return i;
    return -1;
}

int MemoryComponent::GetIndexOfButtonLabelled(int digit) const {
    const int index = FindButton(TermOf(digit));
    if (index < 0) logger.Error("Could not find button labelled {0}", digit);
    return index;
}

int MemoryComponent::GetIndexOfButtonPressedInStage(int displayStage) const {
    const int stage = displayStage - 1;
    if (IsStageDone(stage)) return presses.at(stage).Index;
    logger.Error("Asked for button pressed in stage {0}, but current stage is {1}!", stage, currentStage);
    return -1;
}

int MemoryComponent::GetIndexOfButtonWithSameLabelPressedInStage(int displayStage) const {
    const int stage = displayStage - 1;
    if (!IsStageDone(stage)) {
        logger.Error("Asked for label pressed in stage {0}, but current stage is {1}!", stage, currentStage);
        return -1;
    }
    const std::string& term = presses.at(stage).LabelTerm;
    const int index = FindButton(term);
    if (index < 0) logger.Error("Asked for label pressed in stage {0}, no button with label {1} found!", stage, term);
    return index;
}

std::string MemoryComponent::DescribePuzzle() const {
    if (!IsInputValid) return "no stage is open";
    std::vector<std::string> labels;
    for (const auto& button : Buttons) labels.push_back(Localization::GetLocalizedString(button->GetTerm(), false));
    const int answer = RuleManager::Instance().MemoryRuleSet()->GetSolutionIndex(*this);
    return fmt::format("stage {} of {}, displays: {}\nbuttons: {}\npress: position {}, labelled {}", currentStage + 1,
                       NUM_STAGES, fmt::join(DisplaySequence, " "), fmt::join(labels, " "), answer + 1,
                       labels.at(answer));
}

}  // namespace game
