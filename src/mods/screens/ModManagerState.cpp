#include "mods/screens/ModManagerState.h"

#include <fmt/ranges.h>

#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/scene/PrototypeCheck.h"
#include "flow/SceneManager.h"
#include "flow/loading/ShortCut.h"
#include "flow/music/MusicManager.h"
#include "flow/rooms/Room.h"
#include "flow/states/SetupState.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "menus/screens/MenuManager.h"
#include "mods/loading/ModManager.h"
#include "mods/screens/ModManagerScreenManager.h"
#include "mods/screens/ModManagerScreens.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

const engine::Logger modStateLog("ModManagerState");

/// The pose of the hall's camera from which cards are read.
constexpr int VIEW_OF_CARDS = -1;

bool UsesModsAlways() {
    return PlayerSettingsManager::Instance().PlayerSettings().UseModsAlways;
}

}  // namespace

ENGINE_REGISTER(ModManagerState);

const bool CHECKS_MOD_MANAGER_ROOM = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    const auto* state = object.GetComponent<ModManagerState>();
    if (const auto* room = state && state->RoomTemplate ? state->RoomTemplate->GetComponent<Room>() : nullptr)
        engine::RequireReference(room->CameraAnimator, "RoomTemplate: Room", "CameraAnimator");
});

void ModManagerState::OnCreated() {
    room = &game::Room::CreateHidden(*RoomTemplate, Owner()).NeedComponent<game::Room>();
}

void ModManagerState::EnterState() {
    using enum MenuManager::ScreenType;
    modStateLog.Info("Entering ModManagerState");
    for (const auto screen : {ModWarningScreen, ModManagerMainMenu, ModDetail})
        MenuManager::Instance->LoadScreen(screen);
    room->Owner().SetActive(true);
    room->CameraAnimator->NeedComponent<engine::Animator>().SetInteger("Holdable", VIEW_OF_CARDS);
    SceneManager::Instance->PlayerController->SetPosition(room->PlayerSpawnPosition->Position(), /*isMenu=*/true);
    MusicManager::Instance->PlayIntroMusic();
}

void ModManagerState::EnterTransitionComplete() {
    if (std::exchange(isFirstLoad, false) && UsesModsAlways()) {
        ModManager::Instance->EnableMods();
        ModManagerScreenManager::Instance().OpenModLoadingScreenAndReturnToGame();
    } else {
        ModManagerScreenManager::Instance().OpenInitialScreen(
            /*canSkipWarning=*/ModManager::Instance->AreModsEnabled());
    }
    modStateLog.Info("Enter ModManagerState complete");
}

void ModManagerState::ExitToSetupState() {
    modStateLog.Info("Exiting ModManagerState");
    QvInputManager::CurrentDevice->ClearInputState();
    QvInputManager& input = *QvInputManager::Instance;
    input.SetControlsMode(AbstractControls::ControlsMode::Normal);
    input.ClearMaxLaserDistance();
    input.ClearSelection();
    AbstractPlatformUtil::Instance().SetHardwareLevelsLoading();
    StartTask(LoadModsAndLeave());
}

engine::Task ModManagerState::LoadModsAndLeave() {
    const double start = engine::Time::Now();
    co_await ModManager::Instance->CheckAndLoadMods();
    if (ModManager::Instance->HaveModsEverBeenUnloaded) {
        SetupState::LastBombBinderTOCIndex = SetupState::LastBombBinderTOCPage = 0;
        const double remaining = MinDisableWarningTime - (engine::Time::Now() - start);
        if (remaining > 0) co_await engine::Seconds(remaining);
    }
    if (!ModManager::Instance->FaultyMods.empty() && !UsesModsAlways()) co_await TellOfFaultyMods();
    if (ShouldShowManualInstructions())
        ModManagerScreenManager::Instance().OpenModManualInstructionScreen();
    else
        ReturnToSetupState();
}

engine::Task ModManagerState::TellOfFaultyMods() {
    const std::string paths = fmt::to_string(fmt::join(std::exchange(ModManager::Instance->FaultyMods, {}), ", "));
    const engine::Ptr<MenuScreen> screen(
        &ModManagerScreenManager::Instance().OpenErrorScreen("ModManager/error_faultyMods", paths));
    co_await engine::Until([&screen] { return !screen; });
    ModManager::Instance->UpdateLoadingStatus({ModManager::LoadingStatus::State::LoadComplete});  // its screen is back
}

bool ModManagerState::ShouldShowManualInstructions() {
    const ModManager& mods = *ModManager::Instance;
    const bool hasModules = !mods.GetSolvableBombModules().empty() || !mods.GetNeedyModules().empty();
    return !UsesModsAlways() && !ShortCut::ChooseRoundOfMod && hasModules &&
           !ModManagerManualInstructionScreen::HasShownOnce;
}

void ModManagerState::ReturnToSetupState() {
    if (MusicController* music = MusicManager::Instance->MusicController) music->ShouldFade = false;
    if (const auto chooseRound = std::exchange(ShortCut::ChooseRoundOfMod, {})) {
        chooseRound();
        SceneManager::Instance->MainSceneName = "gameplayScene";
    }
    SceneManager::Instance->ReturnToSetupState();
}

}  // namespace game
