#pragma once

#include <array>

#include "menus/screens/ButtonScreen.h"

namespace engine {
class Text;
}

namespace game {

class FlashAndFadeVertAlpha;
class VerificationDigitBacking;
class VertexColor;

/// Asks for the code that is printed in the manual, so that bomb and manual are of one edition. No code is ever
/// logged. Its grid has rows of four: 1 2 3 _, 4 5 6 _, 7 8 9 _, _ 0 delete submit, and a row for the other buttons.
class VerificationScreen : public ButtonScreen {
public:
    static constexpr std::array DIGIT_CELLS = {13, 0, 1, 2, 4, 5, 6, 8, 9, 10};  ///< from 0 to 9
    static constexpr int DELETE_CELL = 14, SUBMIT_CELL = 15;

    std::vector<engine::Ptr<engine::Text>> Digits;
    std::vector<engine::Ptr<VerificationDigitBacking>> DigitBackings;
    engine::Ptr<FlashAndFadeVertAlpha> IncorrectBacking;
    engine::Ptr<VertexColor> CorrectBacking;
    float CorrectFadeTime = 0.75f;
    engine::Ptr<Selectable> LearnMoreButton, LanguagesButton, ShareManualButton;
    float ExitDelay = 1;
    /// Without one, the last digit submits the code.
    bool HasSubmitButton = true;

    void AddDigit(int digit);
    void RemoveDigit();
    void CheckCode(const std::string& code);

    void EnterScreenComplete() override { ClearDigits(); }
    void Pause() override;
    void Resume() override;

private:
    void OnCreated() override;
    void OnStep() override;

    void SetupKeypad();
    void SetupOtherButtons();
    void Place(Selectable& button, int cell, bool isOffered, Action action);
    void ReadKeyboard();
    void ClearDigits();
    void Submit();
    void CorrectCode();
    void IncorrectCode(const std::string& code);
    engine::Task Unlock();

    int currentDigit = 0;

    BOOST_DESCRIBE_CLASS(VerificationScreen, (ButtonScreen),
                         (Digits, DigitBackings, IncorrectBacking, CorrectBacking, CorrectFadeTime, LearnMoreButton,
                          LanguagesButton, ShareManualButton, ExitDelay, HasSubmitButton),
                         (), ())
};

/// Tells that the code was that of another language's manual, or of an outdated one.
class IncorrectLanguageCodeScreen : public ButtonScreen {
public:
    engine::Ptr<Selectable> ContinueButton;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(IncorrectLanguageCodeScreen, (ButtonScreen), (ContinueButton), (), ())
};

}  // namespace game
