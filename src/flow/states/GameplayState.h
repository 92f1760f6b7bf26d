#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "progress/FreeplaySettings.h"

namespace game {

class Bomb;
class BombGenerator;
class GameplayRoom;
class HoldableSpawnPoint;
struct Mission;
class NeedyActivationUI;
class ObjectPool;
class PaceMaker;
class TouchDisplays;
class Selectable;
class TimerComponent;
struct GeneratorSetting;

/// One round: builds room and bomb from the launch parameters, starts the round in timed steps, and reports its end
/// to the records and the state machine. A new round always comes with a new scene.
class GameplayState : public engine::Component {
public:
    static constexpr int RANDOM_SEED = -1;
    static constexpr const char* CUSTOM_MISSION_ID = "custom";

    // The launch parameters: set by whoever starts a round, and kept for a retry.
    static inline std::string MissionToLoad;
    static inline std::optional<game::FreeplaySettings> FreeplaySettings;
    static inline std::shared_ptr<const game::Mission> CustomMission;
    static inline engine::Ptr<engine::GameObject> GameplayRoomTemplateOverride;

    // Both leave the room as it was chosen.
    static void ChooseMission(const std::string& missionId, int seed);
    static void ChooseCustomMission(const game::Mission& mission, int seed);
    static inline int BombSeedToUse = RANDOM_SEED;

    static inline engine::Event<void()> OnLightsOnEvent;

    engine::Ptr<ObjectPool> GameplayRoomPool;
    engine::Ptr<TouchDisplays> TouchDisplaysTemplate;
    float FadeInTime = 2;

    std::shared_ptr<const game::Mission> Mission;
    engine::Ptr<GameplayRoom> Room;
    std::vector<engine::Ptr<game::Bomb>> Bombs;

    /// None in the scenes without a round, such as a tutorial's.
    static GameplayState* Current();

    /// The first bomb that is still there, if any.
    game::Bomb* Bomb() const;
    /// Whether the countdown has begun.
    bool RoundStarted() const { return roundStarted; }
    /// From the first bomb's coming to the last one's end.
    bool IsUnderWay() const { return Bomb() && !realTimeRoundEnd; }
    PaceMaker* GetPaceMaker() const { return paceMaker; }
    /// None but under touch controls.
    game::NeedyActivationUI* NeedyActivationUI() const;

    /// That with the least time left, of the bombs to be defused; after them, that of the one defused last.
    const TimerComponent* MostUrgentTimer() const;
    float GetTimeRemaining() const;
    /// How many seconds the first bomb's timer counts in these real ones.
    float AdjustTime(float realSeconds) const;
    float GetTotalRoundTime() const;
    float GetElapsedRealTime() const;

    void EnterState();
    void ExitState();
    /// None, with an error in the log, when the case has no slot for the timer, or the first bomb nothing to solve. Any
    /// but the first may come at any time.
    game::Bomb* SpawnBomb(const GeneratorSetting& setting, HoldableSpawnPoint& spawnPoint, int seed);
    /// False, and nothing happens, for a bomb that is not solved.
    bool RemoveBomb(game::Bomb& bomb);
    void OnBombSolved();
    void OnDetonate();
    /// Removes the touch displays.
    void ClearUI();

private:
    void OnCreated() override;

    static std::shared_ptr<const game::Mission> FindMissionToLoad();
    void SpawnModHoldables();
    void CreateTouchDisplays();
    /// Makes it the root and selects its default child, without a hint or a highlight.
    static void SelectQuietly(Selectable& root);
    engine::Task StartRound();
    void TurnOnTheLights();
    engine::Task JoinRound(game::Bomb& bomb);
    void TakeOutOfGrid(const game::Bomb& bomb) const;
    void OnRoundEnd();
    /// How long the round has lasted until now, as the timers count.
    float TimePlayed() const;
    /// Steps back from the last module, so that the defuser sees the stopped timer blink among green lamps.
    engine::Task ShowDefusedBomb();
    void TakeBombsAway() const;

    bool haveLightsComeOn = false;
    bool roundStarted = false;
    std::optional<double> realTimeRoundStart;
    std::optional<double> realTimeRoundEnd;
    engine::Ptr<PaceMaker> paceMaker;
    engine::Ptr<BombGenerator> bombGenerator;
    engine::Ptr<TouchDisplays> touchDisplays;

    BOOST_DESCRIBE_CLASS(GameplayState, (engine::Component), (GameplayRoomPool, TouchDisplaysTemplate, FadeInTime), (),
                         ())
};

}  // namespace game
