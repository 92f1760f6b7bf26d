#include "menus/screens/LearnMoreScreen.h"

#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/text/Text.h"
#include "flow/SceneManager.h"
#include "flow/states/UnlockState.h"
#include "input/QvInputManager.h"
#include "input/pointer/DoubleClick.h"
#include "manual/web/ManualSharingUtil.h"
#include "menus/screens/MenuManager.h"
#include "menus/widgets/AnimatedPanel.h"
#include "menus/widgets/FadeOnOff.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"
#include "progress/DemoManager.h"
#include "progress/ProgressionManager.h"
#include "progress/missions/MissionManager.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

const engine::Logger learnMoreScreenLog("MenuScreen");

constexpr const char* NEXT_TERM = "General/menu_next";
constexpr const char* FINISH_TERM = "General/menu_finish";

float WheelDirection() {
    return Localization::IsCurrentLanguageRTL() ? -1 : 1;
}

}  // namespace

ENGINE_REGISTER(LearnMoreScreenNonVR);
ENGINE_REGISTER(LearnMoreScreenVR);

void LearnMoreScreen::OnCreated() {
    SetupButtons();
    OnBack([this] {
        if (currentState != State::FirstShowing) Finish();
    });
}

void LearnMoreScreen::SetCurrentState(State state) {
    currentState = state;
    ConfigureButtons();
}

void LearnMoreScreen::Finish() {
    if (std::exchange(hasFinished, true)) return;
    ReleaseSelection();
    ProgressionManager::Instance().RecordHasWatchedGameOverview();
    ProgressionManager::Instance().RecordBeatMission(MissionManager::GAME_OVERVIEW_MISSION_ID);
    if (currentState == State::FirstShowing)
        ContinueFirstRun();
    else if (currentState == State::VerificationScreenLearnMore)
        ParentMenuManager().PopScreen();
    else
        SceneManager::Instance->UnlockState->ExitTransition();
}

void LearnMoreScreen::ContinueFirstRun() {
    ProgressionManager& progression = ProgressionManager::Instance();
    if (const DemoSettings& demo = DemoManager::Instance().Settings; demo.SkipVerificationFlow) {
        learnMoreScreenLog.Info(
            "DemoMode: {0}. Skipping verification flow by unlocking the current bomb classification.",
            engine::NameOf(demo.Mode));
        progression.RecordUnlockedBombClass(RuleManager::Instance().GetManualVersion());
    }
    if (UnlockState::IsVerificationDue())
        ParentMenuManager().TransitionToScreen(MenuManager::ScreenType::VerificationScreen,
                                               MenuManager::TransitionType::Swap);
    else
        SceneManager::Instance->UnlockState->ShowTutorialOrExit();
}

void LearnMoreScreenNonVR::OnCreated() {
    PreviousButton->Owner().SetActive(false);
    PanelRotateBase->SetLocalEulerAngles({PanelRotateBase->LocalEulerAngles().x,
                                          -PanelRotateStepSize * WheelDirection(),
                                          engine::EulerAngles(PanelRotateBase->Rotation()).z});
    if (!ManualSharingUtil::IsOffered()) Localization::SetTerm("Overview/experts_TextVR", ExpertsText->Owner());
    LearnMoreScreen::OnCreated();
}

const LearnMoreScreenNonVR::Panels& LearnMoreScreenNonVR::PlatformPanels() const {
    return AbstractPlatformUtil::Instance().ShowLearnMoreIsolatedDefuser() ? PanelsCleverHiding : PanelsTablet;
}

Selectable& LearnMoreScreenNonVR::Previous() const {
    return PreviousButton->NeedComponent<Selectable>();
}

void LearnMoreScreenNonVR::SetupButtons() {
    Buttons().DefaultSelectableIndex = 1;
    OnPress(Previous(), [this] { Turn(-1); });
    OnPress(*NextButton, [this] {
        if (!PreviousButton->Owner().IsActiveSelf()) {
            PreviousButton->Owner().SetActive(true);
            PreviousButton->UpdateImmediate();
        }
        Turn(1);
        if (currentPanel == std::ssize(PlatformPanels())) Finish();
    });
}

void LearnMoreScreenNonVR::EnterScreen(Action onComplete) {
    LearnMoreScreen::EnterScreen(std::move(onComplete));
    Turn(0);
}

void LearnMoreScreenNonVR::Turn(int panels) {
    currentPanel += panels;
    DoubleClick::Ignore();
    UpdatePanelVisuals();
    ConfigureButtons();
}

void LearnMoreScreenNonVR::UpdatePanelVisuals() const {
    int behind = currentPanel;
    for (const auto& panel : PlatformPanels()) {
        const float angle = std::clamp(PanelRotateStepSize * static_cast<float>(behind + 1), -359.0f, 359.0f);
        panel->MoveToPosition(angle * WheelDirection(), behind == 0 ? 1 : behind == 1 ? PreviousPanelOpacity : 0);
        --behind;
    }
}

void LearnMoreScreenNonVR::ConfigureButtons() {
    Selectable& root = Buttons();
    const bool canGoBack = currentPanel > 0;
    if (!canGoBack && QvInputManager::Instance->RootSelectable() == &root) QvInputManager::Instance->Select(NextButton);
    PreviousButton->SetVisible(canGoBack);
    root.Children = {canGoBack ? &Previous() : nullptr, NextButton};
    root.Init();
    if (selectionActive) root.ActivateChildSelectableAreas();
    if (!canGoBack && Previous().SelectableArea) Previous().SelectableArea->DeactivateSelectableArea();

    const bool isLast = currentPanel >= std::ssize(PlatformPanels()) - 1;
    Localization::SetTerm(isLast ? FINISH_TERM : NEXT_TERM, NextButtonText->Owner());
}

void LearnMoreScreenNonVR::Pause() {
    LearnMoreScreen::Pause();
    for (const auto& panel : PlatformPanels()) panel->Pause();
    PreviousButton->Pause();
}

void LearnMoreScreenNonVR::Resume() {
    LearnMoreScreen::Resume();
    for (const auto& panel : PlatformPanels()) panel->Resume();
    PreviousButton->Resume();
}

void LearnMoreScreenNonVR::Cleanup() {
    for (const auto& panel : PlatformPanels()) panel->Cleanup();
    LearnMoreScreen::Cleanup();
}

void LearnMoreScreenVR::OnCreated() {
    if (Localization::IsCurrentLanguageRTL()) {
        for (std::size_t k = 0; k < Panels.size() / 2; ++k) {
            engine::GameObject& partner = *Panels[Panels.size() - 1 - k];
            const engine::Quat own = Panels[k]->LocalRotation();
            Panels[k]->SetLocalRotation(partner.LocalRotation());
            partner.SetLocalRotation(own);
        }
    }
    LearnMoreScreen::OnCreated();
}

void LearnMoreScreenVR::SetupButtons() {
    OnPress(*NextButton, [this] { Finish(); });
    ConfigureButtons();
}

void LearnMoreScreenVR::ConfigureButtons() {
    constexpr std::array LABELS = {NEXT_TERM, "General/menu_back", FINISH_TERM};
    Localization::SetTerm(LABELS.at(static_cast<std::size_t>(CurrentState())), NextButtonText->Owner());
}

}  // namespace game
