#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>

#include "engine/scene/Event.h"
#include "platform/files/SerializableDictionary.h"
#include "progress/StatsIDs.h"

namespace game {

struct StatData {
    int IntValue = 0;

    BOOST_DESCRIBE_CLASS(StatData, (), (IntValue), (), ())
};

struct AchievementData {
    std::string TimeUnlocked;  ///< local time, such as "2026-03-01T18:45:07+01:00"

    BOOST_DESCRIBE_CLASS(AchievementData, (), (TimeUnlocked), (), ())
};

struct Stats {
    SerializableDictionary<std::string, StatData> StatsData;
    SerializableDictionary<std::string, AchievementData> AchievementsData;

    BOOST_DESCRIBE_CLASS(Stats, (), (StatsData, AchievementsData), (), ())
};

/// Counts the player's lifetime stats and raises the achievements that follow from them. To record under an identifier
/// that is not in the tables of `StatsIDs` is a mistake in code, and throws.
class StatsManager {
public:
    static constexpr const char* STATS_FILENAME = "stats.xml";

    static StatsManager& Instance();

    engine::Event<void(const std::string& statID, const StatData& data)> OnStatChanged;
    engine::Event<void(const std::string& achievementID, bool firstUnlock)> OnAchievementUnlocked;
    engine::Event<void()> OnSyncWithServers;
    engine::Event<void()> OnDisplayAchievements;
    bool DisableStatChanges = false;

    void Initialize();
    bool Initialized() const { return initialized; }
    /// Writes nothing unless the file was read and something has changed since.
    void WriteStatsSaveData();
    /// Adds what this game has counted to what another one has saved since the file was read.
    void JoinSaveData();

    void RecordStatChange(const std::string& statID, int delta);
    /// The value is held within the stat's range.
    void ReplaceStatValue(const std::string& statID, int newValue);
    /// For `OneTime` achievements only.
    void RecordAchievementUnlock(const std::string& achievementID);
    void DisplayNewAchievements() const { OnDisplayAchievements(); }

    int GetStatIntValue(const std::string& statID) const;
    std::optional<StatData> GetDataForID(const std::string& statID) const;
    bool GetAchievementUnlocked(const std::string& achievementID) const;

private:
    void Store(const std::string& statID, std::int64_t value);
    void AnnounceUnlock(const std::string& achievementID, bool firstUnlock) const;
    void LogSummary() const;

    Stats stats;
    Stats statsRead;  ///< as the file had them
    bool initialized = false;
    bool saveRequired = false;
};

}  // namespace game
