#include "progress/StatsManager.h"

#include <ctime>

#include "engine/data/Base64.h"
#include "engine/data/Xml.h"
#include "engine/log/Logger.h"
#include "platform/files/AbstractFileUtility.h"
#include "platform/files/FileUtilityHelper.h"

namespace game {
namespace {

const engine::Logger statsLog("StatsManager");

template <class Info, std::size_t SIZE>
const Info& Lookup(const Info (&table)[SIZE], const std::string& id) {
    const Info* found = std::ranges::find(table, id, &Info::ID);
    if (found == std::end(table)) throw std::invalid_argument("There is no stat or achievement \"" + id + "\"");
    return *found;
}

std::string LocalTimeText() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    char text[32];
    std::string time(text, std::strftime(text, sizeof text, "%FT%T%z", localtime_r(&now, &local)));
    return time.insert(time.size() - 2, ":");
}

/// The other stats follow from the progression.
constexpr std::array COUNTS = {StatsIDs::STAT_STRIKES, StatsIDs::STAT_MODULES_DISARMED, StatsIDs::STAT_BOMBS_EXPLODED,
                               StatsIDs::STAT_BOMBS_DEFUSED};

int ValueOf(const Stats& stats, const std::string& statID) {
    const StatData* data = stats.StatsData.Find(statID);
    return data ? data->IntValue : 0;
}

std::optional<Stats> Decode(const std::string& text) {
    try {
        return engine::FromXmlText<Stats>(engine::DecodeBase64(text));
    } catch (const std::exception& failure) {
        statsLog.Warn("Failed to load stats because of {0}", failure.what());
        FileUtilityHelper::SetAside(StatsManager::STATS_FILENAME, failure.what());
        return std::nullopt;
    }
}

}  // namespace

StatsManager& StatsManager::Instance() {
    static StatsManager instance;
    return instance;
}

void StatsManager::Initialize() {
    if (initialized) return;
    statsLog.Info("Loading stats from {0}...", STATS_FILENAME);
    AbstractFileUtility::Instance().LoadFile<std::string>(STATS_FILENAME, true, [this](auto text) {
        if (!text) statsLog.Info("No stats found.");
        statsRead = stats = (text ? Decode(*text) : std::nullopt).value_or(Stats());
        saveRequired = false;
        initialized = true;
        LogSummary();
    });
}

void StatsManager::WriteStatsSaveData() {
    OnSyncWithServers();
    if (!initialized || !saveRequired || !FileUtilityHelper::CanSave()) return;
    const std::string text = engine::EncodeBase64(engine::ToXmlText(stats));
    AbstractFileUtility::Instance().SaveIfRequired(STATS_FILENAME, text, saveRequired);
}

void StatsManager::JoinSaveData() {
    if (!initialized) return;
    AbstractFileUtility::Instance().LoadFile<std::string>(STATS_FILENAME, true, [this](auto text) {
        saveRequired = true;
        std::optional<Stats> other = text ? Decode(*text) : std::nullopt;
        if (!other) return;
        const Stats own = std::exchange(stats, std::move(*other));
        for (const char* id : COUNTS)
            if (const std::int64_t counted = std::int64_t{ValueOf(own, id)} - ValueOf(statsRead, id))
                Store(id, ValueOf(stats, id) + counted);
        for (const auto& [id, unlocked] : own.AchievementsData) stats.AchievementsData.emplace(id, unlocked);
    });
}

void StatsManager::RecordStatChange(const std::string& statID, int delta) {
    Store(statID, std::int64_t{GetStatIntValue(statID)} + delta);
}

void StatsManager::ReplaceStatValue(const std::string& statID, int newValue) {
    Store(statID, newValue);
}

void StatsManager::Store(const std::string& statID, std::int64_t value) {
    if (DisableStatChanges) return;
    const StatInfo& info = Lookup(StatsIDs::StatInfo, statID);
    const StatData stored{static_cast<int>(std::clamp<std::int64_t>(value, info.MinInt, info.MaxInt))};
    const int old = std::exchange(stats.StatsData[statID], stored).IntValue;
    saveRequired = true;
    OnStatChanged(statID, stored);
    statsLog.Info("Stat '{0}' changed from {1} to {2}", statID, old, stored.IntValue);

    const AchievementInfo* achievement = StatsIDs::StatAchievementMapping(statID);
    if (achievement && achievement->StatUnlockValue <= stored.IntValue)
        AnnounceUnlock(std::string(achievement->ID), old < achievement->StatUnlockValue);
}

void StatsManager::RecordAchievementUnlock(const std::string& achievementID) {
    if (DisableStatChanges) return;
    if (Lookup(StatsIDs::AchievementInfo, achievementID).Type != AchievementType::OneTime) {
        statsLog.Error(
            "Attempting to unlock achievement that is not AchievementType.OneTime. ID: {0}\n"
            "This achievement type should likely be tracked by stats changes instead.",
            achievementID);
        return;
    }
    const bool firstUnlock = stats.AchievementsData.emplace(achievementID, {LocalTimeText()}).second;
    saveRequired |= firstUnlock;
    AnnounceUnlock(achievementID, firstUnlock);
}

void StatsManager::AnnounceUnlock(const std::string& achievementID, bool firstUnlock) const {
    OnAchievementUnlocked(achievementID, firstUnlock);
    statsLog.Info("Achievement '{0}' unlocked! ({1})", achievementID,
                  firstUnlock ? "first unlock" : "NOT first unlock");
}

int StatsManager::GetStatIntValue(const std::string& statID) const {
    return ValueOf(stats, statID);
}

std::optional<StatData> StatsManager::GetDataForID(const std::string& statID) const {
    const StatData* data = stats.StatsData.Find(statID);
    return data ? std::optional(*data) : std::nullopt;
}

bool StatsManager::GetAchievementUnlocked(const std::string& achievementID) const {
    return stats.AchievementsData.Find(achievementID) != nullptr;
}

void StatsManager::LogSummary() const {
    statsLog.Info("Recorded Stats:");
    for (const auto& [id, data] : stats.StatsData) statsLog.Info("{0}: IntValue: {1}", id, data.IntValue);
    statsLog.Info("Recorded Achievements:");
    for (const auto& [id, data] : stats.AchievementsData) statsLog.Info("{0}: unlocked at {1}", id, data.TimeUnlocked);
}

}  // namespace game
