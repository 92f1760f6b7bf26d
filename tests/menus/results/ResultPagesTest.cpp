#include "flow/lighting/LightmapRoom.h"
#include "flow/rooms/PostGameRoom.h"
#include "flow/states/PostGameState.h"
#include "input/ControlsTest.h"
#include "manual/binder/BombBinder.h"
#include "menus/results/ResultMissionPages.h"
#include "platform/services/AbstractServices.h"
#include "progress/DemoManager.h"
#include "progress/StatsManager.h"
#include "progress/missions/MissionManager.h"
#include "support/Tournaments.h"

namespace {

using namespace game;
using engine::PadControl;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::Not;

class ResultPages : public ControlsTest {
protected:
    static PostGameRoom& Room() { return *Scene().PostGameState->Room; }
    static ResultPage& Page() { return *engine::Ptr(Room().GetComponentInChildren<ResultPage>()); }

    /// All that can be read on the page in full.
    static std::vector<std::string> Words() {
        std::vector<std::string> words;
        for (const engine::Text* text : Page().GetComponentsInChildren<engine::Text>())
            if (text->MaxVisibleCharacters < 0 && !text->Content.empty()) words.push_back(text->Content);
        return words;
    }
    static std::vector<std::string> WordsWhenTyped() {
        EXPECT_TRUE(RunUntil([] { return !Page().IsDisplaying(); }, 10));
        return Words();
    }

    void BeginFirstMission() {
        ReachSetup();
        Scene().StartMission(MissionManager::FIRST_MISSION_ID);
        Reach(State::Gameplay);
        ASSERT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
    }
    static void DefuseAfter(float seconds) {
        RunSeconds(seconds);
        for (BombComponent* module : Bomb().BombComponents)
            if (module->IsSolvable) module->HandlePass();
        Reach(State::PostGame);
    }
    static void RunOutOfTime() {
        Bomb().GetTimer()->TimeRemaining = 0.1f;
        Reach(State::PostGame);
    }
};

TEST_F(ResultPages, ABestTimeIsStarredAndASlowerOneIsNot) {
    BeginFirstMission();
    DefuseAfter(10.5f);
    EXPECT_FALSE(QvInputManager::Instance->GetCurrentSelectable()) << "a last press on the bomb must not count";
    EXPECT_THAT(Words(), Not(Contains("DEFUSED")));
    EXPECT_THAT(WordsWhenTyped(), IsSupersetOf({"Day One", "5:00", "3 modules", "Strike 3: out", "DEFUSED",
                                                "Time remaining:", "04:49*", "* New best time!"}));
    RunSeconds(1);

    Drag({200, 360}, {700, 400});
    EXPECT_NEAR(std::remainder(Pose().Yaw, 360), 0, 0.1f) << "the page must not be left facing away";
    Click(PixelOf(Page().ContinueButton));
    BeginFirstMission();
    DefuseAfter(20.5f);
    EXPECT_THAT(WordsWhenTyped(), testing::AllOf(Contains("04:39"), Not(Contains("* New best time!"))));
}

TEST_F(ResultPages, TheReportStandsSoonAfterItsStampAndOnlyThenDoTheButtonsLookReady) {
    BeginFirstMission();
    RunOutOfTime();
    ASSERT_TRUE(RunUntil([] { return std::ranges::count(Words(), "EXPLODED") > 0; }, 5));
    const auto alphas = [] {
        const Selectable& button = *Page().RetryButton;
        return std::vector{button.Owner().Find("Label")->GetComponent<engine::Text>()->Colour.A,
                           button.Owner().Find("Face")->GetComponent<engine::Renderer>()->Tint.A,
                           button.Highlight->Opacity};
    };
    EXPECT_THAT(alphas(), Each(testing::Lt(0.5f)));
    EXPECT_TRUE(RunUntil([] { return !Page().IsDisplaying(); }, 1.5f));
    EXPECT_THAT(alphas(), Each(1.0f));
}

TEST_F(ResultPages, AfterABlastTheWreckIsSeenBelowTheButtonsUntilTheStampFalls) {
    BeginFirstMission();
    RunOutOfTime();
    const engine::GameObject& scorch = *engine::Ptr(Room().Owner().Find("Ruin/Scorch"));
    const engine::GameObject& cover = *engine::Ptr(Room().BombBinder->Owner().Find("Body/Spine/Cover"));
    const auto wreck = [&scorch] { return engine::Camera::Main()->WorldToScreenPoint(scorch.Position()); };
    RunSeconds(0.45f);
    for (int i = 0; i < 10; ++i, RunSeconds(0.11f)) {
        EXPECT_LT(OnScreen(wreck()).y, OnScreen(PixelOf(Page().RetryButton)).y - 100);
        const engine::Vec3 lowest = engine::VisibleBoundsOf(cover)->Min();
        EXPECT_LT(wreck().y, engine::Camera::Main()->WorldToScreenPoint(lowest).y) << "the cover is in the way";
    }
    ASSERT_TRUE(RunUntil([] { return std::ranges::count(Words(), "EXPLODED") > 0; }, 5));
    EXPECT_THROW(OnScreen(wreck()), std::out_of_range);
}

TEST_F(ResultPages, AFirstPressEndsTheTypingAndASecondRetries) {
    BeginFirstMission();
    const auto pad = Plug();
    Tap(pad, PadControl::Action1);
    RunOutOfTime();
    EXPECT_FALSE(Room().GetComponent<LightmapRoom>()->LightsOn());
    EXPECT_EQ(Page().ContinueButton->x, 0);
    EXPECT_EQ(Selection().GetCurrentSelectable(), Page().RetryButton);

    Tap(pad, PadControl::Action1);
    EXPECT_THAT(Words(), IsSupersetOf({"EXPLODED", "Cause of explosion:", "Time ran out"}));
    Tap(pad, PadControl::Action2);
    EXPECT_TRUE(IsHeld());
    ASSERT_EQ(Scene().CurrentState(), State::PostGame);
    Tap(pad, PadControl::Action1);
    EXPECT_FALSE(Room().BombBinder->IsOpen());
    Reach(State::Gameplay);
    EXPECT_EQ(Round().Mission->ID, MissionManager::FIRST_MISSION_ID);
}

TEST_F(ResultPages, ACustomBombGetsTheFreeplayPageWithTheModuleThatStruckLast) {
    using enum ComponentTypeEnum;
    Mission.GeneratorSetting.NumStrikes = 2;
    StartRound({Wires, Maze, NeedyKnob});
    Module(Wires).HandleStrike(InteractionTypeEnum::CutWire);
    Module(Maze).HandleStrike(InteractionTypeEnum::PushButton);
    Reach(State::PostGame);
    EXPECT_THAT(WordsWhenTyped(), IsSupersetOf({"Freeplay", "3 modules", "Hardcore: off", "EXPLODED", "Maze"}));
    EXPECT_THAT(Words(), Not(Contains(testing::HasSubstr("Needy"))));
    auto& cause = *Page().Owner().Find("Cause")->GetComponent<engine::Text>();
    cause.Content = "You did not press the button within thirty seconds of the bell, as the manual says";  // by a mod
    const engine::Vec2 size = cause.Layout().Bounds.Size;
    EXPECT_TRUE(size.x <= cause.Box.x && size.y <= cause.Box.y);
}

TEST_F(ResultPages, OneFingerRetriesAFreeplayBomb) {
    AbstractPlatformUtil::SetInstance(std::make_unique<AndroidPlatformUtil>(AndroidDevice::Simulate("phone")));
    ReachSetup();
    Scene().StartFreeplay({.ModuleCount = 4, .Time = 90, .IsHardCore = true, .HasNeedy = true});
    Reach(State::Gameplay);
    ASSERT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
    DefuseAfter(1);
    EXPECT_THAT(WordsWhenTyped(), IsSupersetOf({"1:30", "4 modules", "Needy: on", "Hardcore: on", "DEFUSED"}));
    engine::Input::FeedTouch(0, OnScreen(PixelOf(Page().RetryButton)), true);
    engine::Input::FeedTouch(0, PixelOf(Page().RetryButton), false);
    Reach(State::Gameplay);
}

TEST_F(ResultPages, ATournamentOnlyGoesOnToTheNextTurn) {
    BeginFirstMission();
    const Tournament& tournament = HoldTournament();
    DefuseAfter(1);
    EXPECT_THAT(WordsWhenTyped(), IsSupersetOf({"Tournament Report", "DEFUSED", "Continue"}));
    EXPECT_THAT(Words(), testing::Each(testing::AllOf(Not("Retry"), Not("Cause of explosion:"))));
    Page().Continue();
    Page().Continue();
    EXPECT_EQ(tournament.CurrentRoundIndex, 0);
    EXPECT_EQ(tournament.CurrentRound()->CurrentTeam, &tournament.Teams[1]);
}

TEST_F(ResultPages, AchievementsAreShownOnceAndThoseInAQueueGetASecondMore) {
    struct QueueingServices : AbstractServices {
        bool HasQueuedAchievements() const override { return true; }
    };
    AbstractServices::SetInstance(std::make_unique<QueueingServices>());
    BeginFirstMission();
    int shown = 0;
    StatsManager::Instance().OnDisplayAchievements.Add(&Room(), [&shown] { ++shown; });
    DefuseAfter(1);
    EXPECT_EQ(shown, 0);
    Page().Continue();
    EXPECT_THAT(Words(), IsSupersetOf({"DEFUSED", "* New best time!"}));
    Settle();
    EXPECT_EQ(shown, 1);

    Page().Continue();
    RunSeconds(0.9f);
    EXPECT_EQ(Scene().CurrentState(), State::PostGame);
    RunSeconds(0.2f);
    EXPECT_EQ(Scene().CurrentState(), State::Transitioning);
}

TEST_F(ResultPages, ADemonstrationOffersItsRestartFirst) {
    BeginFirstMission();
    DemoManager::Instance().Settings.ShowRestartDemoLabels = true;
    RunOutOfTime();
    EXPECT_THAT(WordsWhenTyped(), testing::AllOf(Contains("Restart demo"), Not(Contains("Continue"))));
    EXPECT_EQ(Selection().GetCurrentSelectable(), Page().RestartDemoButton);
    Click(PixelOf(Page().RestartDemoButton));
    Reach(State::Setup);
}

}  // namespace
