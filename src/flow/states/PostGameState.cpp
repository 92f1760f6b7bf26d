#include "flow/states/PostGameState.h"

#include "core/interaction/InteractionHint.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/SceneManager.h"
#include "flow/loading/LoadingOverlay.h"
#include "flow/music/MusicManager.h"
#include "flow/rooms/PostGameRoom.h"
#include "input/PlayerController.h"
#include "menus/dossier/CommonMenuUtil.h"
#include "progress/DemoManager.h"
#include "progress/RecordManager.h"

namespace game {
namespace {

const engine::Logger postGameStateLog("PostGameState");

constexpr float EXIT_FADE_SECONDS = 0.5f;

}  // namespace

ENGINE_REGISTER(PostGameState);

void PostGameState::OnCreated() {
    Room = &game::Room::CreateHidden(*RoomTemplate, Owner()).NeedComponent<PostGameRoom>();
}

void PostGameState::EnterState(bool success) {
    postGameStateLog.Info("Entered PostGameState.");
    RecordManager::Instance().FinalizeRound();
    Room->Owner().SetActive(true);
    SceneManager::Instance->PlayerController->SetPosition(Room->PlayerSpawnPosition->Position(), /*isMenu=*/false);
    if (success)
        MusicManager::Instance->PlayPostGameWinMusic();
    else
        MusicManager::Instance->PlayPostGameLoseMusic();
    Room->ShowResult([this](ResultPage::UserAction action) {
        return action == ResultPage::UserAction::Retry ? Retry() : Restart();
    });
    engine::Audio::StopBus("Distraction");  // the last blast of the horn and the click of the clock, so far unheard
    engine::Audio::UnmuteAll();
    InteractionHint::Instance().EnableHints();
}

bool PostGameState::Restart() {
    if (!BeginExit()) return false;
    LoadingOverlay::Instance->Enable();
    if (DemoManager::Instance().Settings.ShowRestartDemoLabels) {
        postGameStateLog.Info("Results screen bomb binder dismissed (Restart Demo). Restarting...");
        CommonMenuUtil::RestartDemo();
    } else {
        postGameStateLog.Info("Results screen bomb binder dismissed (continue). Restarting...");
        SceneManager::Instance->FadeOutAndRestart(EXIT_FADE_SECONDS, 0, EXIT_FADE_SECONDS);
    }
    return true;
}

bool PostGameState::Retry() {
    if (!BeginExit()) return false;
    postGameStateLog.Info("Results screen bomb binder dismissed (retry). Retrying same mission...");
    SceneManager::Instance->EnterGameplayState(/*isRetry=*/true);
    return true;
}

bool PostGameState::BeginExit() {
    MusicManager::Instance->FadeToVolume(0, EXIT_FADE_SECONDS);
    return !std::exchange(isExiting, true);
}

}  // namespace game
