#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game {

/// One row of a mission's leaderboard.
struct LeaderboardEntry {
    int Rank = 0;
    int Score = 0;  ///< milliseconds that were left
    bool IsMe = false;
    std::string Name;
    std::string UserID;  ///< where the services can show a player
};

class LeaderboardCommon {
public:
    static constexpr int MAX_LEADERBOARD_ENTRIES_TO_SHOW = 9;
    static constexpr int MAX_NAME_LENGTH = 16;

    /// Leaves a page of them, with at most four above the player's own.
    static void SortAndTrimEntries(std::vector<LeaderboardEntry>& entries);
    /// The mission exists, and has at least that much time.
    static bool IsScoreValid(std::int64_t score, const std::string& missionID);
};

}  // namespace game
