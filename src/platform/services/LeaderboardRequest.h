#pragma once

#include <map>
#include <optional>

#include "engine/scene/Event.h"
#include "platform/services/LeaderboardCommon.h"

namespace game {

/// Something asked of the leaderboards through the `LeaderboardMediator`. The services answer through its events, once
/// or not at all. A mission's leaderboard has the mission's identifier for a name.
class LeaderboardRequest {
public:
    // Errors are told as terms.
    static constexpr const char* LEADERBOARD_ERROR_LOAD = "BombBinder/leaderboard_error_load";
    static constexpr const char* LEADERBOARD_ERROR_LOAD_NO_INTERNET = "BombBinder/leaderboard_error_load_no_internet";
    static constexpr const char* LEADERBOARD_ERROR_SUBMIT = "BombBinder/leaderboard_error_submit";
    static constexpr const char* LEADERBOARD_ERROR_SUBMIT_NO_INTERNET =
        "BombBinder/leaderboard_error_submit_no_internet";

    virtual ~LeaderboardRequest() = default;

    const std::string MissionID;
    const bool UserInteraction;  ///< the player asked for it

    /// Only to be compared. None once the response is ignored.
    const void* Caller() const { return caller; }
    bool ResponseIgnored() const { return responseIgnored; }
    /// None of its events is raised from now on.
    void IgnoreResponse();

protected:
    LeaderboardRequest(const void* from, std::string missionID, bool userInteraction)
        : MissionID(std::move(missionID)), UserInteraction(userInteraction), caller(from) {}

    template <class Event, class... Args>
    void Respond(const Event& event, const Args&... args) const {
        if (!responseIgnored) event(args...);
    }

private:
    const void* caller;
    bool responseIgnored = false;
};

/// Reads the rows round the player's own, after writing a new score if it has one.
class LeaderboardListRequest : public LeaderboardRequest {
public:
    LeaderboardListRequest(const void* from, std::string missionID, bool friendsOnly, std::optional<int> newScore,
                           bool userInteraction)
        : LeaderboardRequest(from, std::move(missionID), userInteraction),
          FriendsOnly(friendsOnly),
          SubmitScore(newScore.has_value()),
          NewScore(newScore.value_or(0)) {}

    const bool FriendsOnly;
    const bool SubmitScore;
    const int NewScore;
    engine::Event<void(const std::vector<LeaderboardEntry>& entries, int totalNumberOnServer)> OnRecievedLeaderboard;
    engine::Event<void(const std::string& locTerm)> OnLeaderboardError;

    void RecievedLeaderboard(const std::vector<LeaderboardEntry>& entries, int totalNumberOnServer) const {
        Respond(OnRecievedLeaderboard, entries, totalNumberOnServer);
    }
    void LeaderboardError(const std::string& locTerm) const { Respond(OnLeaderboardError, locTerm); }
};

class LeaderboardSubmitRequest : public LeaderboardRequest {
public:
    LeaderboardSubmitRequest(const void* from, std::string missionID, int newScore, bool userInteraction)
        : LeaderboardRequest(from, std::move(missionID), userInteraction), NewScore(newScore) {}

    const int NewScore;
    engine::Event<void()> OnSubmitComplete;
    engine::Event<void()> OnLeaderboardError;

    void SubmitComplete() const { Respond(OnSubmitComplete); }
    void LeaderboardError() const { Respond(OnLeaderboardError); }
};

/// Writes several scores in one call. It has no mission of its own.
class LeaderboardBulkSubmitRequest : public LeaderboardRequest {
public:
    LeaderboardBulkSubmitRequest(const void* from, std::map<std::string, int> missionIDsToScores, bool userInteraction)
        : LeaderboardRequest(from, {}, userInteraction), MissionIDsToScores(std::move(missionIDsToScores)) {}

    const std::map<std::string, int> MissionIDsToScores;
    engine::Event<void(const std::vector<std::string>& failedMissionIDs)> OnSubmitComplete;

    void SubmitComplete(const std::vector<std::string>& failedMissionIDs) const {
        Respond(OnSubmitComplete, failedMissionIDs);
    }
};

}  // namespace game
