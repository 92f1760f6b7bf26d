#include "platform/services/LeaderboardCommon.h"

#include <algorithm>
#include <cmath>

#include "progress/missions/MissionManager.h"

namespace game {

void LeaderboardCommon::SortAndTrimEntries(std::vector<LeaderboardEntry>& entries) {
    std::ranges::stable_sort(entries, [](const LeaderboardEntry& a, const LeaderboardEntry& b) {
        return std::tie(a.Rank, b.Score, b.IsMe) < std::tie(b.Rank, a.Score, a.IsMe);
    });
    if (std::ssize(entries) <= MAX_LEADERBOARD_ENTRIES_TO_SHOW) return;

    int own = 0;
    for (int i = 0; i < std::ssize(entries); ++i)
        if (entries[i].IsMe) own = i;
    entries.erase(entries.begin(), entries.begin() + std::max(own - MAX_LEADERBOARD_ENTRIES_TO_SHOW / 2, 0));
    if (std::ssize(entries) > MAX_LEADERBOARD_ENTRIES_TO_SHOW) entries.resize(MAX_LEADERBOARD_ENTRIES_TO_SHOW);
}

bool LeaderboardCommon::IsScoreValid(std::int64_t score, const std::string& missionID) {
    const auto mission = MissionManager::Instance().GetMission(missionID);
    return mission && score <= std::llrint(mission->GeneratorSetting.TimeLimit * 1000.0);
}

}  // namespace game
