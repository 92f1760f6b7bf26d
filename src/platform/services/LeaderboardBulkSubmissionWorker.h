#pragma once

#include <deque>
#include <memory>
#include <string>

namespace game {

/// Sends every best time that no leaderboard has yet. Only the request that it waits for keeps it alive, so it ends
/// with an error, and with a request that gets no answer.
class LeaderboardBulkSubmissionWorker : public std::enable_shared_from_this<LeaderboardBulkSubmissionWorker> {
public:
    /// Makes a worker, and starts it.
    static void SubmitAllUnreportedScores();

private:
    void MakeNextSubmitRequest();
    /// From the front of the list, so many at once.
    void SubmitSeveral(int maxCount);
    /// From its back.
    void SubmitOne();

    std::deque<std::string> remainingMissionIDs;
};

}  // namespace game
