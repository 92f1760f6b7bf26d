#include "modules/password/PasswordComponent.h"

#include "engine/Engine.h"
#include "engine/text/Unicode.h"
#include "modules/parts/KeypadButton.h"
#include "modules/password/CharSpinner.h"
#include "modules/password/PasswordLayout.h"
#include "platform/localization/Localization.h"
#include "rules/RuleManager.h"
#include "rules/sets/PasswordRuleSet.h"

namespace game {

ENGINE_REGISTER(PasswordComponent);

void PasswordComponent::OnCreated() {
    BombComponent::OnCreated();
    CurrentLayout = ModuleLayout::KeepOne(*TouchLayout, *DefaultLayout);
}

void PasswordComponent::OnStarted() {
    BombComponent::OnStarted();
    DisplayGlow->SetActive(false);
}

void PasswordComponent::Activate() {
    BombComponent::Activate();
    CurrentLayout->Activate();
    DisplayGlow->SetActive(true);
    DrawPuzzle();
    KeypadButton::JoinAll({SubmitButton}, *this);
}

void PasswordComponent::DrawPuzzle() {
    const auto ruleSet = RuleManager::Instance().PasswordRuleSet();
    CorrectWord = ruleSet->GetWord();
    const auto columns = ruleSet->GetCharacterValues(CorrectWord, Localization::IsManualRTL());
    for (std::size_t i = 0; i < columns.size(); ++i) Spinners().at(i)->SetOptions(columns[i]);
}

const std::vector<engine::Ptr<CharSpinner>>& PasswordComponent::Spinners() const {
    return CurrentLayout->Spinners;
}

bool PasswordComponent::ButtonDown(int) {
    const std::string word = CurrentLayout->GetCurrentWord();
    if (word == CorrectWord) {
        logger.Debug("Password Pass Input: {0} Real Password: {1}", word, CorrectWord);
        HandlePass();
    } else {
        logger.Debug("Password Strike Input: {0} Real Password: {1}", word, CorrectWord);
        HandleStrike(InteractionTypeEnum::PushButton);
    }
    return false;
}

std::string PasswordComponent::DescribePuzzle() const {
    if (!IsActive) return "the spinners are blank";
    std::vector<std::string> columns;
    for (const auto& spinner : Spinners()) columns.push_back(engine::EncodeUtf8(spinner->Options()));
    return fmt::format("spinners: {}\nsubmit: {}", fmt::join(columns, " "), CorrectWord);
}

}  // namespace game
