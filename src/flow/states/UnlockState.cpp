#include "flow/states/UnlockState.h"

#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "flow/SceneManager.h"
#include "flow/music/MusicManager.h"
#include "flow/rooms/UnlockRoom.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "menus/screens/LearnMoreScreen.h"
#include "menus/screens/MenuManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/DemoManager.h"
#include "progress/ProgressionManager.h"

namespace game {
namespace {

const engine::Logger unlockStateLog("UnlockState");

void SwapTo(MenuManager::ScreenType screen) {
    MenuManager::Instance->TransitionToScreen(screen, MenuManager::TransitionType::Swap);
}

void ShowOverview(LearnMoreScreen::State state) {
    const engine::Ptr screen = MenuManager::Instance->LoadScreen(MenuManager::ScreenType::LearnMoreScreen);
    dynamic_cast<LearnMoreScreen&>(*screen).SetCurrentState(state);
    SwapTo(MenuManager::ScreenType::LearnMoreScreen);
}

}  // namespace

ENGINE_REGISTER(UnlockState);
ENGINE_REGISTER(UnlockRoom);

bool UnlockState::IsVerificationDue() {
    return AbstractPlatformUtil::Instance().RequiresVerificationScreen() &&
           !DemoManager::Instance().Settings.SkipVerificationFlow &&
           !ProgressionManager::Instance().HasUnlockedCurrentBombClass();
}

bool UnlockState::IsTutorialDue() {
    return AbstractPlatformUtil::Instance().IsControlsTutorialAvailable() &&
           !ProgressionManager::Instance().HasCompletedControlsTutorial();
}

std::optional<UnlockState::DisplayType> UnlockState::ScreensToShow() {
    if (IsVerificationDue() || !ProgressionManager::Instance().HasWatchedGameOverview() || IsTutorialDue())
        return DisplayType::AllApplicableScreens;
    if (AbstractPlatformUtil::Instance().IsControlsTutorialAvailable() &&
        DemoManager::Instance().Settings.AlwaysShowControlsTutorial)
        return DisplayType::Controls;
    return std::nullopt;
}

void UnlockState::OnCreated() {
    Room = &game::Room::CreateHidden(*RoomTemplate, Owner()).NeedComponent<UnlockRoom>();
}

void UnlockState::EnterState(DisplayType type) {
    unlockStateLog.Info("Entered UnlockState of DisplayType {0}", engine::NameOf(type));
    currentType = type;
    Room->Owner().SetActive(true);
    SetCameraAnimationTarget(-1);
    SceneManager::Instance->PlayerController->SetPosition(Room->PlayerSpawnPosition->Position(), /*isMenu=*/true);
    QvInputManager::Instance->SetMaxLaserDistance(MaxLaserDistanceOverride);
    PreloadScreens();
    MusicManager::Instance->PlayIntroMusic();
}

void UnlockState::PreloadScreens() const {
    using enum MenuManager::ScreenType;
    const auto load = [](std::initializer_list<MenuManager::ScreenType> screens) {
        for (const auto screen : screens) MenuManager::Instance->LoadScreen(screen);
    };
    const bool showsAll = currentType == DisplayType::AllApplicableScreens;
    load({DossierMenuScreen, LanguageScreen, LanguageConfirmScreen});
    if (showsAll || currentType == DisplayType::GameOverview) load({LearnMoreScreen});
    if (showsAll) load({VerificationScreen});
    if (showsAll || currentType == DisplayType::Controls)
        load({ControlsTutorialIntro, ControlsTutorialScreen, ControlsTutorialComplete});
}

void UnlockState::EnterTransitionComplete() {
    switch (currentType) {
        case DisplayType::AllApplicableScreens: return ShowFirstRunScreen();
        case DisplayType::GameOverview: return ShowOverview(LearnMoreScreen::State::FromSetupRoom);
        case DisplayType::Controls: return SwapTo(MenuManager::ScreenType::ControlsTutorialIntro);
        case DisplayType::LanguageSelect: return SwapTo(MenuManager::ScreenType::LanguageScreen);
    }
}

void UnlockState::ShowFirstRunScreen() {
    const ProgressionManager& progression = ProgressionManager::Instance();
    if (!progression.HasWatchedGameOverview()) return ShowOverview(LearnMoreScreen::State::FirstShowing);
    if (IsVerificationDue()) return SwapTo(MenuManager::ScreenType::VerificationScreen);
    if (!progression.HasCompletedControlsTutorial()) return ShowTutorialOrExit();
    unlockStateLog.Error(
        "Trying to enter DisplayType.AllApplicableScreens UnlockState, but there appears to be no reason to do so! "
        "Showing game overview just for something to do...");
    ShowOverview(LearnMoreScreen::State::FromSetupRoom);  // there is no screen beneath to go back to
}

void UnlockState::ShowTutorialOrExit() {
    if (IsTutorialDue())
        SwapTo(MenuManager::ScreenType::ControlsTutorialIntro);
    else
        ExitTransition();
}

void UnlockState::ExitTransition() {
    if (MusicController* music = MusicManager::Instance->MusicController) music->ShouldFade = false;
    SceneManager::Instance->FadeOut(FadeInTime, [] { SceneManager::Instance->EnterSetupState(); });
}

void UnlockState::ExitState() {
    QvInputManager::Instance->LetGo();
    QvInputManager::Instance->ClearMaxLaserDistance();
    MenuManager::Instance->Cleanup();
    Room->Owner().SetActive(false);
}

void UnlockState::SetCameraAnimationTarget(int target) const {
    if (auto* animator = Room->CameraAnimator ? Room->CameraAnimator->GetComponent<engine::Animator>() : nullptr)
        animator->SetInteger("Holdable", target);
}

}  // namespace game
