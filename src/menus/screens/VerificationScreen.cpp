#include "menus/screens/VerificationScreen.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/text/Text.h"
#include "flow/SceneManager.h"
#include "flow/states/UnlockState.h"
#include "flow/visuals/FlashAndFadeVertAlpha.h"
#include "flow/visuals/VertexColor.h"
#include "manual/web/ManualSharingUtil.h"
#include "menus/screens/LanguageScreen.h"
#include "menus/screens/MenuManager.h"
#include "menus/screens/VerificationDigitBacking.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/ProgressionManager.h"
#include "rules/BombRules.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

using Pulse = VerificationDigitBacking::AnimationState;

const engine::Logger verificationScreenLog("MenuScreen");

constexpr int LEARN_MORE_CELL = 17, MIDDLE_CELL = 18, LAST_CELL = 19;

void Rest(VerificationDigitBacking& backing, float opacity) {
    backing.SetAnimation(Pulse::Idle);
    backing.SetOpacity(opacity);
}

void PushOver(const MenuScreen& screen, MenuManager::ScreenType type) {
    screen.ParentMenuManager().TransitionToScreen(type, MenuManager::TransitionType::PushToDepth);
}

}  // namespace

ENGINE_REGISTER(VerificationScreen);
ENGINE_REGISTER(IncorrectLanguageCodeScreen);

void VerificationScreen::OnCreated() {
    SetupKeypad();
    SetupOtherButtons();
    Buttons().Init();
    for (const auto& backing : DigitBackings) Rest(*backing, backing->MinOpacity);
    CorrectBacking->Owner().SetActive(false);
}

void VerificationScreen::SetupKeypad() {
    const auto wire = [this](int cell, Action action) {
        Selectable& key = *Buttons().Children.at(cell);
        key.Owner().Name = "Key";  // the input logs the name of what is pressed
        key.OnInteract.Add(this, [action] {
            action();
            return false;
        });
    };
    for (int digit = 0; digit < std::ssize(DIGIT_CELLS); ++digit)
        wire(DIGIT_CELLS[digit], [this, digit] { AddDigit(digit); });
    wire(DELETE_CELL, [this] { RemoveDigit(); });
    if (HasSubmitButton) wire(SUBMIT_CELL, [this] { Submit(); });
}

void VerificationScreen::SetupOtherButtons() {
    const bool canShare = ManualSharingUtil::IsOffered();
    const bool hasChoice = Localization::GetAllLanguageCodes().size() >= 2;
    Place(*LearnMoreButton, LEARN_MORE_CELL, true,
          [this] { PushOver(*this, MenuManager::ScreenType::LearnMoreScreen); });
    Place(*LanguagesButton, canShare ? MIDDLE_CELL : LAST_CELL, hasChoice, [this] {
        LanguageScreen::CurrentState = LanguageScreen::State::FromTitleMenu;
        PushOver(*this, MenuManager::ScreenType::LanguageScreen);
    });
    Place(*ShareManualButton, LAST_CELL, canShare, &ManualSharingUtil::CallNativeShareForManualPDF);
}

void VerificationScreen::Place(Selectable& button, int cell, bool isOffered, Action action) {
    button.Owner().SetActive(isOffered);
    if (!isOffered) return;
    button.Parent = &Buttons();
    Buttons().Children.at(cell) = &button;
    OnPress(button, std::move(action));
}

void VerificationScreen::OnStep() {
    ButtonScreen::OnStep();
    if (!AbstractPlatformUtil::Instance().IsVRMode()) ReadKeyboard();
}

void VerificationScreen::ReadKeyboard() {
    using engine::Key;
    // Any key may end the screen's turn.
    const auto isTyped = [this](Key key) { return selectionActive && engine::Input::WentDown(key); };
    for (const Key zero : {Key::Digit0, Key::Keypad0})
        for (int digit = 0; digit <= 9; ++digit)
            if (isTyped(zero + digit)) AddDigit(digit);
    if (isTyped(Key::Return) || isTyped(Key::KeypadEnter)) Submit();
    if (isTyped(Key::Backspace)) RemoveDigit();
}

void VerificationScreen::ClearDigits() {
    currentDigit = 0;
    for (const auto& digit : Digits) digit->Content.clear();
    for (const auto& backing : DigitBackings) Rest(*backing, backing->MinOpacity);
    DigitBackings.front()->SetAnimation(Pulse::FadeIn);
}

void VerificationScreen::AddDigit(int digit) {
    PlayPress(*this);
    if (currentDigit < std::ssize(Digits)) {
        Digits[currentDigit]->Content = std::to_string(digit);
        Rest(*DigitBackings[currentDigit], DigitBackings[currentDigit]->MaxOpacity);
        ++currentDigit;
    }
    if (currentDigit < std::ssize(Digits))
        DigitBackings[currentDigit]->SetAnimation(Pulse::FadeIn);
    else if (!HasSubmitButton)
        Submit();
}

void VerificationScreen::RemoveDigit() {
    PlayPress(*this);
    if (currentDigit == 0) return;
    if (currentDigit < std::ssize(Digits)) Rest(*DigitBackings[currentDigit], DigitBackings[currentDigit]->MinOpacity);
    --currentDigit;
    DigitBackings[currentDigit]->SetAnimation(Pulse::FadeOut);
    Digits[currentDigit]->Content.clear();
}

void VerificationScreen::Submit() {
    std::string code;
    for (const auto& digit : Digits) code += digit->Content;
    verificationScreenLog.Info("Verification code submitted for manual version {0}.",
                               RuleManager::Instance().GetManualVersion());
    CheckCode(code);
}

void VerificationScreen::CheckCode(const std::string& code) {
    const bool isCorrect = code == RuleManager::Instance().CurrentRules->ManualMetaData.LockCode;
    verificationScreenLog.Info("The submitted code was {0}.", isCorrect ? "correct" : "incorrect");
    if (isCorrect)
        CorrectCode();
    else
        IncorrectCode(code);
}

void VerificationScreen::CorrectCode() {
    engine::Audio::Play("CorrectDigitalChime");
    ReleaseSelection();
    IncorrectBacking->Cancel();
    const auto show = [this](float alpha) { CorrectBacking->VertColor = {1, 1, 1, alpha}; };
    show(0);
    CorrectBacking->Owner().SetActive(true);
    engine::Tween::Value(*this, 0, 1, CorrectFadeTime, show).Then([this] { StartTask(Unlock()); });
}

engine::Task VerificationScreen::Unlock() {
    ProgressionManager::Instance().RecordUnlockedBombClass(RuleManager::Instance().GetManualVersion());
    co_await engine::Seconds(ExitDelay);
    SceneManager::Instance->UnlockState->ShowTutorialOrExit();
}

void VerificationScreen::IncorrectCode(const std::string& code) {
    engine::Audio::Play("strike");
    ClearDigits();
    IncorrectBacking->Flash();
    if (RuleManager::Instance().IsLockCodeValidInSomeLanguage(code))
        PushOver(*this, MenuManager::ScreenType::IncorrectLanguageCodeScreen);
    else if (RuleManager::Instance().IsLockCodeOutdated(code))
        PushOver(*this, MenuManager::ScreenType::OldLanguageCodeScreen);
}

void VerificationScreen::Pause() {
    ButtonScreen::Pause();
    for (const auto& backing : DigitBackings) backing->Pause();
    IncorrectBacking->Pause();
}

void VerificationScreen::Resume() {
    ButtonScreen::Resume();
    for (const auto& backing : DigitBackings) backing->Resume();
    IncorrectBacking->Resume();
}

void IncorrectLanguageCodeScreen::OnCreated() {
    OnPress(*ContinueButton, [this] { ParentMenuManager().PopScreen(); });
    OnBack([this] { ParentMenuManager().PopScreen(); });
}

}  // namespace game
