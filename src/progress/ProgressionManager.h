#pragma once

#include <optional>

#include "platform/files/SerializableDictionary.h"
#include "progress/FreeplaySettings.h"
#include "progress/missions/ComponentTypeEnum.h"

namespace game {

struct ProgressionData {
    SerializableDictionary<std::string, bool> MissionProgression;
    std::string LastUnlockedBombClass;  ///< the manual version last verified
    bool HasWatchedGameOverview = false;
    bool HasCompletedControlsTutorial = false;
    bool HasStartedAGame = false;
    std::vector<ComponentTypeEnum> DisarmedComponentTypes;  ///< in the order first disarmed
    std::optional<FreeplaySettings> LastFreeplaySettings;   ///< never saved

    BOOST_DESCRIBE_CLASS(ProgressionData, (),
                         (MissionProgression, LastUnlockedBombClass, HasWatchedGameOverview,
                          HasCompletedControlsTutorial, HasStartedAGame, DisarmedComponentTypes),
                         (), ())
};

/// What the player has achieved across runs. Recording only marks the data as changed; the scene manager has it
/// written when nobody will notice the pause.
class ProgressionManager {
public:
    static constexpr const char* PROGRESSION_FILENAME = "progression.xml";

    static ProgressionManager& Instance();

    void Initialize();
    bool Initialized() const { return initialized; }
    /// Saves what has changed, and has the next `Initialize` read the file again. What can't be saved stays.
    void ClearCurrentUser();
    /// Writes nothing unless the file was read and something has changed since.
    void WriteProgressionSaveData();
    /// Adds what another game has saved since the file was read.
    void JoinSaveData();

    bool HasBeatenMission(const std::string& missionID) const;
    void RecordBeatMission(const std::string& missionID);
    bool CanPlayFreeplay() const;

    const std::string& GetLastUnlockedBombClass() const { return progressionData.LastUnlockedBombClass; }
    bool HasUnlockedCurrentBombClass() const;
    void RecordUnlockedBombClass(const std::string& bombClass) { Change().LastUnlockedBombClass = bombClass; }

    bool HasWatchedGameOverview() const { return progressionData.HasWatchedGameOverview; }
    void RecordHasWatchedGameOverview() { Change().HasWatchedGameOverview = true; }
    bool HasCompletedControlsTutorial() const { return progressionData.HasCompletedControlsTutorial; }
    void RecordHasCompletedControlsTutorial() { Change().HasCompletedControlsTutorial = true; }
    bool HasStartedAGame() const { return progressionData.HasStartedAGame; }
    void RecordStartedAGame() { Change().HasStartedAGame = true; }

    std::optional<FreeplaySettings> GetLastFreeplaySettings() const { return progressionData.LastFreeplaySettings; }
    void RecordLastFreeplaySettings(const FreeplaySettings& last) { progressionData.LastFreeplaySettings = last; }

    std::vector<ComponentTypeEnum> GetDisarmedComponentTypes() const { return progressionData.DisarmedComponentTypes; }
    /// Needy modules and those of mods do not count.
    void RecordDisarmedComponent(ComponentTypeEnum type);

private:
    /// The data, marked as changed.
    ProgressionData& Change();
    void LogSummary() const;

    ProgressionData progressionData;
    bool initialized = false;
    bool saveRequired = false;
};

}  // namespace game
