#pragma once

#include "menus/screens/ButtonScreen.h"
#include "platform/localization/Localization.h"

namespace engine {
class Text;
}

namespace game {

/// One language on the `LanguageScreen`.
class LanguageSelectButton : public engine::Component {
public:
    engine::Ptr<engine::Text> Label;
    engine::Ptr<engine::GameObject> BetaTag;

    engine::Ptr<game::Selectable> Selectable;
    std::string LangCode;

    void SetData(const std::string& languageCode, const std::string& displayText, bool isBeta);

private:
    BOOST_DESCRIBE_CLASS(LanguageSelectButton, (engine::Component), (Label, BetaTag, Selectable), (), ())
};

/// Lists the languages in two columns, a page at a time.
class LanguageScreen : public ButtonScreen {
public:
    enum class State { FromTitleMenu, FromSetupRoom };

    static constexpr int NUM_ENTRIES_PER_PAGE = 12;
    /// Where cancelling leads. Whoever shows the screen sets it.
    static inline State CurrentState = State::FromTitleMenu;

    engine::Ptr<Selectable> NextButton, PrevButton, CancelButton;
    engine::Ptr<LanguageSelectButton> LanguageSelectButtonTemplate;
    engine::Ptr<engine::GameObject> ButtonRoot;
    float VerticalSpacing = 0;    ///< from row to row
    float HorizontalSpacing = 0;  ///< from the middle to a column

    std::vector<engine::Ptr<LanguageSelectButton>> LanguageSelectButtons;

    bool HasNextPage() const { return startingLanguageIndex + NUM_ENTRIES_PER_PAGE < std::ssize(languages); }
    bool HasPrevPage() const { return startingLanguageIndex > 0; }
    void NextPage();
    void PrevPage();
    /// Turns to the language's page, and selects it there.
    void Select(const std::string& languageCode);
    void ChooseLanguage(const std::string& languageCode);
    void Cancel();

    void SetupSelection() override;

private:
    void OnCreated() override;

    LanguageSelectButton& CreateButton(int index);
    void RefreshLanguageList();
    void FillGrid();
    void TurnPage(int pages, Selectable& pressed, Selectable& other);

    std::vector<LanguageChoice> languages;
    int startingLanguageIndex = 0;

    BOOST_DESCRIBE_CLASS(LanguageScreen, (ButtonScreen),
                         (NextButton, PrevButton, CancelButton, LanguageSelectButtonTemplate, ButtonRoot,
                          VerticalSpacing, HorizontalSpacing),
                         (), ())
};

/// Names the chosen language and the manual that goes with it. Continuing leads back through the title.
class LanguageConfirmScreen : public ButtonScreen {
public:
    static inline std::string NextLanguageCode;

    engine::Ptr<Selectable> CancelButton, ContinueButton;
    engine::Ptr<engine::Text> TextTitle, TextBody;

    void EnterScreen(Action onComplete) override;
    void Cancel();
    void Continue();

private:
    void OnCreated() override;

    void SetupText() const;

    BOOST_DESCRIBE_CLASS(LanguageConfirmScreen, (ButtonScreen), (CancelButton, ContinueButton, TextTitle, TextBody), (),
                         ())
};

}  // namespace game
