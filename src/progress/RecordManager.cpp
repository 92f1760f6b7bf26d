#include "progress/RecordManager.h"

#include "core/Bomb.h"
#include "core/BombComponent.h"
#include "engine/log/Logger.h"
#include "platform/files/AbstractFileUtility.h"
#include "platform/services/AbstractServices.h"
#include "progress/ProgressionManager.h"
#include "progress/StatsManager.h"
#include "progress/missions/MissionManager.h"
#include "progress/tournaments/TournamentManager.h"

namespace game {
namespace {

using Records = std::vector<std::shared_ptr<GameRecord>>;

const engine::Logger recordLog("RecordManager");

void UpdateSectionStat(int sectionIndex) {
    if (sectionIndex < 1 || sectionIndex > std::ssize(StatsIDs::SECTION_STATS)) return;
    const int beaten = MissionManager::Instance().GetSectionCompleteness(sectionIndex).Beaten;
    StatsManager::Instance().ReplaceStatValue(StatsIDs::SECTION_STATS[sectionIndex - 1], beaten);
}

/// Of two records of one mission, which may be a mod's that is not there now.
bool IsFaster(const GameRecord& record, const GameRecord& other) {
    if (record.FreeplaySettings || other.FreeplaySettings) return record.TimeRemaining() > other.TimeRemaining();
    return record.TimeElapsed < other.TimeElapsed;
}

void CountUp(int& counter) {
    if (counter < std::numeric_limits<int>::max()) ++counter;
}

}  // namespace

RecordManager& RecordManager::Instance() {
    static RecordManager instance;
    return instance;
}

void RecordManager::Initialize() {
    if (initialized) return;
    recordLog.Info("Loading records from {0}...", RECENT_RECORDS_FILENAME);
    AbstractFileUtility::Instance().LoadFile<Records>(RECENT_RECORDS_FILENAME, true, [this](auto records) {
        TakeRecentRecords(std::move(records));
        recordLog.Info("Loading best time records from {0}...", BEST_TIME_RECORDS_FILENAME);
        AbstractFileUtility::Instance().LoadFile<BestTimes>(BEST_TIME_RECORDS_FILENAME, true, [this](auto bestTimes) {
            TakeBestTimes(std::move(bestTimes));
            recordsSaveRequired = bestTimeSaveRequired = false;
            highestRecordIDRead = highestRecordID;
            initialized = true;
            LogSummary();
        });
    });
}

void RecordManager::TakeRecentRecords(std::optional<Records> loaded) {
    if (!loaded) recordLog.Info("No records found.");
    RecentRecords = std::move(loaded).value_or(Records());
    std::erase(RecentRecords, nullptr);
    EnforceRecordLimit();
    highestRecordID = RecentRecords.empty() ? 0 : RecentRecords.front()->RecordID;

    const auto isInvalid = [](const auto& record) { return record->MissionID == Mission::INVALID_MISSION_ID; };
    if (const auto removed = std::erase_if(RecentRecords, isInvalid))
        recordLog.Info("Removed {0} invalid records.", removed);
}

void RecordManager::TakeBestTimes(std::optional<BestTimes> loaded) {
    if (!loaded) recordLog.Info("No best time records found.");
    bestTimeRecordDictionary = std::move(loaded).value_or(BestTimes());
    bestTimeRecordDictionary.RemoveIf([](const auto& entry) { return !entry.second; });
    // A best time can outlive the file of recent records, and no new round may pass for it.
    for (const auto& [id, best] : bestTimeRecordDictionary) highestRecordID = std::max(highestRecordID, best->RecordID);
}

void RecordManager::ClearCurrentUser() {
    recordLog.Debug("Clearing initialized flag as the user has changed.");
    WriteRecordsSaveData();
    initialized &= recordsSaveRequired || bestTimeSaveRequired;
}

void RecordManager::WriteRecordsSaveData() {
    if (!initialized) return;
    AbstractFileUtility& files = AbstractFileUtility::Instance();
    files.SaveIfRequired(RECENT_RECORDS_FILENAME, RecentRecords, recordsSaveRequired);
    files.SaveIfRequired(BEST_TIME_RECORDS_FILENAME, bestTimeRecordDictionary, bestTimeSaveRequired);
}

Records RecordManager::RecordsSinceReading() const {
    Records records = RecentRecords;
    for (const auto& [id, best] : bestTimeRecordDictionary)
        if (std::ranges::count(records, best) == 0) records.push_back(best);
    std::erase_if(records, [this](const auto& record) { return record->RecordID <= highestRecordIDRead; });
    std::ranges::stable_sort(records, {}, &GameRecord::RecordID);
    return records;
}

void RecordManager::JoinSaveData() {
    if (!initialized) return;
    AbstractFileUtility& files = AbstractFileUtility::Instance();
    const Records ownRecords = RecordsSinceReading();
    const BestTimes ownBestTimes = bestTimeRecordDictionary;
    files.LoadFile<Records>(RECENT_RECORDS_FILENAME, true, [&](auto records) {
        if (records) TakeRecentRecords(std::move(records));
    });
    files.LoadFile<BestTimes>(BEST_TIME_RECORDS_FILENAME, true, [&](auto bestTimes) {
        if (bestTimes) TakeBestTimes(std::move(bestTimes));
    });
    highestRecordID = std::max(highestRecordID, highestRecordIDRead);
    for (const auto& record : ownRecords) {
        CountUp(highestRecordID);
        record->RecordID = highestRecordID;
        if (std::ranges::count(RecentRecords, record) == 0) RecentRecords.push_back(record);
    }
    EnforceRecordLimit();
    for (const auto& [id, best] : ownBestTimes) UpdateBestTime(best);
    recordsSaveRequired = bestTimeSaveRequired = true;
}

void RecordManager::StartNewRound(const Mission& mission, const Bomb& bomb,
                                  const std::optional<FreeplaySettings>& freeplay) {
    std::vector<ComponentTypeEnum> components;
    for (const auto& component : bomb.BombComponents)
        if (component->ComponentType != ComponentTypeEnum::Empty) components.push_back(component->ComponentType);
    StartNewRound(mission, bomb.Seed, std::move(components), freeplay);
}

void RecordManager::StartNewRound(const Mission& mission, int seed, std::vector<ComponentTypeEnum> components,
                                  const std::optional<FreeplaySettings>& freeplay) {
    if (currentRecord) WriteRecordsSaveData();
    CountUp(highestRecordID);
    currentRecord = std::make_shared<GameRecord>(GameRecord{.RecordID = highestRecordID,
                                                            .Seed = seed,
                                                            .Components = std::move(components),
                                                            .MissionID = mission.ID,
                                                            .FreeplaySettings = freeplay});
    currentRecord->Strikes.resize(std::max(mission.GeneratorSetting.NumStrikes, 0));
    RecentRecords.insert(RecentRecords.begin(), currentRecord);
    EnforceRecordLimit();
    isFinalized = false;
}

void RecordManager::EnforceRecordLimit() {
    std::ranges::stable_sort(RecentRecords, std::greater(), &GameRecord::RecordID);
    if (RecentRecords.size() > NUM_RECENT_RECORDS_TO_KEEP) RecentRecords.resize(NUM_RECENT_RECORDS_TO_KEEP);
}

void RecordManager::ExpectStrikes(int count) {
    if (currentRecord) currentRecord->Strikes.resize(currentRecord->Strikes.size() + std::max(count, 0));
}

void RecordManager::RecordStrike(const StrikeSource& source) {
    // A mod may cause another as the bomb explodes, and the report names the last.
    const bool isOver = currentRecord && currentRecord->Result == GameResultEnum::ExplodedDueToStrikes;
    if (currentRecord && !isOver) currentRecord->AddStrike(source);
}

void RecordManager::RecordModulePass() {
    if (currentRecord) CountUp(currentRecord->ModuleSolveCount);
}

void RecordManager::SetResult(GameResultEnum result, float timeElapsed, float realTimeElapsed) {
    if (!currentRecord) return;
    currentRecord->Result = result;
    currentRecord->TimeElapsed = timeElapsed;
    currentRecord->RealTimeElapsed = realTimeElapsed;
    recordsSaveRequired = true;
}

void RecordManager::FinalizeRound() {
    if (!currentRecord || std::exchange(isFinalized, true)) return;
    if (currentRecord->Result == GameResultEnum::Defused) {
        ProgressionManager::Instance().RecordBeatMission(currentRecord->MissionID);
        if (!DisableBestRecords) UpdateBestTime(currentRecord);
        if (currentRecord->MissionID == MissionManager::FIRST_MISSION_ID)
            StatsManager::Instance().RecordAchievementUnlock(StatsIDs::ACHIEVEMENT_ID_FIRST_BOMB);
    }
    UpdateStats();
    if (TournamentManager::Instance().IsActive) TournamentManager::Instance().RecordGameResult(currentRecord);
}

void RecordManager::UpdateBestTime(const std::shared_ptr<GameRecord>& record) {
    std::shared_ptr<GameRecord>& best = bestTimeRecordDictionary[record->MissionID];
    if (best && !IsFaster(*record, *best)) return;
    best = record;
    bestTimeSaveRequired = true;
}

void RecordManager::UpdateSectionStats() const {
    for (int section = 1; section <= std::ssize(StatsIDs::SECTION_STATS); ++section) UpdateSectionStat(section);
}

void RecordManager::UpdateStats() const {
    const GameResultEnum result = currentRecord->Result;
    if (AbstractServices::Instance().AllowAchievementsFromSaveData()) {
        UpdateSectionStats();
    } else if (result == GameResultEnum::Defused) {
        UpdateSectionStat(MissionManager::Instance().GetSectionIndexForMission(currentRecord->MissionID));
    }

    if (result == GameResultEnum::Defused) StatsManager::Instance().RecordStatChange(StatsIDs::STAT_BOMBS_DEFUSED, 1);
    if (result == GameResultEnum::ExplodedDueToStrikes || result == GameResultEnum::ExplodedDueToTime)
        StatsManager::Instance().RecordStatChange(StatsIDs::STAT_BOMBS_EXPLODED, 1);
}

std::shared_ptr<GameRecord> RecordManager::GetBestRecordForMission(const std::string& missionID) const {
    const auto* best = initialized ? bestTimeRecordDictionary.Find(missionID) : nullptr;
    return best ? *best : nullptr;
}

bool RecordManager::IsBestRecord(const GameRecord& record) const {
    const auto best = GetBestRecordForMission(record.MissionID);
    return best && best->RecordID == record.RecordID;
}

void RecordManager::RecordLeaderboardSubmission(const std::string& missionID) {
    const auto best = BestRecordToMark("RecordLeaderboardSubmission", missionID);
    if (!best || best->SubmittedToLeaderboard()) return;
    best->LeaderboardRank = GameRecord::LEADERBOARD_RANK_SUBMITTED_RANK_UNKNOWN;
    bestTimeSaveRequired = true;
}

void RecordManager::RecordLeaderboardRank(const std::string& missionID, int rank) {
    const auto best = BestRecordToMark("RecordLeaderboardRank", missionID);
    if (!best) return;
    best->LeaderboardRank = rank;
    bestTimeSaveRequired = true;
}

std::shared_ptr<GameRecord> RecordManager::BestRecordToMark(const char* operation, const std::string& missionID) const {
    auto best = GetBestRecordForMission(missionID);
    if (!best)
        recordLog.Error("Tried to {0} for missionID {1} but there is no best record for that mission", operation,
                        missionID);
    return best;
}

void RecordManager::LogSummary() const {
    if (!recordLog.IsEnabled(engine::LogLevel::Info)) return;
    const auto count = [this](GameResultEnum result) {
        return std::ranges::count(RecentRecords, result, &GameRecord::Result);
    };
    recordLog.Info("{0} recent records found:", RecentRecords.size());
    for (const auto& record : RecentRecords) recordLog.Info("{0}", record->ToString());
    recordLog.Info("Recent Record Summary: Success: {0} ExplodeDueToStrikes: {1} ExplodeDueToTime: {2}",
                   count(GameResultEnum::Defused), count(GameResultEnum::ExplodedDueToStrikes),
                   count(GameResultEnum::ExplodedDueToTime));
    recordLog.Info("{0} Best Time records found:", bestTimeRecordDictionary.size());
    for (const auto& [id, best] : bestTimeRecordDictionary) recordLog.Info("{0}", best->ToString());
}

}  // namespace game
