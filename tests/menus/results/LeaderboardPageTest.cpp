#include "menus/results/LeaderboardPage.h"

#include "devtools/leaderboard/MemoryOnlinePlatform.h"
#include "engine/text/RichText.h"
#include "flow/rooms/PostGameRoom.h"
#include "flow/states/PostGameState.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/BombBinderLeaderboardEntry.h"
#include "manual/binder/MissionDetailPage.h"
#include "manual/binder/contents/MissionTableOfContentsMissionEntry.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "platform/localization/Localization.h"
#include "platform/services/ServicesOculus.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/RecordManager.h"
#include "support/TableTest.h"

using namespace game;

namespace {

using testing::ElementsAre;

class LeaderboardSheet : public TableTest {
protected:
    struct Services : ServicesOculus {
        using ServicesOculus::ServicesOculus;
        bool ShowsPlayers = false;
        std::string Shown;
        bool SupportsLeaderboardNameSelection() const override { return ShowsPlayers; }
        bool UsePercentageRanks() const override { return !ShowsPlayers; }
        void ShowUserInfo(const LeaderboardEntry& entry) override { Shown = entry.Name; }
    };

    LeaderboardSheet() {
        auto owned = std::make_unique<MemoryOnlinePlatform>();
        online = owned.get();
        online->Latency = 10;
        online->AddPlayers("firsttime", 1000, 299000);
        auto ownedServices = std::make_unique<Services>(std::move(owned));
        services = ownedServices.get();
        AbstractServices::SetInstance(std::move(ownedServices));
        ReachSetup();
        Settle();
    }

    static BombBinder& Binder() {
        return Scene().CurrentState() == State::Setup ? *SetupRoom().BombBinder
                                                      : *Scene().PostGameState->Room->BombBinder;
    }
    static LeaderboardPage& Sheet() { return *Binder().LeaderboardPage; }
    static bool IsShown() { return Sheet().Owner().IsActiveInHierarchy(); }
    static void OpenFirstMission() {
        if (!IsHeld()) ClickOn(&Binder());
        ClickOn(Binder().MissionTableOfContentsPageManager->GetMissionEntry("firsttime")->Selectable);
    }
    static std::string Row(int index) {
        const BombBinderLeaderboardEntry& row = *Sheet().DisplayEntries.at(index);
        return fmt::format("{} {} {}{}", row.Rank->Content, row.Name->Content, row.Time->Content,
                           row.Highlight->IsActiveSelf() ? "!" : "");
    }

    MemoryOnlinePlatform* online;
    Services* services;
};

TEST_F(LeaderboardSheet, ItsButtonChangesTheViewAndTriesAgainAfterAnError) {
    OpenFirstMission();
    ASSERT_TRUE(IsShown());
    EXPECT_EQ(Sheet().Subtitle->Content, "Friends");
    EXPECT_EQ(Row(1), "18% Tick Tock180 4:05.48");

    online->FailsWith = IOnlinePlatform::Error{IOnlinePlatform::ERROR_NO_INTERNET};
    ClickOn(Sheet().Button);
    EXPECT_FALSE(Sheet().ListObjects->IsActiveSelf());
    EXPECT_THAT(Sheet().ErrorText->Content, testing::HasSubstr("no connection"));
    EXPECT_EQ(Sheet().ButtonLabel->Content, "Try again");
    online->FailsWith.reset();
    ClickOn(Sheet().Button);
    EXPECT_EQ(Sheet().Subtitle->Content, "All players");
    EXPECT_EQ(Sheet().ButtonLabel->Content, "Show friends");
    EXPECT_EQ(Row(0), "1% harbour_cat1 4:59.00");
}

TEST_F(LeaderboardSheet, ItsColumnsRunFromTheRightInArabic) {
    Localization::ChangeLanguageByLanguageCode("ar", /*savePlayerSettings=*/false);
    OpenFirstMission();
    ASSERT_TRUE(IsShown());
    const BombBinderLeaderboardEntry& row = *Sheet().DisplayEntries.at(1);
    EXPECT_GT(row.Rank->Owner().LocalPosition().x, row.Name->Owner().LocalPosition().x);
    EXPECT_GT(row.Name->Owner().LocalPosition().x, row.Time->Owner().LocalPosition().x);
    EXPECT_EQ(row.Name->Alignment, engine::TextAlignment::Right);
    EXPECT_EQ(row.Name->Content, "Tick Tock180");
    EXPECT_EQ(row.Time->Content, "4:05.48") << "with no mark of direction inside it";
}

TEST_F(LeaderboardSheet, APadReachesItsRowsAndACancelThereTurnsThePageBack) {
    using engine::PadControl;
    services->ShowsPlayers = true;
    const auto pad = Plug();
    for (int press = 0; press < 3 && !IsHeld(); ++press) Tap(pad, PadControl::Action1);
    Selection().Select(Binder().MissionTableOfContentsPageManager->GetMissionEntry("firsttime")->Selectable, false);
    Tap(pad, PadControl::Action1);
    for (int step = 0; step < 2; ++step) Tap(pad, PadControl::DPadLeft);
    EXPECT_EQ(Selection().GetCurrentSelectable(), Sheet().Button);
    Tap(pad, PadControl::DPadUp);
    Tap(pad, PadControl::Action1);
    EXPECT_EQ(Row(8), "810 " + services->Shown + " 0:57.11");

    Tap(pad, PadControl::Action2);
    EXPECT_TRUE(IsHeld() && !IsShown());
    const DetailPage& page = *Binder().MissionDetailPage;
    EXPECT_THAT(NodeOf(&page)->Children, ElementsAre(page.BackButton, page.StartButton));
    EXPECT_EQ(NodeOf(&page)->GetDefaultChild(), page.StartButton);
}

TEST_F(LeaderboardSheet, StaysAwayOnAnErrorWhenSwitchedOffAndOnceThePageIsTurned) {
    online->FailsWith = IOnlinePlatform::Error{};
    OpenFirstMission();
    EXPECT_FALSE(IsShown());
    online->FailsWith.reset();
    ClickOn(Binder().MissionDetailPage->BackButton);

    online->Latency = 120;
    OpenFirstMission();
    ClickOn(Binder().MissionDetailPage->BackButton);
    RunSeconds(5);
    EXPECT_FALSE(IsShown());

    online->Latency = 0;
    PlayerSettingsManager::Instance().PlayerSettings().ShowLeaderBoards = false;
    OpenFirstMission();
    EXPECT_FALSE(IsShown());
}

TEST_F(LeaderboardSheet, BesideAResultItWaitsForTheTypingAndHasTheNewTime) {
    Scene().StartMission("firsttime");
    Reach(State::Gameplay);
    ASSERT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
    RunSeconds(30);
    for (BombComponent* module : Bomb().BombComponents)
        if (module->IsSolvable) module->HandlePass();
    Reach(State::PostGame);
    RunSeconds(2);
    EXPECT_EQ(online->Calls.size(), 3u);
    EXPECT_FALSE(IsShown());
    ASSERT_TRUE(RunUntil(IsShown, 10));
    EXPECT_FALSE(Binder().ResultDefusedPage->IsDisplaying());
    EXPECT_THAT(Row(1), testing::MatchesRegex("10% Night Shift 4:(29|30)...!"));
    EXPECT_EQ(Binder().Selectable->GetDefaultChild(), Binder().ResultDefusedPage->RetryButton);

    RecordManager::Instance().GetCurrentRecord()->MissionID = "gone";
    struct Wary : AbstractServices {
        void ExecuteLeaderboardRequest(std::shared_ptr<LeaderboardRequest>) override { ADD_FAILURE(); }
    };
    AbstractServices::SetInstance(std::make_unique<Wary>());
    Sheet().PopulateWithCurrentRecord(true);
}

TEST_F(LeaderboardSheet, ASceneSendsWhatIsStillUnsent) {
    RecordManager& records = RecordManager::Instance();
    records.StartNewRound({.ID = "onestepup"}, 1, {}, std::nullopt);
    records.SetResult(GameResultEnum::Defused, 100, 100);
    records.FinalizeRound();
    ComeBack();
    Settle();
    EXPECT_THAT(online->Calls, ElementsAre("write onestepup 200000"));
}

TEST_F(LeaderboardSheet, RanksNamesAndTimesAreWrittenShort) {
    for (const auto& [rank, total, percent] :
         {std::tuple{1, 2, 1}, {2, 1000, 1}, {11, 1000, 2}, {1000, 1000, 100}, {5, 0, 100}})
        EXPECT_EQ(LeaderboardPage::PercentageRank(rank, total), percent);
    for (const auto& [score, time] :
         {std::pair{125430, "2:05.43"}, {59999, "0:59.99"}, {995, "0:00.99"}, {0, "0:00.00"}})
        EXPECT_EQ(LeaderboardPage::FormatTime(score), time);
    EXPECT_EQ(LeaderboardPage::FormatName("Zoë4567890123456"), "Zoë4567890123456");
    EXPECT_EQ(LeaderboardPage::FormatName("Zoë45678901234567"), "Zoë4567890123...");
    EXPECT_EQ(engine::RichText::Parse(LeaderboardPage::FormatName("<size=900%>I")).Emphases.back().Scale, 1);
}

}  // namespace
