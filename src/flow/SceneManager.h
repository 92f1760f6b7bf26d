#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "engine/scene/Component.h"
#include "flow/states/UnlockState.h"

namespace game {

class GameplayState;
class ModManagerState;
class PlayerController;
class PostGameState;
class Room;
class SetupState;
class ShadowInfo;
struct FreeplaySettings;
struct Mission;

/// The game-state machine of the loaded scene. It creates the states that the scene provides, enters the first that
/// applies, and moves between them with fades, scene loads and save points. Every entry point returns at once.
class SceneManager : public engine::Component {
public:
    enum class State { Gameplay, Setup, PostGame, Transitioning, Unlock, ModManager, Quitting };
    BOOST_DESCRIBE_NESTED_ENUM(State, Gameplay, Setup, PostGame, Transitioning, Unlock, ModManager, Quitting)
    using Action = std::function<void()>;

    static inline engine::Ptr<SceneManager> Instance;

    std::string MainSceneName = "mainScene";
    engine::OptionalPtr<engine::GameObject> UnlockStateTemplate;
    engine::OptionalPtr<engine::GameObject> SetupStateTemplate;
    engine::OptionalPtr<engine::GameObject> ModManagerStateTemplate;
    engine::OptionalPtr<engine::GameObject> GameplayStateTemplate;
    engine::OptionalPtr<engine::GameObject> PostGameStateTemplate;
    float RapidFadeInTime = 0.5f;

    engine::Ptr<game::PlayerController> PlayerController;
    /// The states; those that this scene does not provide are empty.
    engine::Ptr<game::SetupState> SetupState;
    engine::Ptr<game::ModManagerState> ModManagerState;
    engine::Ptr<game::GameplayState> GameplayState;
    engine::Ptr<game::PostGameState> PostGameState;
    engine::Ptr<game::UnlockState> UnlockState;

    State CurrentState() const { return currentState; }
    /// The room that is shown, if any.
    Room* CurrentRoom() const;
    game::ShadowInfo* ShadowInfo() const;

    /// Starts the round that the launch parameters of `GameplayState` name.
    void EnterGameplayState(bool isRetry);
    // Each of these sets what is played and the seed, so that no round inherits another's; -1 asks for a fresh seed. A
    // round that is in play, or its results, are left for the new one.
    void StartMission(const std::string& missionId, int seed = -1);
    void StartFreeplay(const FreeplaySettings& settings, int seed = -1);
    void StartCustomMission(const Mission& mission, int seed = -1);
    /// For who may ask at any time: `start` runs once the game is where rounds are started or played, and the screen
    /// clear. In any other state `refuse` runs instead. The state is that of the next frame.
    void WhenRoundCanStart(Action start, Action refuse);
    /// The action runs once the screen is black, unless a bomb explodes before the results show.
    void BombDefused(Action onCompletedWithoutExplosion);
    void BombExploded();

    void EnterSetupState();
    void EnterUnlockStateFromSetup(game::UnlockState::DisplayType type);
    void EnterModManagerStateFromSetup();
    void ReturnToSetupState();
    void FadeOutAndRestart(float fadeDuration, float delay, float restartDelay);
    void FadeOutAndReturnToEngagementScreen(Action onFadeComplete);
    void ResetRoom();
    void Exit();
    void QuitGame();

    void UpdateSoundSettings(bool updateVolume);
    void UpdateGraphicsSettings();
    /// Writes all of the player's data that has changed.
    static void SaveData();

    void FadeIn(float fadeTime, Action onComplete = {});
    void FadeOut(float fadeTime, Action onComplete);

private:
    /// The seconds that the way from a round to its results takes.
    struct Ending {
        bool Success;
        float FadeOutDelay, FadeOutTime, FadeInDelay, FadeInTime;
    };

    void OnCreated() override;
    void OnStep() override;
    void OnApplicationPause(bool paused);

    void AnswerRequest();
    void EnterChosenRound();
    engine::Task Load();
    void CreateGameStates();
    void EnterFirstState();
    void EnterUnlockState(game::UnlockState::DisplayType type);
    void EnterModManagerState();
    engine::Task EnterPostGameState(Ending ending, Action onFadeOutComplete);
    void ShowResults(const Ending& ending);
    engine::Task DelayedFadeOut(float fadeDuration, float delay, float restartDelay);
    engine::Task ResetGame(float delay);

    void SetState(State state);
    void BeginTransition();
    void FlashOut(float fadeTime, Action onComplete);
    void EnableOrthogonalCamera(bool enable) const;
    /// The faders outlive the scene: a completion that is given to them must not.
    Action WhileAlive(Action action);

    State currentState = State::Transitioning;
    State stateBeforeQuitting = State::Transitioning;
    bool sceneStarted = false;
    /// For a round, from `WhenRoundCanStart`.
    struct Request {
        Action Start, Refuse;
    };
    std::optional<Request> request;

    BOOST_DESCRIBE_CLASS(SceneManager, (engine::Component),
                         (MainSceneName, UnlockStateTemplate, SetupStateTemplate, ModManagerStateTemplate,
                          GameplayStateTemplate, PostGameStateTemplate, RapidFadeInTime),
                         (), ())
};

}  // namespace game
