#include "platform/services/ServicesOculus.h"

#include "engine/Application.h"
#include "engine/log/Logger.h"
#include "platform/services/LeaderboardRequest.h"
#include "progress/RecordManager.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

const engine::Logger oculusServicesLog("ServicesOculus");

bool IsOffline(const IOnlinePlatform::Error& error) {
    return error.Code == IOnlinePlatform::ERROR_NO_INTERNET;
}

}  // namespace

void ServicesOculus::Initialize() {
    if (std::exchange(initialized, true)) return;
    try {
        platform->StartAsync();
        platform->GetLoggedInUser(std::bind_front(&ServicesOculus::OnReceivedLoggedInUser, this));
    } catch (const std::exception& failure) {
        oculusServicesLog.Error("Could not initialize Oculus Platform Services. Exiting. {0}", failure.what());
        engine::Application::Quit(1);
    }
}

void ServicesOculus::OnReceivedLoggedInUser(const Failure& failure, const IOnlinePlatform::User& user) {
    if (failure) return oculusServicesLog.Error("Oculus Platform: Could not get logged in user");
    oculusServicesLog.Info("Oculus user logged in: {0}, {1}", user.DisplayID, user.ID);
    currentUser = user;
}

void ServicesOculus::ExecuteLeaderboardRequest(std::shared_ptr<LeaderboardRequest> request) {
    if (!platform->IsInitialized()) {
        oculusServicesLog.Warn(
            "Oculus platform is not initialized. Failed to execute leaderboard request. (Likely because Oculus is not "
            "running.)");
        return IgnoreLeaderboardRequest(*request);
    }
    if (currentLeaderboardRequest) {
        oculusServicesLog.Error(
            "ExecuteLeaderboardRequest: trying to execute leaderboard request, but we're in the middle of executing a "
            "different one {0}",
            currentLeaderboardRequest->MissionID);
        return IgnoreLeaderboardRequest(*request);
    }
    if (!MissionManager::Instance().MissionDB.Contains(request->MissionID)) return IgnoreLeaderboardRequest(*request);

    oculusServicesLog.Info("ExecuteLeaderboardRequest");
    currentLeaderboardRequest = request;
    if (AbortIfIgnored()) return;
    if (const auto* list = Current<LeaderboardListRequest>())
        ExecuteList(*list);
    else
        ExecuteSubmit(Current<LeaderboardSubmitRequest>()->NewScore);
}

void ServicesOculus::ExecuteList(const LeaderboardListRequest& request) {
    const auto best = RecordManager::Instance().GetBestRecordForMission(request.MissionID);
    const int score = best && !request.SubmitScore ? best->LeaderboardScore() : request.NewScore;
    if (!LeaderboardCommon::IsScoreValid(score, request.MissionID))
        oculusServicesLog.Error(
            "ExecuteLeaderboardRequest: Attempting to submit score that is higher than the start time of the mission. "
            "Score {0} missionID: {1}",
            score, request.MissionID);
    else if (request.SubmitScore || best)
        return Upload(score);
    oculusServicesLog.Info("ExecuteLeaderboardRequest: Making Oculus leaderboard entries request.");
    DownloadLeaderboardEntries(/*friendsOnly=*/false, 0);
}

void ServicesOculus::ExecuteSubmit(int score) {
    const std::string& missionID = currentLeaderboardRequest->MissionID;
    if (LeaderboardCommon::IsScoreValid(score, missionID)) return Upload(score);
    oculusServicesLog.Error(
        "OnLeaderboardFind: Attempting to submit score that is higher than the start time of the mission. Score {0} "
        "missionID: {1}",
        score, missionID);
    Fail(LeaderboardRequest::LEADERBOARD_ERROR_SUBMIT);
}

void ServicesOculus::Upload(int score) {
    const std::string& missionID = currentLeaderboardRequest->MissionID;
    oculusServicesLog.Info("ExecuteLeaderboardRequest: Making Oculus WriteEntry request for missionID {0}.", missionID);
    try {
        platform->WriteEntry(missionID, score,
                             [this, score](const Failure& failure) { OnLeaderboardUploaded(failure, score); });
    } catch (const std::exception& failure) {
        oculusServicesLog.Error("ExecuteLeaderboardRequest: {0}WriteEntry call failed with exception: {1}",
                                Current<LeaderboardListRequest>() ? "Oculus " : "", failure.what());
        Fail(LeaderboardRequest::LEADERBOARD_ERROR_SUBMIT);
    }
}

void ServicesOculus::OnLeaderboardUploaded(const Failure& failure, int score) {
    // A worse score leaves the best one still to be sent.
    const auto best = RecordManager::Instance().GetBestRecordForMission(currentLeaderboardRequest->MissionID);
    if (!failure && best && best->LeaderboardScore() == score)
        RecordManager::Instance().RecordLeaderboardSubmission(currentLeaderboardRequest->MissionID);
    if (AbortIfIgnored()) return;

    if (failure) {
        oculusServicesLog.Error("OnLeaderboardUploaded: Failed to upload score.");
        Fail(IsOffline(*failure) ? LeaderboardRequest::LEADERBOARD_ERROR_SUBMIT_NO_INTERNET
                                 : LeaderboardRequest::LEADERBOARD_ERROR_SUBMIT);
    } else if (const auto* submit = Current<LeaderboardSubmitRequest>()) {
        oculusServicesLog.Info("OnLeaderboardUploaded: Upload sucessful.");
        submit->SubmitComplete();
        LeaderboardRequestCompleted();
    } else {
        oculusServicesLog.Info("OnLeaderboardUploaded: Making Oculus Download leaderboard request.");
        DownloadLeaderboardEntries(/*friendsOnly=*/false, 0);
    }
}

void ServicesOculus::DownloadLeaderboardEntries(bool friendsOnly, int totalCount) {
    const std::string& missionID = currentLeaderboardRequest->MissionID;
    oculusServicesLog.Info("DownloadLeaderboardEntries: Making Oculus GetEntries request for missionID {0}.",
                           missionID);
    try {
        platform->GetEntries(missionID, LeaderboardCommon::MAX_LEADERBOARD_ENTRIES_TO_SHOW, friendsOnly,
                             [this, friendsOnly, totalCount](const Failure& failure, const auto& list) {
                                 OnLeaderboardScoresDownloaded(failure, list, friendsOnly, totalCount);
                             });
    } catch (const std::exception& failure) {
        oculusServicesLog.Error("DownloadLeaderboardEntries: GetEntries call failed with exception: {0}",
                                failure.what());
        Fail(LeaderboardRequest::LEADERBOARD_ERROR_LOAD);
    }
}

void ServicesOculus::OnLeaderboardScoresDownloaded(const Failure& failure, const IOnlinePlatform::EntryList& list,
                                                   bool friendsOnly, int totalCount) {
    if (AbortIfIgnored()) return;
    if (failure) {
        oculusServicesLog.Warn("OnLeaderboardScoresDownloaded: {0}", failure->Message);
        return Fail(IsOffline(*failure) ? LeaderboardRequest::LEADERBOARD_ERROR_LOAD_NO_INTERNET
                                        : LeaderboardRequest::LEADERBOARD_ERROR_LOAD);
    }
    // Friends are ranked among everybody, so the first read is always of all players, for their number.
    const LeaderboardListRequest& request = *Current<LeaderboardListRequest>();
    if (request.FriendsOnly && !friendsOnly) return DownloadLeaderboardEntries(/*friendsOnly=*/true, list.TotalCount);
    try {
        request.RecievedLeaderboard(RowsOf(list), friendsOnly ? totalCount : list.TotalCount);
    } catch (const std::exception& thrown) {
        oculusServicesLog.Error(
            "OnLeaderboardScoresDownloaded: Could not retreive leaderboard scores with exception: {0}", thrown.what());
        request.LeaderboardError(LeaderboardRequest::LEADERBOARD_ERROR_LOAD);
    }
    LeaderboardRequestCompleted();
}

std::vector<LeaderboardEntry> ServicesOculus::RowsOf(const IOnlinePlatform::EntryList& list) const {
    std::vector<LeaderboardEntry> rows;
    for (const IOnlinePlatform::Entry& entry : list.Entries)
        rows.push_back({.Rank = entry.Rank,
                        .Score = static_cast<int>(entry.Score),
                        .IsMe = currentUser && currentUser->ID == entry.Player.ID,
                        .Name = entry.Player.DisplayID});
    LeaderboardCommon::SortAndTrimEntries(rows);
    return rows;
}

bool ServicesOculus::AbortIfIgnored() {
    if (const auto* list = Current<LeaderboardListRequest>()) {
        if (!list->ResponseIgnored() || list->SubmitScore) return false;
        oculusServicesLog.Info(
            "AbortIfIgnored: completing request because it's ignored and we aren't requesting a score registration.");
    } else if (const auto* submit = Current<LeaderboardSubmitRequest>(); submit && !submit->ResponseIgnored()) {
        return false;
    }
    LeaderboardRequestCompleted();
    return true;
}

void ServicesOculus::Fail(const char* locTerm) {
    if (const auto* list = Current<LeaderboardListRequest>()) list->LeaderboardError(locTerm);
    if (const auto* submit = Current<LeaderboardSubmitRequest>()) submit->LeaderboardError();
    LeaderboardRequestCompleted();
}

void ServicesOculus::LeaderboardRequestCompleted() {
    const std::shared_ptr<LeaderboardRequest> request = std::exchange(currentLeaderboardRequest, nullptr);
    LeaderboardMediator().RequestComplete(*request);
    oculusServicesLog.Info("LeaderboardRequestCompleted");
}

}  // namespace game
