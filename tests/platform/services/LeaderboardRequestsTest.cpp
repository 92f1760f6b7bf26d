#include "devtools/leaderboard/MemoryOnlinePlatform.h"
#include "platform/services/LeaderboardBulkSubmissionWorker.h"
#include "platform/services/LeaderboardRequest.h"
#include "platform/services/ServiceWorker.h"
#include "platform/services/ServicesOculus.h"
#include "progress/PlayerDataTest.h"

using namespace game;

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class LeaderboardRequests : public PlayerDataTest {
protected:
    static constexpr const char *A = "firsttime", *B = "somethingoldsomethingnew", *C = "doubleyourmoney",
                                *D = "onestepup";

    LeaderboardRequests() { Start(); }

    void Connect() {
        auto owned = std::make_unique<MemoryOnlinePlatform>();
        online = owned.get();
        online->Latency = 5;
        AbstractServices::SetInstance(std::make_unique<ServicesOculus>(std::move(owned)));
        AbstractServices::Instance().Initialize();
    }
    static void Wait(int updates = 100) {
        for (int i = 0; i < updates; ++i) AbstractServices::Instance().OnUpdate();
    }
    static LeaderboardMediator& Mediator() { return AbstractServices::Instance().LeaderboardMediator(); }

    std::shared_ptr<LeaderboardListRequest> AskForList(const char* mission, std::optional<int> score = {},
                                                       bool friends = false) {
        const auto request = std::make_shared<LeaderboardListRequest>(this, mission, friends, score, false);
        request->OnRecievedLeaderboard.Add([this](const std::vector<LeaderboardEntry>& entries, int total) {
            rows = entries;
            heard.push_back(fmt::format("{} of {}", entries.size(), total));
        });
        request->OnLeaderboardError.Add([this](const std::string& term) { heard.push_back(term); });
        Mediator().MakeRequest(request);
        return request;
    }
    void Submit(const char* mission, int score) {
        const auto request = std::make_shared<LeaderboardSubmitRequest>(this, mission, score, false);
        request->OnSubmitComplete.Add([this] { heard.push_back("sent"); });
        request->OnLeaderboardError.Add([this] { heard.push_back("failed"); });
        Mediator().MakeRequest(request);
    }

    MemoryOnlinePlatform* online = nullptr;
    std::vector<std::string> heard;
    std::vector<LeaderboardEntry> rows;
};

TEST_F(LeaderboardRequests, WhatCannotBeCarriedOutEndsWithoutAnAnswerAndBlocksNothing) {
    EXPECT_EQ(AskForList(A).use_count(), 1) << "the base services are done with it";
    Connect();
    AskForList(A);  // not started yet
    Wait();
    AskForList("a mod's");
    Mediator().DisableLeaderboardRequests = true;
    Submit(A, 1);
    Mediator().DisableLeaderboardRequests = false;
    AskForList(B);
    Wait();
    EXPECT_THAT(online->Calls, ElementsAre("read somethingoldsomethingnew"));
    EXPECT_THAT(heard, ElementsAre("0 of 0"));
}

TEST_F(LeaderboardRequests, TheBestIsWrittenFirstAndFriendsAreCountedAmongEverybody) {
    Connect();
    Wait();
    online->AddPlayers(A, 1000, 280000);
    const auto best = Play(A, 160);
    AskForList(A, {}, /*friends=*/true);
    Wait(5);
    EXPECT_TRUE(heard.empty());
    Wait();
    EXPECT_THAT(online->Calls, ElementsAre("write firsttime 140000", "read firsttime", "friends firsttime"));
    ASSERT_THAT(heard, ElementsAre("9 of 1001"));
    EXPECT_TRUE(rows[4].IsMe && !rows[3].IsMe);
    EXPECT_EQ(rows[4].Rank, 501);
    EXPECT_TRUE(best->SubmittedToLeaderboard());
}

TEST_F(LeaderboardRequests, AWorseScoreLeavesTheBestUnsentAndAnImpossibleOneIsRefused) {
    Connect();
    Wait();
    const auto best = Play(A, 100);
    AskForList(A, 50000);
    Submit(B, 300001);
    Submit(B, 300000);
    AskForList(C, 300001);
    Wait();
    EXPECT_FALSE(best->SubmittedToLeaderboard());
    EXPECT_THAT(heard, ElementsAre("1 of 1", "failed", "sent", "0 of 0"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Score 300001"), HasSubstr("Score 300001")));
}

TEST_F(LeaderboardRequests, IgnoredOnesAreSilentButANewScoreIsStillWritten) {
    Connect();
    Wait();
    AskForList(A, {}, /*friends=*/true);
    AskForList(B);
    Submit(C, 5);
    AskForList(D, 7);
    Mediator().IgnoreAllResponses(this);
    const auto early = AskForList(B);
    Mediator().RequestComplete(*early);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("not the current request")));
    Wait();
    EXPECT_THAT(online->Calls, ElementsAre("read firsttime", "write onestepup 7", "read onestepup"));
    EXPECT_TRUE(heard.empty());
}

TEST_F(LeaderboardRequests, FailuresAreToldAsTerms) {
    Connect();
    Wait();
    const std::tuple<int, bool, std::string> cases[] = {{3, false, "_no_internet"}, {1, false, ""}, {3, true, ""}};
    for (const auto& [code, throws, ending] : cases) {
        online->FailsWith = IOnlinePlatform::Error{code, "no"};
        online->Throws = throws;
        heard.clear();
        AskForList(A);
        AskForList(A, 1);
        Submit(A, 1);
        Wait();
        EXPECT_THAT(heard, ElementsAre("BombBinder/leaderboard_error_load" + ending,
                                       "BombBinder/leaderboard_error_submit" + ending, "failed"));
        EXPECT_EQ(TakeErrors().size(), throws ? 3u : 2u);
    }
}

TEST_F(LeaderboardRequests, APlatformThatCannotStartEndsTheGame) {
    auto broken = std::make_unique<MemoryOnlinePlatform>();
    broken->Throws = true;
    ServicesOculus(std::move(broken)).Initialize();
    EXPECT_TRUE(engine::Application::IsQuitting());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Exiting")));
}

TEST_F(LeaderboardRequests, UnsentBestsGoFromTheLastToTheFirstUntilOneFails) {
    Connect();
    Wait();
    for (const char* mission : {A, C, D}) Play(mission);
    LeaderboardBulkSubmissionWorker::SubmitAllUnreportedScores();
    online->FailsWith = IOnlinePlatform::Error{};
    Wait();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Failed to upload")));
    online->FailsWith.reset();
    LeaderboardBulkSubmissionWorker::SubmitAllUnreportedScores();
    Wait();
    EXPECT_THAT(online->Calls, ElementsAre(HasSubstr(D), HasSubstr(C), HasSubstr(C), "write firsttime 200000"));
}

TEST_F(LeaderboardRequests, ServicesThatTakeSeveralGetThemFromTheFirst) {
    static std::vector<std::map<std::string, int>> batches;
    struct Wholesale : AbstractServices {
        bool SupportsSingleBulkLeaderboardSubmissionRequest() const override { return true; }
        int MaxSingleBulkLeaderboardSubmissionCount() const override { return 2; }
        void ExecuteLeaderboardRequest(std::shared_ptr<LeaderboardRequest> request) override {
            const auto& bulk = dynamic_cast<LeaderboardBulkSubmitRequest&>(*request);
            batches.push_back(bulk.MissionIDsToScores);
            bulk.SubmitComplete({A});
            LeaderboardMediator().RequestComplete(*request);
        }
    };
    AbstractServices::SetInstance(std::make_unique<Wholesale>());
    for (const char* mission : {A, C, D}) Play(mission);
    LeaderboardBulkSubmissionWorker::SubmitAllUnreportedScores();
    using testing::Key;
    EXPECT_THAT(batches, ElementsAre(ElementsAre(Key(C), Key(A)), ElementsAre(testing::Pair(D, 200000))));
}

TEST_F(LeaderboardRequests, APageOfRowsHasAtMostFourAboveThePlayer) {
    const std::tuple<int, int, std::size_t> cases[] = {{11, 7, 6}, {3, 1, 9}, {0, 1, 9}, {6, 2, 9}};
    for (const auto& [ownRank, firstRank, count] : cases) {
        rows.clear();
        for (int rank = 12; rank >= 1; --rank) rows.push_back({.Rank = rank, .IsMe = rank == ownRank});
        LeaderboardCommon::SortAndTrimEntries(rows);
        EXPECT_EQ(rows.front().Rank, firstRank);
        EXPECT_EQ(rows.size(), count);
    }
    rows = {{1, 5, false}, {1, 5, true}, {1, 6, false}};
    LeaderboardCommon::SortAndTrimEntries(rows);
    EXPECT_TRUE(rows[0].Score == 6 && rows[1].IsMe);
}

TEST_F(LeaderboardRequests, AWorkerRunsAServicesRequestOverFrames) {
    const auto request = [](bool& isDone) -> engine::Task {
        co_await engine::NextFrame();
        isDone = true;
    };
    bool isDone = false;
    engine::GameObject::Create("Worker").AddComponent<ServiceWorker>().RunServiceRequest(request(isDone));
    EXPECT_FALSE(isDone);
    RunFrames(2);
    EXPECT_TRUE(isDone);
}

}  // namespace
