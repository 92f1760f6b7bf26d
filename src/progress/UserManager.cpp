#include "progress/UserManager.h"

#include "engine/log/Logger.h"
#include "flow/loading/AbstractSceneLoader.h"
#include "flow/loading/LoadingManager.h"
#include "input/PlayerController.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/ProgressionManager.h"
#include "progress/RecordManager.h"

namespace game {
namespace {

const engine::Logger userLog("UserManager");

std::optional<UserManager> instance;

std::string NameOf(const std::optional<User>& user) {
    return user ? user->Name : "null";
}

std::string QuotedNameOf(const std::optional<User>& user) {
    return user ? '"' + user->Name + '"' : "null";
}

}  // namespace

void UserManager::Initialize() {
    if (instance) return;
    instance.emplace();
    userLog.Debug("Initialized UserManager");
}

UserManager* UserManager::Instance() {
    return instance ? &*instance : nullptr;
}

void UserManager::RequestReturnToEngagementScreen() {
    userLog.Info("RequestReturnToEngagementScreen");
    if (!AbstractPlatformUtil::Instance().GetSceneLoader().IsLoading()) return DoReturnToEngagement();
    userLog.Info(
        "Scene load currently in progress. Setting flag and waiting for load to complete before returning to "
        "engagement screen.");
    isReturnToEngagementPending = true;
}

void UserManager::DoReturnToEngagement() {
    AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    if (platform.GetSceneLoader().IsLoading()) {
        userLog.Warn(
            "Tried to perform a scene load to return to engagement screen, but a load is already in progress.");
        return;
    }
    userLog.Info("DoReturnToEngagement");
    isReturnToEngagementPending = false;
    platform.GetSceneLoader().LoadScene("preloadingScene");
    if (platform.PlayerController) platform.PlayerController->ResetView();
    ProgressionManager::Instance().ClearCurrentUser();
    RecordManager::Instance().ClearCurrentUser();
}

void UserManager::ChangeUser(std::optional<User> user) {
    userLog.Info("ChangeUser: old: {0} new: {1}", QuotedNameOf(currentUser), QuotedNameOf(user));
    const bool hadUser = std::exchange(currentUser, std::move(user)).has_value();
    OnUserChanged(CurrentUser());
    if (!hadUser) return;
    if (LoadingManager::IsAwaitingUserAtEngagementScreen) {
        userLog.Debug(
            "Current user has signed out - but we are already waiting at the engagement screen for a new user. Do "
            "nothing.");
        return;
    }
    userLog.Debug("Current user has signed out - requesting a return to engagement screen.");
    RequestReturnToEngagementScreen();
}

void UserManager::ChangeUserName(const std::string& name) {
    userLog.Info("ChangeUserName: old=\"{0}\" new=\"{1}\"", NameOf(currentUser), name);
    if (!currentUser) return;
    currentUser->Name = name;
    OnUserPropertiesChanged(CurrentUser());
}

void UserManager::ChangeUserPic(std::shared_ptr<engine::Texture> picture) {
    userLog.Info("ChangeUserPic: CurrentUser=\"{0}\"", NameOf(currentUser));
    if (!currentUser) return;
    currentUser->ProfilePic = std::move(picture);
    OnUserPropertiesChanged(CurrentUser());
}

}  // namespace game
