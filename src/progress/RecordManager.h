#pragma once

#include <memory>

#include "platform/files/SerializableDictionary.h"
#include "progress/GameRecord.h"

namespace game {

class Bomb;
struct Mission;

/// Keeps the record of the round being played, the most recent records and each mission's best, and turns the end of a
/// round into progression, stats and achievements.
class RecordManager {
public:
    using BestTimes = SerializableDictionary<std::string, std::shared_ptr<GameRecord>>;

    static constexpr std::size_t NUM_RECENT_RECORDS_TO_KEEP = 100;
    static constexpr const char* RECENT_RECORDS_FILENAME = "records.xml";
    static constexpr const char* BEST_TIME_RECORDS_FILENAME = "best_times.xml";

    static RecordManager& Instance();

    bool DisableBestRecords = false;
    std::vector<std::shared_ptr<GameRecord>> RecentRecords;  ///< newest first

    void Initialize();
    bool Initialized() const { return initialized; }
    /// Saves what has changed, and has the next `Initialize` read the files again. What can't be saved stays.
    void ClearCurrentUser();
    /// Writes each file that was read and has changed since.
    void WriteRecordsSaveData();
    /// Adds what another game has saved since the files were read. This game's rounds count as newer.
    void JoinSaveData();

    void StartNewRound(const Mission& mission, const Bomb& bomb, const std::optional<FreeplaySettings>& freeplay);
    /// The same for a bomb that is known by its seed and its components.
    void StartNewRound(const Mission& mission, int seed, std::vector<ComponentTypeEnum> components,
                       const std::optional<FreeplaySettings>& freeplay);
    // These do nothing before the first round.
    /// Makes room for those of another bomb, or the report could not name the last one.
    void ExpectStrikes(int count);
    void RecordStrike(const StrikeSource& source);
    void RecordModulePass();
    void SetResult(GameResultEnum result, float timeElapsed, float realTimeElapsed);
    /// Draws the consequences of the result, only once for each round. It writes no file.
    void FinalizeRound();

    /// Counts the beaten missions of each section anew.
    void UpdateSectionStats() const;

    /// Of the round being played, or of the last one.
    std::shared_ptr<GameRecord> GetCurrentRecord() const { return currentRecord; }
    std::shared_ptr<GameRecord> GetBestRecordForMission(const std::string& missionID) const;
    bool IsBestRecord(const GameRecord& record) const;

    void RecordLeaderboardSubmission(const std::string& missionID);
    void RecordLeaderboardRank(const std::string& missionID, int rank);

private:
    void TakeRecentRecords(std::optional<std::vector<std::shared_ptr<GameRecord>>> loaded);
    void TakeBestTimes(std::optional<BestTimes> loaded);
    void EnforceRecordLimit();
    void UpdateBestTime(const std::shared_ptr<GameRecord>& record);
    std::vector<std::shared_ptr<GameRecord>> RecordsSinceReading() const;
    void UpdateStats() const;
    std::shared_ptr<GameRecord> BestRecordToMark(const char* operation, const std::string& missionID) const;
    void LogSummary() const;

    std::shared_ptr<GameRecord> currentRecord;
    bool isFinalized = false;  ///< the current record's round
    BestTimes bestTimeRecordDictionary;
    int highestRecordID = 0;
    int highestRecordIDRead = 0;  ///< those above it were made by this game
    bool initialized = false;
    bool recordsSaveRequired = false;
    bool bestTimeSaveRequired = false;
};

}  // namespace game
