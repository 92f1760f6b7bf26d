#pragma once

namespace game {

/// Stands between those who ask for leaderboards and the platform's services.
class LeaderboardMediator {
public:
    /// Set by test runs, whose scores must not reach a leaderboard.
    bool DisableLeaderboardRequests = false;
};

}  // namespace game
