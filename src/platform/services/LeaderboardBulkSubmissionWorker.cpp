#include "platform/services/LeaderboardBulkSubmissionWorker.h"

#include "engine/log/Logger.h"
#include "mods/loading/ModManager.h"
#include "platform/services/AbstractServices.h"
#include "platform/services/LeaderboardRequest.h"
#include "progress/RecordManager.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

const engine::Logger bulkWorkerLog("LeaderboardBulkSubmissionWorker");

std::optional<int> UnreportedScore(const std::string& missionID) {
    const auto best = RecordManager::Instance().GetBestRecordForMission(missionID);
    if (!best || best->SubmittedToLeaderboard()) return std::nullopt;
    return best->LeaderboardScore();
}

}  // namespace

void LeaderboardBulkSubmissionWorker::SubmitAllUnreportedScores() {
    bulkWorkerLog.Info("Submitting all unreported leaderboard scores.");
    const auto worker = std::make_shared<LeaderboardBulkSubmissionWorker>();
    const auto add = [&worker](const std::vector<std::shared_ptr<Mission>>& missions) {
        for (const auto& mission : missions)
            if (mission) worker->remainingMissionIDs.push_back(mission->ID);
    };
    add(MissionManager::Instance().MissionDB.Missions);
    const ModManager* mods = ModManager::Instance;
    if (AbstractServices::Instance().LeaderboardCreationSupported() && mods && mods->AreModsEnabled())
        add(mods->ModMissions);
    worker->MakeNextSubmitRequest();
}

void LeaderboardBulkSubmissionWorker::MakeNextSubmitRequest() {
    const AbstractServices& services = AbstractServices::Instance();
    const int maxCount = services.MaxSingleBulkLeaderboardSubmissionCount();
    if (services.SupportsSingleBulkLeaderboardSubmissionRequest() && maxCount > 0 && !remainingMissionIDs.empty())
        SubmitSeveral(maxCount);
    else
        SubmitOne();
}

void LeaderboardBulkSubmissionWorker::SubmitSeveral(int maxCount) {
    std::map<std::string, int> scores;
    for (; !remainingMissionIDs.empty() && std::ssize(scores) < maxCount; remainingMissionIDs.pop_front())
        if (const auto score = UnreportedScore(remainingMissionIDs.front()))
            scores[remainingMissionIDs.front()] = *score;
    if (scores.empty())
        return bulkWorkerLog.Info(
            "MakeNextSubmitRequest (single bulk): Finished bulk submitting all unreported leaderboard scores.");

    const auto request =
        std::make_shared<LeaderboardBulkSubmitRequest>(this, std::move(scores), /*userInteraction=*/false);
    request->OnSubmitComplete.Add([self = shared_from_this()](const std::vector<std::string>& failed) {
        bulkWorkerLog.Info(
            "BulkRequest_OnSubmitComplete: Finished bulk submitting unreported leaderboard scores with {0} failures.",
            failed.size());
        self->MakeNextSubmitRequest();
    });
    AbstractServices::Instance().LeaderboardMediator().MakeRequest(request);
}

void LeaderboardBulkSubmissionWorker::SubmitOne() {
    while (!remainingMissionIDs.empty() && !UnreportedScore(remainingMissionIDs.back())) remainingMissionIDs.pop_back();
    if (remainingMissionIDs.empty())
        return bulkWorkerLog.Info("Finished submitting all unreported leaderboard scores.");

    const std::string missionID = std::move(remainingMissionIDs.back());
    remainingMissionIDs.pop_back();
    const auto request = std::make_shared<LeaderboardSubmitRequest>(this, missionID, *UnreportedScore(missionID),
                                                                    /*userInteraction=*/false);
    request->OnSubmitComplete.Add([self = shared_from_this()] { self->MakeNextSubmitRequest(); });
    request->OnLeaderboardError.Add(
        [] { bulkWorkerLog.Warn("Failed to submit leaderboard score. Not continuing to submit any more."); });
    AbstractServices::Instance().LeaderboardMediator().MakeRequest(request);
}

}  // namespace game
