/*
 * Covers the bot's navigation and the test runner where ordinary runs do not lead. The first group
 * gives a bot single tasks in the setup room or at the bomb, and looks at the errors and at where
 * the game stands afterwards. The second starts the runner inside this process, after exchanging
 * resources where a test needs it, lets it play until the application quits, and reads the report
 * it has written.
 */
#include "devtools/defuser/DefuseBot.h"
#include "devtools/fixtures/SoakTestFixture.h"
#include "devtools/testing/TestManager.h"
#include "devtools/testing/TestManagerGUI.h"
#include "devtools/testing/TestMissionData.h"
#include "engine/Application.h"
#include "engine/data/Resources.h"
#include "engine/scene/Scenes.h"
#include "flow/loading/Preloader.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "mods/loading/ModManager.h"
#include "platform/localization/Localization.h"
#include "platform/localization/LocalizationManager.h"
#include "progress/missions/MissionManager.h"
#include "support/Devices.h"
#include "support/Languages.h"
#include "support/TableTest.h"
#include "support/Totals.h"

namespace navigation_test {

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

/// The ways and refusals that the fixtures never come to.
class Navigation : public TableTest {
protected:
    // The bot already exists here, as members are initialised before the body runs. It is kept
    // across scenes before the way to the setup room can change them.
    Navigation() {
        engine::World::KeepAcrossScenes(bot.Owner());
        ReachSetup();
    }

    // Waits for the end of the task and not for its success: a refused task ends too, and the test
    // then looks at the errors it left.
    void Do(engine::Task task) {
        const engine::TaskHandle running = bot.StartTask(std::move(task));
        ASSERT_TRUE(RunUntil([&running] { return !running.IsRunning(); }, /*seconds=*/300));
    }
    static auto Named(const char* id) { return std::make_shared<TestMissionData>(TestMissionData{.MissionID = id}); }

    DefuseBot& bot = engine::GameObject::Create("Bot").AddComponent<DefuseBot>();
};

TEST_F(Navigation, WhatCannotBeStartedIsAnErrorAndStartsNothingElse) {
    Do(bot.GoToMissionDetailPage(Named("firsttime"), /*shouldBeLocked=*/false));
    // Each name is refused for another reason: one is unknown, one is locked and one is not on the
    // table. The errors are compared in this order, with that of the wrong lock expectation last.
    for (const char* id : {"nosuchmission", "finalexam", "freeplay"}) {
        const auto mission = Named(id);
        mission->FreeplaySettings = FreeplaySettings::CreateDefaultFreeplaySettings();
        Do(bot.StartMission(mission));
    }
    Do(bot.GoToMissionDetailPage(Named("firsttime"), /*shouldBeLocked=*/true));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Failed to find mission in binder: nosuchmission"),
                                          HasSubstr("locked and cannot be run right now!: finalexam"),
                                          HasSubstr("is not on the table"), HasSubstr("firsttime is unlocked but")));
    // The game still stands ready in the setup room, so none of the refused missions has begun to
    // load.
    EXPECT_TRUE(Scene().SetupState->IsReady());
}

TEST_F(Navigation, ItChangesToTheTableThatListsTheMission) {
    if (!ModManager::Instance) engine::GameObject::Create("Mods").AddComponent<ModManager>();
    ModManager& mods = *ModManager::Instance;
    mods.EnableMods();
    // A copy, so that the new ID below does not rename the original mission.
    mods.ModMissions.push_back(std::make_shared<game::Mission>(*MissionManager::Instance().GetMission("firsttime")));
    mods.ModMissions.back()->ID = "extra";
    mods.ModMissionToCs.push_back(std::make_shared<TableOfContentsMetaData>("extras", "Missions/freeplay_DisplayName"));
    mods.ModMissionToCs.back()->AddSection("Missions/freeplay_DisplayName", {"extra"}, /*forceUnlock=*/true);
    // The binder was filled before the table was added, so it has to be rebuilt to show it.
    SetupRoom().BombBinder->MissionTableOfContentsPageManager->ForceFullRefresh();

    // The two missions are in different tables, so the bot has to change over within each scheme,
    // and back again when the next scheme begins.
    for (const ControlType scheme : DefuseBot::AvailableSchemes()) {
        bot.PlayThrough(scheme);
        Do(bot.GoToMissionDetailPage(Named("extra"), /*shouldBeLocked=*/false));
        Do(bot.GoToMissionDetailPage(Named("finalexam"), /*shouldBeLocked=*/true));
    }
    Do(bot.StartMission(Named("extra")));
    Reach(State::Gameplay);
    EXPECT_EQ(GameplayState::MissionToLoad, "extra");
}

TEST_F(Navigation, AMoveThatTheEndOfTheRoundCutsShortPressesNothing) {
    Begin();
    Do(bot.PickupHoldable(*Bomb().GetComponent<FloatingHoldable>()));
    Do(bot.ChangeToAndSelect(*Keypad));
    // The round is already ending when the bot sets out for the key. It must give up the move, and
    // still its task has to come to an end.
    Scene().FadeOutAndRestart(/*fadeDuration=*/1, /*delay=*/10, /*restartDelay=*/0);
    Do(bot.ChangeToAndSelect(*Key(3)));
    EXPECT_EQ(Presses, 0);
}

/// The runner in this process, so that the game can have other content.
class Fixtures : public GameTest {
protected:
    void TearDown() override {
        // A skipped test has not started the runner, so the one error expected below cannot be
        // there.
        if (IsSkipped()) return;
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("This is no error")));
    }

    // Resources that a test exchanges have to be added before this call, since the game starts
    // loading here.
    void Start(const std::string& fixture) {
        AbstractPlatformUtil::SetInstance(Platforms::Create("desktop", /*verifiesManual=*/true));
        engine::Scenes::Load(Preloader::SCENE_NAME);
        LocalizationManager::Create();
        TestManager::RunAutomatedTests({fixture}, false, false, false, /*stopAfter=*/0, /*timeScale=*/6);
    }
    /// Answers the report.
    static std::string RunToTheEnd() {
        // The runner quits the application after its last case, and the report is read after that.
        // A missing report throws.
        EXPECT_TRUE(RunUntil(engine::Application::IsQuitting, /*seconds=*/3600));
        return engine::ReadFile(engine::Application::PersistentDataPath / "test_report.xml").value();
    }
    void Speak(const std::vector<std::string>& languages) const {
        for (const auto& [name, text] : MadeUpLanguages(languages)) AddResource(name, text);
    }
};

TEST_F(Fixtures, EveryLanguageIsVerifiedWhicheverPageItIsOn) {
    Speak(FOURTEEN_LANGUAGES);
    Start("VerificationTestFixture");
    EXPECT_THAT(RunToTheEnd(), HasSubstr(R"(tests="2" errors="0" failures="0")"));
    // The report has two cases however many languages there are, so the progress has to show that
    // the fourteenth was reached.
    EXPECT_EQ(ProgressionManager::Instance().GetLastUnlockedBombClass(), "14");
}

TEST_F(Fixtures, EveryMissionIsBeatenFromRightToLeftToo) {
    if (IS_SANITIZED) GTEST_SKIP();
    Speak({"en", "he"});
    Start("SolveMissionsAllLangsTestFixture");
    // The absent retry shows that no round was lost on the way, which the passed case alone would
    // not tell.
    EXPECT_THAT(RunToTheEnd(), AllOf(HasSubstr(R"(name="TestPass_he_finalexam")"), HasSubstr("dismissed (continue)"),
                                     Not(HasSubstr("dismissed (retry)"))));
    EXPECT_EQ(engine::Application::ExitCode(), 0);
}

TEST_F(Fixtures, NotEvenTheFullestLogTellsHowTheCodeWasEntered) {
    std::string configuration = engine::Resources::TryRead("logConfig.xml").value();
    // The search includes the quotes, hence the length of 6. The new text does not contain the old
    // one, so the loop ends once the last entry is changed.
    for (std::size_t at; (at = configuration.find("\"info\"")) != configuration.npos;)
        configuration.replace(at, 6, "\"debug\"");
    AddResource("logConfig.xml", configuration);
    Start("VerificationTestFixture");
    const std::string report = RunToTheEnd();
    const std::size_t from = report.find("Entering a digit"), to = report.find("HandleGamepadTutorial");
    // The greatest value stands for a text that was not found, so the condition fails if either
    // mark is missing or they come in the wrong order.
    ASSERT_TRUE(from < to && to != report.npos);
    // The same lines have to appear after the tutorial begins. Otherwise their absence during the
    // entry could simply mean that the log was not detailed enough.
    for (const char* line : {"HandleSelect", "DoAction", "direction input"}) {
        EXPECT_THAT(report.substr(from, to - from), Not(HasSubstr(line)));
        EXPECT_THAT(report.substr(to), HasSubstr(line));
    }
}

TEST_F(Fixtures, TheSoakListsItsMissionsBehindTheTitleAndNamesTheSeedOfAFailure) {
    Start("SoakTestFixture");
    ASSERT_TRUE(RunUntil([] { return TestManager::Instance->CurrentTestCase.has_value(); }));
    // The running case is no longer in the count, hence the 1. With 10 missions the sum is 3 + 30
    // + 15 = 48.
    EXPECT_EQ(TestManager::Instance->GetTestCaseCount() + 1, 3 + 3 * CountMissions() + 15);
    const auto freeplay = [] { return SoakTestFixture::CreateRandomFreeplaySettings(7, false).ToString(); };
    EXPECT_EQ(freeplay(), freeplay()) << "a seed repeats its round";

    ASSERT_TRUE(RunUntil([] { return engine::World::FindComponent<Bomb>(); }, /*seconds=*/300));
    RunFrames(5);
    const std::string seed = fmt::format("ActualBombSeed: {} ", engine::World::FindComponent<Bomb>()->Seed);
    EXPECT_THAT(TestManagerGUI::StatusText(*TestManager::Instance), HasSubstr(seed));
    // Makes the running case overdue at once, which forces a failure while the bomb with the noted
    // seed is there.
    TestManager::Instance->CaseTimeLimit = 0;
    // The pattern cannot cross a quote, so the seed has to stand in the very message that reports
    // the time limit.
    EXPECT_THAT(RunToTheEnd(), testing::ContainsRegex("message=\"The case took longer[^\"]*" + seed));
}

}  // namespace navigation_test
