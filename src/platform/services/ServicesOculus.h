#pragma once

#include "platform/services/AbstractServices.h"
#include "platform/services/IOnlinePlatform.h"

namespace game {

class LeaderboardListRequest;

/// Leaderboards for the game's own missions, over an online platform. No device makes one: docs/leaderboards.md.
class ServicesOculus : public AbstractServices {
public:
    explicit ServicesOculus(std::unique_ptr<IOnlinePlatform> online) : platform(std::move(online)) {}

    /// Quits the game when the platform cannot be started.
    void Initialize() override;
    void OnUpdate() override { platform->RunCallbacks(); }

    bool LeaderboardsSupported() const override { return true; }
    bool LeaderboardsAvailable() const override { return platform->IsInitialized(); }
    bool SupportsBulkLeaderboardSubmission() const override { return true; }
    /// A list is read after the new score, or else the player's best, has been written.
    void ExecuteLeaderboardRequest(std::shared_ptr<LeaderboardRequest> request) override;

private:
    using Failure = IOnlinePlatform::Failure;

    void OnReceivedLoggedInUser(const Failure& failure, const IOnlinePlatform::User& user);

    void ExecuteList(const LeaderboardListRequest& request);
    void ExecuteSubmit(int score);
    void Upload(int score);
    void OnLeaderboardUploaded(const Failure& failure, int score);
    void DownloadLeaderboardEntries(bool friendsOnly, int totalCount);
    void OnLeaderboardScoresDownloaded(const Failure& failure, const IOnlinePlatform::EntryList& list, bool friendsOnly,
                                       int totalCount);
    std::vector<LeaderboardEntry> RowsOf(const IOnlinePlatform::EntryList& list) const;

    /// Completes the current request if nobody waits for it, unless it is a list that also submits a score.
    bool AbortIfIgnored();
    /// Raises the current request's error, and completes it.
    void Fail(const char* locTerm);
    void IgnoreLeaderboardRequest(LeaderboardRequest& request) { LeaderboardMediator().RequestComplete(request); }
    void LeaderboardRequestCompleted();
    template <class Request>
    const Request* Current() const {
        return dynamic_cast<const Request*>(currentLeaderboardRequest.get());
    }

    std::unique_ptr<IOnlinePlatform> platform;
    bool initialized = false;
    std::shared_ptr<LeaderboardRequest> currentLeaderboardRequest;
    std::optional<IOnlinePlatform::User> currentUser;
};

}  // namespace game
