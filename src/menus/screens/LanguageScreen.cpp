#include "menus/screens/LanguageScreen.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/text/Text.h"
#include "flow/SceneManager.h"
#include "flow/states/UnlockState.h"
#include "input/QvInputManager.h"
#include "menus/animation/MenuAnimation.h"
#include "menus/screens/MenuManager.h"
#include "menus/widgets/RightToLeft.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

constexpr int LANGUAGE_COLUMNS = 2;

/// The buttons come in one after the other.
void SetTurnToEnter(const engine::GameObject& object, int turn) {
    object.NeedComponent<MenuAnimateInBase>().InDelay = 0.03f + 0.05f * static_cast<float>(turn);
}

}  // namespace

ENGINE_REGISTER(LanguageSelectButton);
ENGINE_REGISTER(LanguageScreen);
ENGINE_REGISTER(LanguageConfirmScreen);

void LanguageSelectButton::SetData(const std::string& languageCode, const std::string& displayText, bool isBeta) {
    LangCode = languageCode;
    Label->Language = languageCode;
    Label->Content = displayText;
    BetaTag->SetActive(isBeta);
}

void LanguageScreen::OnCreated() {
    languages = Localization::GetAllLanguageChoices();
    OnPress(*PrevButton, [this] { PrevPage(); });
    OnPress(*NextButton, [this] { NextPage(); });
    OnPress(*CancelButton, [this] { Cancel(); });
    for (int index = 0; index < NUM_ENTRIES_PER_PAGE; ++index) LanguageSelectButtons.push_back(&CreateButton(index));
    MirrorForLanguage(Owner());
    for (Selectable* button : GetComponentsInChildren<Selectable>())
        if (button != &Buttons()) button->Parent = &Buttons();
    OnBack([this] {
        PlayPress(*CancelButton);
        Cancel();
    });
    RefreshLanguageList();
}

LanguageSelectButton& LanguageScreen::CreateButton(int index) {
    LanguageSelectButton& button = engine::Instantiate(*LanguageSelectButtonTemplate, ButtonRoot);
    engine::GameObject& object = button.Owner();
    const int row = index / LANGUAGE_COLUMNS;
    object.Name = fmt::format("entry_{}", index);
    object.SetLocalPosition({index % LANGUAGE_COLUMNS == 0 ? -HorizontalSpacing : HorizontalSpacing,
                             -VerticalSpacing * static_cast<float>(row), 0});
    SetTurnToEnter(object, index);
    OnPress(*button.Selectable, [this, &button] { ChooseLanguage(button.LangCode); });
    return button;
}

void LanguageScreen::RefreshLanguageList() {
    const int shown = std::min<int>(NUM_ENTRIES_PER_PAGE, std::ssize(languages) - startingLanguageIndex);
    for (int i = 0; i < NUM_ENTRIES_PER_PAGE; ++i) {
        LanguageSelectButtons[i]->Owner().SetActive(i < shown);
        if (i >= shown) continue;
        const LanguageChoice& language = languages[startingLanguageIndex + i];
        LanguageSelectButtons[i]->SetData(language.Code, language.DisplayName, language.IsBeta);
    }
    SetTurnToEnter(*CancelButton->Owner().Parent(), shown);
    FillGrid();
}

void LanguageScreen::FillGrid() {
    Selectable& root = Buttons();
    root.ChildRowLength = LANGUAGE_COLUMNS;
    root.UseRowBasedChildSelection = true;
    root.Children.clear();
    for (const auto& button : LanguageSelectButtons)
        if (button->Owner().IsActiveSelf()) root.Children.push_back(button->Selectable);
    if (root.Children.size() % LANGUAGE_COLUMNS != 0) root.Children.emplace_back();

    for (const auto& [button, isShown] : {std::pair(PrevButton, HasPrevPage()), std::pair(NextButton, HasNextPage())}) {
        if (HasPrevPage() || HasNextPage()) root.Children.push_back(isShown ? button : nullptr);
        if (!isShown) button->HandleDeselect(nullptr);
        button->Owner().SetActive(isShown);
    }
    MirrorRowsForLanguage(root);
    root.Children.push_back(CancelButton);
    root.Init();
}

void LanguageScreen::SetupSelection() {
    FillGrid();
    ButtonScreen::SetupSelection();
}

void LanguageScreen::NextPage() {
    if (HasNextPage()) TurnPage(1, *NextButton, *PrevButton);
}

void LanguageScreen::PrevPage() {
    if (HasPrevPage()) TurnPage(-1, *PrevButton, *NextButton);
}

void LanguageScreen::Select(const std::string& languageCode) {
    const int index = std::ranges::find(languages, languageCode, &LanguageChoice::Code) - languages.begin();
    const int place = index % NUM_ENTRIES_PER_PAGE;
    startingLanguageIndex = index - place;
    RefreshLanguageList();
    Buttons().LastSelectedChild = LanguageSelectButtons[place]->Selectable;
}

void LanguageScreen::TurnPage(int pages, Selectable& pressed, Selectable& other) {
    ReleaseSelection();
    startingLanguageIndex += pages * NUM_ENTRIES_PER_PAGE;
    RefreshLanguageList();
    SetupSelection();
    if (!pressed.Owner().IsActiveSelf()) QvInputManager::Instance->Select(&other);
}

void LanguageScreen::ChooseLanguage(const std::string& languageCode) {
    LanguageConfirmScreen::NextLanguageCode = languageCode;
    ParentMenuManager().TransitionToScreen(MenuManager::ScreenType::LanguageConfirmScreen,
                                           MenuManager::TransitionType::Swap);
}

void LanguageScreen::Cancel() {
    if (CurrentState == State::FromSetupRoom) {
        ReleaseSelection();
        SceneManager::Instance->UnlockState->ExitTransition();
    } else {
        ParentMenuManager().PopScreen();
    }
}

void LanguageConfirmScreen::OnCreated() {
    OnPress(*CancelButton, [this] { Cancel(); });
    OnPress(*ContinueButton, [this] { Continue(); });
    OnBack([this] { Cancel(); });
}

void LanguageConfirmScreen::EnterScreen(Action onComplete) {
    SetupText();
    ButtonScreen::EnterScreen(std::move(onComplete));
}

void LanguageConfirmScreen::SetupText() const {
    const std::string& version = RuleManager::Instance().FindEdition(NextLanguageCode)->ManualVersion;
    const std::vector<LanguageChoice> languages = Localization::GetAllLanguageChoices();
    const auto chosen = std::ranges::find(languages, NextLanguageCode, &LanguageChoice::Code);
    for (const auto& text : {TextTitle, TextBody}) {
        Localization::SetParameter("NEW_LANGUAGE", chosen != languages.end() ? chosen->DisplayName : "", text->Owner());
        Localization::SetParameter("NEW_MANUAL_VERSION", version, text->Owner());
    }
}

void LanguageConfirmScreen::Cancel() {
    constexpr auto LIST = MenuManager::ScreenType::LanguageScreen;
    dynamic_cast<LanguageScreen&>(*ParentMenuManager().LoadScreen(LIST)).Select(NextLanguageCode);
    ParentMenuManager().TransitionToScreen(LIST, MenuManager::TransitionType::Swap);
}

void LanguageConfirmScreen::Continue() {
    ReleaseSelection();
    SceneManager::Instance->FadeOutAndReturnToEngagementScreen(
        [] { Localization::ChangeLanguageByLanguageCode(NextLanguageCode, /*savePlayerSettings=*/true); });
}

}  // namespace game
