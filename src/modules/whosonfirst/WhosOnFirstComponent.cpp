#include "modules/whosonfirst/WhosOnFirstComponent.h"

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

std::string WordOf(const std::string& term) {
    return Localization::GetLocalizedString(term, /*fixForRTL=*/false);
}

std::string WithWord(const std::string& term) {
    return fmt::format("{0} (\"{1}\")", term, WordOf(term));
}

}  // namespace

ENGINE_REGISTER(WhosOnFirstComponent);

const bool CHECKS_WHOS_ON_FIRST = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    if (const auto* module = object.GetComponent<WhosOnFirstComponent>())
        for (const KeypadButton* button : module->Buttons)
            engine::RequireReference(!button || button->Text, "KeypadButton", "Text");
});

void WhosOnFirstComponent::OnCreated() {
    BombComponent::OnCreated();
    SinkingButtons::Adopt(Buttons, *this);
    Localization::SetTerm("General/EMPTY", DisplayText->Owner());
}

void WhosOnFirstComponent::Activate() {
    BombComponent::Activate();
    if (IsLocked()) return;
    ShuffleButtonLabels();
    SetRandomState();
    StartTask(RefreshWhenUnanswered());
    StartTask(EmergeButtons());
}

bool WhosOnFirstComponent::ButtonDown(int index) {
    if (!IsActive || !ButtonsEmerged) return false;
    StopAllTasks();
    logger.Debug("Button index {0} pressed: {1}", index, WithWord(GetButtonTerm(index)));

    if (RuleManager::Instance().WhosOnFirstRuleSet()->ButtonPushed(*this, index))
        CompleteStage();
    else
        HandleStrike(InteractionTypeEnum::PushButton);

    if (currentStage < NUM_STAGES && !IsLocked()) StartTask(SetNextState());
    return !IsSolved;
}

void WhosOnFirstComponent::CompleteStage() {
    StageIndicator->SetStage(++currentStage);
    if (currentStage < NUM_STAGES) return;
    CurrentDisplayTermIndex = -1;
    HandlePass();
}

void WhosOnFirstComponent::ShuffleButtonLabels() {
    const auto& groups = WhosOnFirstRuleSet::KeypadTerms;
    std::vector<std::string> terms = groups[engine::Random::Logic().Index(groups.size())];
    Shuffle(terms);

    std::vector<std::string> labels;
    for (int i = 0; i < std::ssize(Buttons); ++i) {
        Buttons[i]->SetTerm(terms[i]);
        labels.push_back(WithWord(terms[i]));
    }
    logger.Debug("State randomized: Phase: {0}, Buttons: {1}", currentStage, fmt::join(labels, ","));
}

void WhosOnFirstComponent::SetRandomState() {
    CurrentDisplayTermIndex = engine::Random::Logic().Index(WhosOnFirstRuleSet::DisplayTerms.size());
    const std::string& term = WhosOnFirstRuleSet::DisplayTerms[CurrentDisplayTermIndex];
    Localization::SetTerm(term, DisplayText->Owner());
    logger.Debug("State randomized: Display: {0}, DisplayTermIndex: {1}, Phase: {2}", WithWord(term),
                 CurrentDisplayTermIndex, currentStage);
}

engine::Task WhosOnFirstComponent::EmergeButtons() {
    co_await SinkingButtons::Emerge(Buttons);
    ButtonsEmerged = true;
}

engine::Task WhosOnFirstComponent::SetNextState() {
    CurrentDisplayTermIndex = -1;
    DisplayText->Content.clear();
    // The buttons are still up in this pause, and pressing one strikes.
    co_await engine::Seconds(SinkingButtons::SECONDS_BEFORE_SINKING);
    ButtonsEmerged = false;
    co_await SinkingButtons::Sink(Buttons);
    ShuffleButtonLabels();
    co_await EmergeButtons();
    SetRandomState();
    StartTask(RefreshWhenUnanswered());
}

engine::Task WhosOnFirstComponent::RefreshWhenUnanswered() {
    if (!RefreshAfterTimeout) co_return;
    co_await engine::Seconds(TIMEOUT_IN_SECONDS);
    StartTask(SetNextState());
}

std::string WhosOnFirstComponent::GetButtonTerm(int index) const {
    return Buttons.at(index)->GetTerm();
}

std::string WhosOnFirstComponent::DescribePuzzle() const {
    if (CurrentDisplayTermIndex < 0) return "the display is blank";
    std::vector<std::string> words;
    std::string answer;
    for (int i = 0; i < std::ssize(Buttons); ++i) {
        words.push_back(WordOf(GetButtonTerm(i)));
        if (RuleManager::Instance().WhosOnFirstRuleSet()->ButtonPushed(*this, i)) answer = words.back();
    }
    return fmt::format("stage {} of {}, display: {}\nbuttons: {}\npress: {}", currentStage + 1, NUM_STAGES,
                       WordOf(WhosOnFirstRuleSet::DisplayTerms[CurrentDisplayTermIndex]), fmt::join(words, ", "),
                       answer);
}

}  // namespace game
