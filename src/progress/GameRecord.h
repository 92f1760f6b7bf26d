#pragma once

#include <vector>

#include "progress/FreeplaySettings.h"
#include "progress/StrikeSource.h"

namespace game {

BOOST_DEFINE_ENUM_CLASS(GameResultEnum, Incomplete, ExplodedDueToStrikes, ExplodedDueToTime, Defused, Quit)

/// The story of one round: which bomb, how it ended, and every strike on the way.
struct GameRecord {
    static constexpr int LEADERBOARD_RANK_NOT_SUBMITTED = 0;
    static constexpr int LEADERBOARD_RANK_SUBMITTED_RANK_UNKNOWN = -1;

    int RecordID = 0;
    GameResultEnum Result = GameResultEnum::Incomplete;
    int Seed = 0;
    std::vector<ComponentTypeEnum> Components;  ///< the timer too, but no fillers
    std::string MissionID;
    int ModuleSolveCount = 0;
    std::optional<game::FreeplaySettings> FreeplaySettings;
    float TimeElapsed = 0;  ///< seconds of bomb time, which strikes speed up
    int LeaderboardRank = LEADERBOARD_RANK_NOT_SUBMITTED;
    float RealTimeElapsed = 0;
    std::vector<std::optional<StrikeSource>> Strikes;  ///< a slot for each strike allowed, filled in order

    /// A strike beyond the last slot is dropped.
    void AddStrike(const StrikeSource& source);
    int GetStrikeCount() const;

    /// Seconds; 0 for a mission that no longer exists.
    float TimeRemaining() const;
    /// The time remaining in whole milliseconds.
    int LeaderboardScore() const;
    bool SubmittedToLeaderboard() const { return LeaderboardRank != LEADERBOARD_RANK_NOT_SUBMITTED; }
    /// One line for the log.
    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(GameRecord, (),
                         (RecordID, Result, Seed, Components, MissionID, ModuleSolveCount, FreeplaySettings,
                          TimeElapsed, LeaderboardRank, RealTimeElapsed, Strikes),
                         (), ())
};

}  // namespace game
