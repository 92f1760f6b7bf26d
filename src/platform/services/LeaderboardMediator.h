#pragma once

#include <list>
#include <memory>

namespace game {

class AbstractServices;
class LeaderboardRequest;

/// Queues the requests for leaderboards, and hands them to the platform's services one at a time.
class LeaderboardMediator {
public:
    explicit LeaderboardMediator(AbstractServices& executor) : services(executor) {}

    /// Set by test runs, whose scores must not reach a leaderboard. Requests then vanish.
    bool DisableLeaderboardRequests = false;

    /// The answer may come inside the call.
    void MakeRequest(std::shared_ptr<LeaderboardRequest> request);
    /// The services end every request with one call of this, after its response.
    void RequestComplete(LeaderboardRequest& request);
    /// That caller's requests still reach the services, but in silence.
    void IgnoreAllResponses(const void* caller) const;

private:
    void TryExecuteRequest();

    AbstractServices& services;
    std::list<std::shared_ptr<LeaderboardRequest>> requests;
    std::shared_ptr<LeaderboardRequest> currentRequest;
};

}  // namespace game
