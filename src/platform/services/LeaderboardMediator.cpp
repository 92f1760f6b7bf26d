#include "platform/services/LeaderboardMediator.h"

#include "engine/log/Logger.h"
#include "platform/services/AbstractServices.h"
#include "platform/services/LeaderboardRequest.h"

namespace game {
namespace {

const engine::Logger mediatorLog("LeaderboardMediator");

}  // namespace

void LeaderboardMediator::MakeRequest(std::shared_ptr<LeaderboardRequest> request) {
    if (DisableLeaderboardRequests) return;
    requests.push_back(std::move(request));
    TryExecuteRequest();
}

void LeaderboardMediator::TryExecuteRequest() {
    if (currentRequest || requests.empty()) return;
    currentRequest = std::move(requests.front());
    requests.pop_front();
    services.ExecuteLeaderboardRequest(currentRequest);
}

void LeaderboardMediator::RequestComplete(LeaderboardRequest& request) {
    if (&request == currentRequest.get()) {
        currentRequest.reset();
    } else {
        mediatorLog.Error("Trying to complete leaderboard request, but the request is not the current request!");
        for (const auto& queued : requests)
            if (queued.get() == &request) request.IgnoreResponse();
    }
    TryExecuteRequest();
}

void LeaderboardMediator::IgnoreAllResponses(const void* caller) const {
    if (currentRequest && currentRequest->Caller() == caller) currentRequest->IgnoreResponse();
    for (const auto& queued : requests)
        if (queued->Caller() == caller) queued->IgnoreResponse();
}

}  // namespace game
