/*
 * Moves the game between its unlock, mod manager, setup, gameplay and results screens. Loading
 * creates the states for which the scene has templates; the others stay null, and several choices
 * below depend on that. Most moves mark the state as transitioning, fade to black and do their
 * work in the callback of the fade, which either loads another scene or enters the next state and
 * fades in again. `currentState` is what the entry points check before they act, so it has to be
 * set in step with the fades.
 */
#include "flow/SceneManager.h"

#include "core/GameEvents.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/scene/Scenes.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/loading/AbstractSceneLoader.h"
#include "flow/loading/LoadingOverlay.h"
#include "flow/loading/Preloader.h"
#include "flow/loading/ShortCut.h"
#include "flow/music/MusicManager.h"
#include "flow/rooms/GameplayRoom.h"
#include "flow/rooms/PostGameRoom.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/rooms/UnlockRoom.h"
#include "flow/states/GameplayState.h"
#include "flow/states/PostGameState.h"
#include "flow/states/SetupState.h"
#include "input/AbstractCameraRig.h"
#include "input/PlayerController.h"
#include "mods/screens/ModManagerState.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Util.h"
#include "platform/services/AbstractServices.h"
#include "platform/services/LeaderboardBulkSubmissionWorker.h"
#include "progress/DemoManager.h"
#include "progress/FreeplayMissionGenerator.h"
#include "progress/PlayerData.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/RecordManager.h"
#include "progress/UserManager.h"
#include "progress/missions/Mission.h"
#include "progress/missions/MissionManager.h"
#include "progress/tournaments/TournamentManager.h"

namespace game {
namespace {

using DisplayType = UnlockState::DisplayType;
using engine::Seconds;
using engine::Task;

const engine::Logger sceneLog("SceneManager");

constexpr float RETRY_FADE_SECONDS = 2;
/// The music sets in this much after a fade-in begins, and is gone this much before a fade-out ends.
constexpr float MUSIC_MARGIN = 0.1f;

ScreenFaderUtil& Fader() {
    return ScreenFaderUtil::StateChangeFader();
}

AbstractPlatformUtil& Platform() {
    return AbstractPlatformUtil::Instance();
}

void LoadScene(const std::string& name) {
    Platform().SetHardwareLevelsLoading();
    Platform().GetSceneLoader().LoadScene(name);
}

void SilenceRound() {
    engine::Audio::StopAll();
    engine::Audio::UnmuteAll();  // a round that is left between its end and its results is still muted
}

template <class State>
State* CreateState(const engine::GameObject* stateTemplate, engine::GameObject& parent) {
    // A scene need not have every template. A null state tells the rest of the class that its
    // screen does not exist here.
    return stateTemplate ? &engine::Instantiate(*stateTemplate, &parent).NeedComponent<State>() : nullptr;
}

}  // namespace

ENGINE_REGISTER(SceneManager);

void SceneManager::OnCreated() {
    // Until the first state is entered, requests for a round are refused and `Exit` does nothing.
    SetState(State::Transitioning);
    Instance = this;
    PlayerController = Platform().PlayerController;
    engine::Application::OnPause.Add(this, &SceneManager::OnApplicationPause);
    StartTask(Preloader::OrGiveUp(Load()));
}

void SceneManager::OnStep() {
    // `Load` sets the flag as its last step, so the services get no updates from here before the
    // first state is entered.
    if (sceneStarted) AbstractServices::Instance().OnUpdate();
    if (request) AnswerRequest();
}

void SceneManager::WhenRoundCanStart(Action start, Action refuse) {
    // There is room for one request. A second one before the answer replaces the first, whose
    // callbacks then never run.
    request = {std::move(start), std::move(refuse)};
}

void SceneManager::AnswerRequest() {
    const bool canStart =
        currentState == State::Setup || currentState == State::Gameplay || currentState == State::PostGame;
    // The request is kept and looked at again in the next step, until the fade is over. In a state
    // that cannot start a round, it is refused without waiting.
    if (canStart && Fader().IsFading()) return;
    // The request is taken out before its callback runs, so that the callback can make a new one
    // without losing it.
    const Request answered = *std::exchange(request, std::nullopt);
    (canStart ? answered.Start : answered.Refuse)();
}

// Undoes `Exit` when the application resumes. The earlier state returns when the fade-in
// completes; until then the game still counts as quitting.
void SceneManager::OnApplicationPause(bool paused) {
    // Where quitting only sends the game to the background, it can come back.
    if (!paused && currentState == State::Quitting)
        Fader().FadeIn(engine::BLACK, RapidFadeInTime, false, WhileAlive([this] { SetState(stateBeforeQuitting); }));
}

Task SceneManager::Load() {
    const std::int64_t firstFrame = engine::Time::FrameCount();
    MissionManager::Instance().Initialize();
    RecordManager::Instance().Initialize();
    co_await engine::Until([] { return RecordManager::Instance().Initialized(); });

    CreateGameStates();
    AbstractServices::Instance().OnDataLoaded();
    if (AbstractServices::Instance().SupportsBulkLeaderboardSubmission())
        LeaderboardBulkSubmissionWorker::SubmitAllUnreportedScores();
    UpdateSoundSettings(false);
    UpdateGraphicsSettings();
    // If the records were ready at once, this still waits a frame, so that the first state is
    // never entered in the frame in which loading began.
    if (engine::Time::FrameCount() == firstFrame) co_await engine::NextFrame();
    EnterFirstState();
    sceneStarted = true;
}

void SceneManager::CreateGameStates() {
    sceneLog.Info("Creating game states...");
    UnlockState = CreateState<game::UnlockState>(UnlockStateTemplate, Owner());
    SetupState = CreateState<game::SetupState>(SetupStateTemplate, Owner());
    GameplayState = CreateState<game::GameplayState>(GameplayStateTemplate, Owner());
    PostGameState = CreateState<game::PostGameState>(PostGameStateTemplate, Owner());
    ModManagerState = CreateState<game::ModManagerState>(ModManagerStateTemplate, Owner());
}

// Takes the first screen that applies: pending unlock screens, then the mod manager, then setup. A
// scene with none of these must have a gameplay state, which is used without a check. That branch
// returns early because a round has hardware levels of its own.
void SceneManager::EnterFirstState() {
    if (const auto screens =
            UnlockState && !ShortCut::SkipsScreens ? game::UnlockState::ScreensToShow() : std::nullopt) {
        EnterUnlockState(*screens);
    } else if (ModManagerState) {
        EnterModManagerState();
    } else if (SetupState) {
        EnterSetupState();
    } else {
        FadeIn(GameplayState->FadeInTime);
        SetState(State::Gameplay);
        GameplayState->EnterState();
        Platform().SetHardwareLevelsGameplay();
        return;
    }
    Platform().SetHardwareLevelsSetup();
}

// The first room in the list that is active in the hierarchy, or null if there is none. Should two
// be active, the order of the list decides.
Room* SceneManager::CurrentRoom() const {
    const std::initializer_list<Room*> rooms = {
        GameplayState ? GameplayState->Room.Get() : nullptr, SetupState ? SetupState->Room.Get() : nullptr,
        UnlockState ? UnlockState->Room.Get() : nullptr,     PostGameState ? PostGameState->Room.Get() : nullptr,
        ModManagerState ? ModManagerState->Room() : nullptr,
    };
    for (Room* room : rooms)
        if (room && room->Owner().IsActiveInHierarchy()) return room;
    return nullptr;
}

ShadowInfo* SceneManager::ShadowInfo() const {
    const Room* room = CurrentRoom();
    return room ? room->ShadowInfo.Get() : nullptr;
}

void SceneManager::EnterUnlockState(DisplayType type) {
    EnableOrthogonalCamera(true);
    SetState(State::Unlock);
    // Setup has been entered when the way led through it, but not when the unlock screens open the
    // scene.
    if (SetupState && SetupState->IsEntered()) SetupState->ExitState();
    UnlockState->EnterState(type);
    FadeIn(UnlockState->FadeInTime, [this] {
        UnlockState->EnterTransitionComplete();
        EnableOrthogonalCamera(true);
    });
}

void SceneManager::EnterModManagerState() {
    EnableOrthogonalCamera(true);
    SetState(State::ModManager);
    ModManagerState->EnterState();
    FadeIn(ModManagerState->FadeInTime, [this] {
        ModManagerState->EnterTransitionComplete();
        EnableOrthogonalCamera(false);
    });
}

void SceneManager::EnterSetupState() {
    EnableOrthogonalCamera(true);
    SetState(State::Setup);
    if (UnlockState) UnlockState->ExitState();
    SaveData();
    FadeIn(SetupState->FadeInTime, [this] { SetupState->OnFadeInComplete(); });
    SetupState->EnterState();
}

void SceneManager::EnterUnlockStateFromSetup(DisplayType type) {
    if (currentState != State::Setup) return;  // the dossier stays open while the game quits
    EnableOrthogonalCamera(true);
    SetupState->PrepareForExitState();
    const float fadeTime = type == DisplayType::LanguageSelect ? SetupState->FadeQuickTime : SetupState->FadeOutTime;
    // The state stays `Setup` until the screen is black. A request for a round made meanwhile
    // waits for the fade, and is refused once the state is `Unlock`.
    FadeOut(fadeTime, [this, type] { EnterUnlockState(type); });
}

void SceneManager::EnterModManagerStateFromSetup() {
    BeginTransition();
    LoadingOverlay::Instance->Enable();
    SetupState->PrepareForExitState();
    // Setup is left and the scene is loaded in the callback, when the screen is already dark.
    FadeOut(SetupState->FadeOutTime, [this] {
        SaveData();
        SetupState->ExitState();
        LoadScene("modManagerScene");
        EnableOrthogonalCamera(false);
    });
}

// Fades out and loads the scene of a round. A retry never touches `SetupState`, which is null in a
// scene without a setup screen.
void SceneManager::EnterGameplayState(bool isRetry) {
    BeginTransition();
    LoadingOverlay::Instance->Enable();
    if (!isRetry) SetupState->PrepareForExitState();
    FadeOut(isRetry ? RETRY_FADE_SECONDS : SetupState->FadeOutTime, [this, isRetry] {
        if (isRetry)
            SaveData();
        else
            SetupState->ExitState();
        const bool goesStraight = Platform().IsVRMode() || ShortCut::SkipsScreens;
        // A retry loads the active scene again. From setup, VR mode and skipped screens lead
        // directly to the round, anything else goes through the loading scene.
        LoadScene(isRetry ? engine::Scenes::ActiveName() : goesStraight ? "gameplayScene" : "gameplayLoadingScene");
    });
}

void SceneManager::StartMission(const std::string& missionId, int seed) {
    GameplayState::ChooseMission(missionId, seed);
    EnterChosenRound();
}

void SceneManager::StartFreeplay(const FreeplaySettings& settings, int seed) {
    // The choice is stored in static members, as the state that will play it is created only after
    // the next scene has loaded.
    GameplayState::MissionToLoad = FreeplayMissionGenerator::FREEPLAY_MISSION_ID;
    GameplayState::FreeplaySettings = settings;
    GameplayState::BombSeedToUse = seed;
    EnterChosenRound();
}

void SceneManager::StartCustomMission(const Mission& mission, int seed) {
    GameplayState::ChooseCustomMission(mission, seed);
    EnterChosenRound();
}

// Leaves a running round or its results before the next round is loaded. Both checks must come
// before `EnterGameplayState`, which overwrites `currentState`.
void SceneManager::EnterChosenRound() {
    if (currentState == State::PostGame) PostGameState->BeginExit();
    if (currentState == State::Gameplay) {
        GameplayState->ExitState();
        SilenceRound();
    }
    // Without a setup screen this is already the scene of a round, so loading it again is enough.
    EnterGameplayState(/*isRetry=*/!SetupState);
}

void SceneManager::BombDefused(Action onCompletedWithoutExplosion) {
    // A defusal counts during a round only. Once the move to the results has begun, a further call
    // has no effect.
    if (currentState != State::Gameplay) return;
    // The results begin to appear after about 6 + 3 + 1 = 10 seconds and take 2 more to fade in.
    const Ending ending{.Success = true, .FadeOutDelay = 6, .FadeOutTime = 3, .FadeInDelay = 1, .FadeInTime = 2};
    StartTask(EnterPostGameState(ending, std::move(onCompletedWithoutExplosion)));
}

// Unlike `BombDefused` this does not check the state, because it must also take over while a
// defusal is in transition.
void SceneManager::BombExploded() {
    StopAllTasks();  // whatever a defusal still had to do is void
    const Ending ending{.Success = false, .FadeOutDelay = 0, .FadeOutTime = 0, .FadeInDelay = 4, .FadeInTime = 2};
    StartTask(EnterPostGameState(ending, {}));
}

// All of it is one task, not a chain of the fader's completions, so that an explosion can stop it at any point.
Task SceneManager::EnterPostGameState(Ending ending, Action onFadeOutComplete) {
    BeginTransition();
    if (ending.FadeOutDelay > 0) co_await Seconds(ending.FadeOutDelay);
    // The flag is shared with the callback because the fader may still hold that callback after an
    // explosion has stopped this task and its local variables are gone.
    const auto isBlack = std::make_shared<bool>(false);
    const Action onBlack = [isBlack] { *isBlack = true; };
    if (ending.Success) {
        GameplayState->ClearUI();
        FadeOut(ending.FadeOutTime, onBlack);
    } else {
        FlashOut(ending.FadeOutTime, onBlack);
    }
    co_await engine::Until([&isBlack] { return *isBlack; });
    co_await Seconds(ending.FadeInDelay);
    // A defusal that was stopped by an explosion never gets here, so its callback is dropped.
    if (onFadeOutComplete) onFadeOutComplete();
    ShowResults(ending);
}

void SceneManager::ShowResults(const Ending& ending) {
    TournamentManager& tournaments = TournamentManager::Instance();
    // In this case the results screen is skipped. The round is finalized first, then the next turn
    // is set up, and the main scene is loaded again.
    if (tournaments.IsRunningTournament() && DemoManager::Instance().Settings.SkipTournamentPostGame) {
        RecordManager::Instance().FinalizeRound();
        tournaments.CurrentTournament->StartNextTurn();
        ReturnToSetupState();
        // `ReturnToSetupState` has just switched this camera on through `BeginTransition`.
        EnableOrthogonalCamera(false);
        return;
    }
    SetState(State::PostGame);
    GameplayState->ExitState();
    PostGameState->EnterState(ending.Success);
    SaveData();  // while the screen is still dark: a finished round must not wait for the results to be read
    FadeIn(ending.FadeInTime);
}

void SceneManager::ReturnToSetupState() {
    LoadingOverlay::Instance->Enable();
    // `DelayedFadeOut` uses the fader directly and leaves the music alone, so it is faded here.
    // The state must be read before `FadeOutAndRestart` changes it.
    if (currentState == State::Gameplay) MusicManager::Instance->FadeToVolume(0, RapidFadeInTime);
    FadeOutAndRestart(RapidFadeInTime, 0, 0);
}

// The state changes at once, even if the fade itself is delayed. `delay` passes before the fade,
// `restartDelay` on the black screen after it.
void SceneManager::FadeOutAndRestart(float fadeDuration, float delay, float restartDelay) {
    BeginTransition();
    StartTask(DelayedFadeOut(fadeDuration, delay, restartDelay));
}

Task SceneManager::DelayedFadeOut(float fadeDuration, float delay, float restartDelay) {
    if (delay > 0) {
        sceneLog.Info("Waiting {0} seconds before fade out...", delay);
        co_await Seconds(delay);
    }
    sceneLog.Info("Fading out...");
    Fader().FadeToBlack(fadeDuration, true, WhileAlive([this, restartDelay] { StartTask(ResetGame(restartDelay)); }));
}

Task SceneManager::ResetGame(float delay) {
    sceneLog.Info("Waiting {0} seconds before completing fade...", delay);
    co_await Seconds(delay);
    sceneLog.Info("Resetting game!");
    SilenceRound();
    LoadScene(MainSceneName);
}

void SceneManager::ResetRoom() {
    if (Room* room = CurrentRoom()) room->ResetRoom();
}

// Ignored during another transition. The callback runs on the black screen, before the return is
// requested.
void SceneManager::FadeOutAndReturnToEngagementScreen(Action onFadeComplete) {
    if (currentState == State::Transitioning) return;
    SetState(State::Transitioning);
    FadeOut(RapidFadeInTime, [onFadeComplete] {
        if (onFadeComplete) onFadeComplete();
        UserManager::Instance()->RequestReturnToEngagementScreen();
    });
}

void SceneManager::Exit() {
    if (currentState == State::Transitioning) return;
    sceneLog.Info("Fading out and exiting.");
    // Must be saved before `SetState` overwrites it, since a resume after quitting goes back to
    // it.
    stateBeforeQuitting = currentState;
    SetState(State::Transitioning);
    FadeOut(RapidFadeInTime, [this] {
        SaveData();
        Platform().RestoreQualityLevel();
        // Set before the call to quit, so that `OnApplicationPause` recognizes a game that was
        // only sent to the background.
        SetState(State::Quitting);
        Platform().QuitApplication();
    });
}

// Ends the application without saving and without the `Quitting` state, so there is no way back as
// there is after `Exit`.
void SceneManager::QuitGame() {
    SetState(State::Transitioning);
    FadeOut(RapidFadeInTime, [] { engine::Application::Quit(); });
}

void SceneManager::UpdateSoundSettings(bool updateVolume) {
    const PlayerSettings& settings = PlayerSettingsManager::Instance().PlayerSettings();
    // Settings are percentages: 70 becomes a volume of 0.7.
    MusicManager::Instance->SetVolume(static_cast<float>(settings.MusicVolume) / 100, updateVolume);
    engine::Audio::MasterVolume = static_cast<float>(settings.SFXVolume) / 100;
}

void SceneManager::UpdateGraphicsSettings() {
    Platform().SetAntiAliasing(PlayerSettingsManager::Instance().PlayerSettings().AntiAliasing);
    if (Platform().IsVRMode()) StartTask(Util::FixMirroringBug());
}

void SceneManager::SaveData() {
    PlayerData::Save();
}

void SceneManager::FadeIn(float fadeTime, Action onComplete) {
    LoadingOverlay::Instance->Disable();
    sceneLog.Info("Fading in...");
    // The music waits in a task of its own, while the picture starts to fade in at once.
    StartTask([fadeTime]() -> Task {
        co_await Seconds(MUSIC_MARGIN);
        MusicManager::Instance->FadeToVolume(1, fadeTime);
    });
    Fader().FadeIn(engine::BLACK, fadeTime, false, WhileAlive(std::move(onComplete)));
}

void SceneManager::FadeOut(float fadeTime, Action onComplete) {
    sceneLog.Info("Fading out...");
    // For a fade of 2 seconds the music takes 1.9, so it is silent before `onComplete` can load a
    // scene.
    MusicManager::Instance->FadeToVolume(0, fadeTime - MUSIC_MARGIN);
    Fader().FadeToBlack(fadeTime, true, WhileAlive(std::move(onComplete)));
}

void SceneManager::FlashOut(float fadeTime, Action onComplete) {
    sceneLog.Info("Fading out...");
    MusicManager::Instance->FadeToVolume(0, fadeTime - MUSIC_MARGIN);
    Fader().FlashWhiteFadeToBlack(fadeTime, true, WhileAlive(std::move(onComplete)));
}

// Listeners hear of the new state while `currentState` still holds the old one. A standard
// exception from them is logged and does not prevent the change.
void SceneManager::SetState(State state) {
    try {
        GameEvents::OnGameStateChange(state);
    } catch (const std::exception& exception) {
        sceneLog.Error("Exception OnGameStateChange: {0}\n{1}", exception.what(), Describe());
    }
    currentState = state;
}

// From here until the next `SetState`, `Exit` and `BombDefused` do nothing and requests for a
// round are refused.
void SceneManager::BeginTransition() {
    EnableOrthogonalCamera(true);
    SetState(State::Transitioning);
}

void SceneManager::EnableOrthogonalCamera(bool enable) const {
    PlayerController->CameraRig->EnableOrthogonalCamera(enable);
}

// Wraps a callback so that it does nothing once this object is gone, as can happen when a scene is
// replaced during a fade. An empty action stays empty, so the fader does not get a wrapper around
// nothing.
SceneManager::Action SceneManager::WhileAlive(Action action) {
    if (!action) return {};
    return [self = engine::Ptr(this), action = std::move(action)] {
        if (self) action();
    };
}

}  // namespace game
