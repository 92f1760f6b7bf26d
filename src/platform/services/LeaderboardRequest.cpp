#include "platform/services/LeaderboardRequest.h"

#include "engine/log/Logger.h"

namespace game {
namespace {

const engine::Logger leaderboardRequestLog("LeaderboardRequest");

}  // namespace

void LeaderboardRequest::IgnoreResponse() {
    leaderboardRequestLog.Info("Ignoring response for leaderboard request with missionID {0}", MissionID);
    responseIgnored = true;
    caller = nullptr;
}

}  // namespace game
