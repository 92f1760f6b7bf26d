#include "modules/vent/NeedyVentComponent.h"

#include "core/needy/NeedyTimer.h"
#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "engine/text/Unicode.h"
#include "modules/parts/KeypadButton.h"
#include "platform/localization/Localization.h"
#include "rules/RuleLanguage.h"

namespace game {
namespace {

constexpr float DETONATE_CHANCE = 0.1f;
constexpr int YES_INDEX = 0;

// All in seconds.
constexpr float WARN_TIME = 3;
constexpr float YES_TYPING_TIME = 1.5f;
constexpr float NO_TYPING_TIME = 1;
constexpr float KEY_SPEED = 0.5f;    ///< the pause after a typed word
constexpr float BLINK_SPEED = 0.4f;  ///< the dark between two showings of the notice
constexpr float NOTICE_TIME = 0.75f;
constexpr float LAST_NOTICE_TIME = 1;

}  // namespace

ENGINE_REGISTER(NeedyVentComponent);

void NeedyVentComponent::OnStarted() {
    NeedyComponent::OnStarted();
    KeypadButton::JoinAll({YesButton, NoButton}, *this);
    timer->WarnTime = WARN_TIME;
    ClearScreen();
}

void NeedyVentComponent::OnDisabled() {
    NeedyComponent::OnDisabled();
    displayChanging = false;
}

void NeedyVentComponent::ResetAndStart() {
    NeedyComponent::ResetAndStart();
    ClearScreen();
    const bool asksToDetonate = engine::Random::Logic().Value() < DETONATE_CHANCE;
    question = asksToDetonate ? QuestionEnum::DETONATE : QuestionEnum::VENT;
    (asksToDetonate ? DetonateText : VentText)->SetActive(true);
}

bool NeedyVentComponent::ButtonDown(int index) {
    if (!displayChanging && State() == NeedyStateEnum::Running)
        answer = StartTask(index == YES_INDEX ? ShowYes() : ShowNo());
    return false;
}

engine::Task NeedyVentComponent::ShowYes() {
    displayChanging = true;
    co_await TypeAnswer("NeedyVentComponent/label_yes", YES_TYPING_TIME);
    displayChanging = false;
    ClearScreen();
    if (question == QuestionEnum::VENT)
        VentingCompleteText->SetActive(true);
    else
        HandleStrike(InteractionTypeEnum::PushButton);
    OnSolved();
}

engine::Task NeedyVentComponent::ShowNo() {
    displayChanging = true;
    co_await TypeAnswer("NeedyVentComponent/label_no", NO_TYPING_TIME);
    ClearScreen();
    if (question == QuestionEnum::DETONATE) {
        OnSolved();
    } else {
        co_await BlinkPreventsText();
        VentText->SetActive(true);
    }
    displayChanging = false;
}

engine::Task NeedyVentComponent::TypeAnswer(std::string term, float seconds) {
    // In reading order: the text turns a right-to-left word round by itself.
    const std::u32string word =
        RuleLanguage::ToUpper(engine::DecodeUtf8(Localization::GetLocalizedString(term, /*fixForRTL=*/false)));
    for (std::size_t typed = 1; typed <= word.size(); ++typed) {
        InputText->Content = engine::EncodeUtf8(word.substr(0, typed));
        co_await engine::Seconds(seconds / word.size());
    }
    co_await engine::Seconds(KEY_SPEED);
}

engine::Task NeedyVentComponent::BlinkPreventsText() {
    for (int blink = 0; blink < 2; ++blink) {
        PreventsText->SetActive(true);
        co_await engine::Seconds(NOTICE_TIME);
        PreventsText->SetActive(false);
        co_await engine::Seconds(BLINK_SPEED);
    }
    PreventsText->SetActive(true);
    co_await engine::Seconds(LAST_NOTICE_TIME);
    PreventsText->SetActive(false);
}

void NeedyVentComponent::OnTimerExpired() {
    NeedyComponent::OnTimerExpired();
    HandleStrike(InteractionTypeEnum::Needy);
    if (question == QuestionEnum::DETONATE) return;  // still there, and a late yes still goes off
    answer.Stop();
    displayChanging = false;
    ClearScreen();
}

void NeedyVentComponent::TurnOff(bool) {
    NeedyComponent::TurnOff(false);
    HideVentingTexts();
    InputText->Content.clear();
}

void NeedyVentComponent::HideVentingTexts() {
    VentText->SetActive(false);
    VentingCompleteText->SetActive(false);
    PreventsText->SetActive(false);
}

void NeedyVentComponent::ClearScreen() {
    HideVentingTexts();
    DetonateText->SetActive(false);
    InputText->Content.clear();
}

std::string NeedyVentComponent::DescribePuzzle() const {
    if (State() != NeedyStateEnum::Running) return NeedyComponent::DescribePuzzle();
    return question == QuestionEnum::VENT ? "asks: vent\npress: yes" : "asks: detonate\npress: no";
}

}  // namespace game
