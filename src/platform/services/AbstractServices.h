#pragma once

#include <functional>
#include <memory>

#include "platform/services/LeaderboardMediator.h"
#include "platform/services/ModSourceEnum.h"

namespace engine {
class InputDevice;
}

namespace game {

struct LeaderboardEntry;
struct ModInfo;

/// The one door to a platform's online services. These answers are those of a platform that has none: no
/// leaderboards, no queue of achievements, and a user who is always there.
class AbstractServices {
public:
    /// Those of no platform, unless others were put in their place before.
    static AbstractServices& Instance();
    static void SetInstance(std::unique_ptr<AbstractServices> services);
    virtual ~AbstractServices() = default;

    /// The view of the leaderboards that the player chose last.
    bool LeaderboardsShowFriends;

    game::LeaderboardMediator& LeaderboardMediator() { return leaderboardMediator; }

    virtual void Initialize() {}
    virtual bool Initialized() const { return true; }
    /// The player's files have been read.
    virtual void UserLoadingComplete() {}
    /// A scene's game states have been made.
    virtual void OnDataLoaded() {}
    virtual void OnUpdate() {}

    virtual bool HasQueuedAchievements() const { return false; }
    /// Whether what was beaten earlier counts, or only what is beaten while the services listen.
    virtual bool AllowAchievementsFromSaveData() const { return true; }

    virtual bool LeaderboardsSupported() const { return false; }
    virtual bool LeaderboardsAvailable() const { return false; }
    virtual bool LeaderboardCreationSupported() const { return false; }  ///< for the missions of mods
    virtual bool SupportsGlobalAndFriendsLeaderboards() const { return true; }
    virtual bool UsePercentageRanks() const { return true; }
    virtual bool SupportsLeaderboardNameSelection() const { return false; }
    virtual void ShowUserInfo(const LeaderboardEntry&) {}
    /// Raises at most one of the request's events, now or later, and then calls the mediator's `RequestComplete`.
    virtual void ExecuteLeaderboardRequest(std::shared_ptr<LeaderboardRequest> request) {
        leaderboardMediator.RequestComplete(*request);
    }
    /// Whether they take several scores in one request, and how many.
    virtual bool SupportsSingleBulkLeaderboardSubmissionRequest() const { return false; }
    virtual int MaxSingleBulkLeaderboardSubmissionCount() const { return 0; }
    /// Whether unsent best times are sent without being asked for.
    virtual bool SupportsBulkLeaderboardSubmission() const { return false; }

    /// Where mods come from, beside the local folder.
    virtual ModSourceEnum GetModSource() const { return ModSourceEnum::Invalid; }
    virtual std::vector<std::string> GetModFolders() const { return {}; }
    /// Also those that have not arrived yet.
    virtual std::vector<ModInfo> GetSubscribedMods() const;
    virtual bool SupportsWorkshop() const { return false; }
    virtual void OnAllModsLoadComplete() {}

    virtual bool HasActiveUser() const { return true; }
    /// The device may be none.
    virtual bool IsInputDeviceValidForActiveUser(const engine::InputDevice*) const { return true; }
    /// Services that can be without an active user must call back with the outcome.
    virtual void RequestUserSignIn(std::function<void(bool)> /*onSignInRequestComplete*/) {}

protected:
    explicit AbstractServices(bool leaderboardDefaultFriends = true)
        : LeaderboardsShowFriends(leaderboardDefaultFriends) {}

private:
    game::LeaderboardMediator leaderboardMediator{*this};
};

}  // namespace game
