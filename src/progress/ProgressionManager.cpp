#include "progress/ProgressionManager.h"

#include "devtools/Cheats.h"
#include "engine/data/Enums.h"
#include "engine/log/Logger.h"
#include "platform/files/AbstractFileUtility.h"
#include "progress/missions/MissionManager.h"
#include "progress/missions/MissionUtil.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

const engine::Logger progressionLog("ProgressionManager");

}  // namespace

ProgressionManager& ProgressionManager::Instance() {
    static ProgressionManager instance;
    return instance;
}

void ProgressionManager::Initialize() {
    if (initialized) return;
    progressionLog.Info("Loading progression data...");
    AbstractFileUtility::Instance().LoadFile<ProgressionData>(PROGRESSION_FILENAME, true, [this](auto loaded) {
        if (!loaded) progressionLog.Info("No progression data found.");
        const auto dialled = progressionData.LastFreeplaySettings;  // lasts for the run, whatever is loaded
        progressionData = loaded.value_or(ProgressionData());
        progressionData.LastFreeplaySettings = dialled;
        std::erase_if(progressionData.DisarmedComponentTypes,
                      std::not_fn(&MissionUtil::IsOwnSolvable));  // older versions stored others
        // Lessons open sections too, and a file may know of one only by its flag.
        if (HasWatchedGameOverview())
            progressionData.MissionProgression[MissionManager::GAME_OVERVIEW_MISSION_ID] = true;
        if (HasCompletedControlsTutorial())
            progressionData.MissionProgression[MissionManager::CONTROLS_TUTORIAL_MISSION_ID] = true;
        saveRequired = false;
        initialized = true;
        LogSummary();
    });
}

void ProgressionManager::ClearCurrentUser() {
    progressionLog.Debug("Clearing initialized flag as the user has changed.");
    WriteProgressionSaveData();
    initialized &= saveRequired;
}

void ProgressionManager::WriteProgressionSaveData() {
    if (initialized)
        AbstractFileUtility::Instance().SaveIfRequired(PROGRESSION_FILENAME, progressionData, saveRequired);
}

void ProgressionManager::JoinSaveData() {
    if (!initialized) return;
    AbstractFileUtility::Instance().LoadFile<ProgressionData>(PROGRESSION_FILENAME, true, [this](auto other) {
        ProgressionData& joined = Change();
        if (!other) return;
        for (const auto& [id, beaten] : other->MissionProgression)
            if (beaten) joined.MissionProgression[id] = true;
        if (!HasUnlockedCurrentBombClass()) joined.LastUnlockedBombClass = other->LastUnlockedBombClass;
        joined.HasWatchedGameOverview |= other->HasWatchedGameOverview;
        joined.HasCompletedControlsTutorial |= other->HasCompletedControlsTutorial;
        joined.HasStartedAGame |= other->HasStartedAGame;
        for (const ComponentTypeEnum type : other->DisarmedComponentTypes) RecordDisarmedComponent(type);
    });
}

bool ProgressionManager::HasBeatenMission(const std::string& missionID) const {
    if (Cheats::Instance().IsCheatEnabled(Cheats::CheatEnum::UnlockAllMissions)) return true;
    const bool* beaten = progressionData.MissionProgression.Find(missionID);
    return beaten && *beaten;
}

void ProgressionManager::RecordBeatMission(const std::string& missionID) {
    if (!HasBeatenMission(missionID)) Change().MissionProgression[missionID] = true;
}

bool ProgressionManager::CanPlayFreeplay() const {
    return HasBeatenMission(MissionManager::FIRST_MISSION_ID);
}

bool ProgressionManager::HasUnlockedCurrentBombClass() const {
    return RuleManager::Instance().GetManualVersion() == progressionData.LastUnlockedBombClass;
}

void ProgressionManager::RecordDisarmedComponent(ComponentTypeEnum type) {
    if (!MissionUtil::IsOwnSolvable(type) || std::ranges::count(progressionData.DisarmedComponentTypes, type) > 0)
        return;
    Change().DisarmedComponentTypes.push_back(type);
}

ProgressionData& ProgressionManager::Change() {
    saveRequired = true;
    return progressionData;
}

void ProgressionManager::LogSummary() const {
    const std::string& bombClass = progressionData.LastUnlockedBombClass;
    progressionLog.Info("Progression summary:");
    progressionLog.Info("Last Unlocked Bomb Classification: {0}", bombClass.empty() ? "(None)" : bombClass);
    if (progressionData.MissionProgression.empty()) progressionLog.Info("No mission progression found.");
    for (const auto& [id, beaten] : progressionData.MissionProgression)
        progressionLog.Info("MissionID: {0} Beaten: {1}", id, beaten);
    if (progressionData.DisarmedComponentTypes.empty()) progressionLog.Info("No disarmed components.");
    for (const ComponentTypeEnum type : progressionData.DisarmedComponentTypes)
        progressionLog.Info("Disarmed component: {0}", engine::NameOf(type));
}

}  // namespace game
