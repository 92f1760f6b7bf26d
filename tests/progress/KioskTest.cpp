#include <fstream>

#include "engine/Application.h"
#include "engine/desktop/Desktop.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/text/TextBlock.h"
#include "flow/rooms/PostGameRoom.h"
#include "flow/states/PostGameState.h"
#include "manual/binder/BombBinder.h"
#include "manual/secondscreen/SecondScreenInteractiveManual.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/web/FilePlaceNotice.h"
#include "manual/web/ManualHoldable.h"
#include "menus/dossier/CommonMenuUtil.h"
#include "mods/screens/ModManagerHoldable.h"
#include "platform/Platforms.h"
#include "progress/DemoManager.h"
#include "progress/RecordManager.h"
#include "progress/UserManager.h"
#include "progress/tournaments/TournamentManager.h"
#include "support/TableTest.h"

using namespace game;

namespace {

/// The whole game, set up by an organiser's files.
class Kiosk : public TableTest {
protected:
    static void WriteFile(const char* name, const char* text) {
        std::filesystem::create_directories(engine::Application::PersistentDataPath);
        std::ofstream(engine::Application::PersistentDataPath / name) << text;
    }
    static void SetConferenceMode() {
        WriteFile("demoSettings.xml", "<DemoSettings><Mode>Conference</Mode></DemoSettings>");
    }
    static bool ShowsCard() {
        return std::ranges::any_of(Scene().GetComponentsInChildren<engine::TextBlock>(),
                                   [](const auto* text) { return text->Content == "Pick up the binder to begin."; });
    }
};

TEST_F(Kiosk, ACardPointsToTheBinderUntilItIsPickedUp) {
    SetConferenceMode();
    ReachSetup();
    Settle();
    EXPECT_TRUE(ShowsCard());
    ClickOn(SetupRoom().BombBinder);
    EXPECT_FALSE(ShowsCard());
}

TEST_F(Kiosk, NothingOnTheTableLeadsToTheDesktop) {
    SetConferenceMode();
    ReachSetup();
    const ManualHoldable& booklet = *SetupRoom().ManualHoldable;
    EXPECT_THAT(NodeOf(&booklet)->Children, testing::ElementsAre(booklet.ViewManualButton));

    engine::Desktop::Opener = "true";  // takes anything without a word
    ModManagerHoldable::OpenModManualFolder();
    EXPECT_TRUE(engine::World::FindComponent<FilePlaceNotice>());
}

TEST_F(Kiosk, ARestartFromTheResultsResetsTheMonitorAndKeepsTheRecords) {
    SetConferenceMode();
    AbstractPlatformUtil::SetInstance(Platforms::Create("oculus"));
    engine::SimulatedHeadset::Current()->ShowsMonitor = true;
    ReachSetup();
    Settle();
    Tap(Plug(), engine::PadControl::Action1);  // an expert's
    const engine::GameObject& manual =
        SecondScreenManager::Instance->InteractiveManualSecondScreen->InteractiveManual->Owner();

    Scene().StartMission("firsttime");
    Reach(State::Gameplay);
    ASSERT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
    for (BombComponent* module : Bomb().BombComponents)
        if (module->IsSolvable) module->HandlePass();
    Reach(State::PostGame);
    ResultPage& page = *Scene().PostGameState->Room->BombBinder->ResultDefusedPage;
    ASSERT_TRUE(RunUntil([&page] { return !page.IsDisplaying(); }));
    ASSERT_TRUE(manual.IsActiveSelf());

    page.Continue();
    EXPECT_FALSE(manual.IsActiveSelf());
    EXPECT_FALSE(Selection().GetCurrentSelectable());
    Reach(State::Setup);
    EXPECT_TRUE(ShowsCard());
    EXPECT_TRUE(RecordManager::Instance().GetBestRecordForMission("firsttime"));
    EXPECT_TRUE(ProgressionManager::Instance().CanPlayFreeplay());
}

TEST_F(Kiosk, AChangeOfUserGoesByTheTitleAndReadsBothFilesAgain) {
    ReachSetup();
    UserManager::Instance()->ChangeUser(User{"Ada"});
    SetConferenceMode();
    WriteFile("tournamentSettings.xml", R"(<TournamentSettings><Enabled>true</Enabled><Name>Cup</Name>
        <Teams><string>A</string></Teams><MissionIDs><string>firsttime</string></MissionIDs>
        <TieBreakerMissionID>firsttime</TieBreakerMissionID></TournamentSettings>)");
    CommonMenuUtil::ChangeUser();
    ASSERT_TRUE(RunUntil([] { return !SceneManager::Instance; }));
    Reach(State::Setup);
    EXPECT_TRUE(DemoManager::Instance().Settings.ShowRestartDemoLabels);
    EXPECT_TRUE(TournamentManager::Instance().IsRunningTournament());
}

}  // namespace
