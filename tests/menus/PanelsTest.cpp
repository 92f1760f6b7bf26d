#include "engine/Application.h"
#include "engine/audio/Audio.h"
#include "input/ControlHints.h"
#include "input/ControlsTest.h"
#include "menus/panels/PausePanel.h"
#include "menus/panels/ResultPanel.h"
#include "platform/AndroidPlatformUtil.h"
#include "progress/MissionManager.h"
#include "progress/RecordManager.h"

namespace {

using namespace game;
using engine::Input;
using engine::PadControl;

class Panels : public ControlsTest {
protected:
    const engine::SharedDevice Pad = std::make_shared<engine::InputDevice>("Pad");

    static PausePanel& Pause() { return *engine::World::FindComponent<PausePanel>(engine::Search::WithInactive); }
    static ResultPanel& Result() { return *engine::World::FindComponent<ResultPanel>(); }
    static bool IsShown(const engine::Label* label) { return label->Owner().IsActiveInHierarchy(); }
    static engine::Vec2 Middle(const engine::Button* button) {
        return engine::Canvas::ElementOf(button->Owner()).value().MiddleOnScreen();
    }

    static void Type(engine::Key key) {
        Input::FeedKey(key, true);
        Input::FeedKey(key, false);
        RunFrames(3);
    }
    void Push(PadControl control) const {
        Pad->FeedButton(control, true);
        RunFrames(2);
        Pad->FeedButton(control, false);
        RunFrames(2);
    }
    static void Tap(engine::Vec2 pixel) {
        Input::FeedTouch(0, pixel, true);
        Input::FeedTouch(0, pixel, false);
        RunFrames(3);
    }
    static void RunOutOfTime() {
        Bomb().GetTimer()->TimeRemaining = 0.1f;
        Reach(State::PostGame);
    }
    static void DefuseFirstMission(float seconds) {
        Scene().StartMission(MissionManager::FIRST_MISSION_ID);
        Reach(State::Gameplay);
        RunSeconds(seconds);
        for (BombComponent* module : Bomb().BombComponents)
            if (module->IsSolvable) module->HandlePass();
        Type(engine::Key::Escape);
        EXPECT_FALSE(Pause().IsOpen()) << "a round that is over has no menu";
        Reach(State::PostGame);
        RunSeconds(1);
    }
};

TEST_F(Panels, ANewcomerIsToldOfTheManualAndThePauseSaysWhereItIs) {
    const auto hintInTheDark = [this] {
        EnterRound({ComponentTypeEnum::Wires});
        RunSeconds(4);
        const auto* line = engine::World::FindComponent<ControlHints>()->GetComponentInChildren<engine::Label>();
        return line ? line->Content : "";
    };
    EXPECT_THAT(hintInTheDark(), testing::HasSubstr("manual"));
    Type(engine::Key::Escape);
    EXPECT_THAT(Pause().ManualPlace->GetComponent<engine::Label>()->Content, testing::EndsWith("/packaged/Codexa/en"));

    Type(engine::Key::Escape);
    RunSeconds(5);
    Module(ComponentTypeEnum::Wires).HandlePass();
    Reach(State::PostGame);
    Scene().ReturnToSetupState();
    EXPECT_EQ(hintInTheDark(), "");
}

TEST_F(Panels, EscapeStepsBackAndThenStopsTheRound) {
    Begin();
    const engine::Vec2 bomb = PixelOf(BombNode());
    Click(bomb);
    Type(engine::Key::Escape);
    EXPECT_FALSE(IsHeld());
    EXPECT_FALSE(Pause().IsOpen());

    Settle();
    Type(engine::Key::Escape);
    const float left = Round().GetTimeRemaining();
    Click(bomb - engine::Vec2(250, 0));
    EXPECT_TRUE(Pause().IsOpen());
    EXPECT_FALSE(IsHeld());
    EXPECT_EQ(Round().GetTimeRemaining(), left);
    EXPECT_TRUE(engine::Audio::IsBusMuted("Distraction"));

    Type(engine::Key::Escape);
    EXPECT_FALSE(Pause().IsOpen());
    EXPECT_LT(Round().GetTimeRemaining(), left);
    EXPECT_FALSE(engine::Audio::IsBusMuted("Distraction"));
    Click(bomb);
    EXPECT_TRUE(IsHeld());
}

TEST_F(Panels, APadPausesWithTheBombInHandAndItsPressGoesNoFurther) {
    Begin();
    engine::Gamepads::Attach(Pad);
    Push(PadControl::Start);
    ASSERT_TRUE(Pause().IsOpen()) << "also while the mouse is in use";
    Push(PadControl::Action1);
    Push(PadControl::Action1);
    Settle();
    for (const PadControl resume : {PadControl::Action1, PadControl::Action2, PadControl::Start}) {
        Push(PadControl::Start);
        ASSERT_TRUE(Pause().IsOpen());
        Push(resume);
        EXPECT_FALSE(Pause().IsOpen());
        EXPECT_TRUE(IsSeenWhole());
    }

    Push(PadControl::Start);
    Push(PadControl::DPadUp);
    Push(PadControl::Action1);
    EXPECT_TRUE(RunUntil(engine::Application::IsQuitting, 1));
}

TEST_F(Panels, StartingOverLeavesTheRecordIncomplete) {
    Begin();
    const auto record = RecordManager::Instance().GetCurrentRecord();
    Bomb().GetTimer()->TimeRemaining = 0.5f;
    Type(engine::Key::Escape);
    Click(Middle(Pause().StartOver));
    Reach(State::Gameplay);
    EXPECT_EQ(record->Result, GameResultEnum::Incomplete);
    EXPECT_NE(RecordManager::Instance().GetCurrentRecord(), record);
    EXPECT_TRUE(RunUntil([] { return Round().RoundStarted(); }, 9));
    Click(PixelOf(BombNode()));
    EXPECT_TRUE(IsHeld());
}

TEST_F(Panels, OneFingerResumesAndTriesAgain) {
    AbstractPlatformUtil::SetInstance(std::make_unique<AndroidPlatformUtil>(AndroidDevice::Simulate("phone")));
    Begin();
    Type(engine::Key::Escape);
    ASSERT_TRUE(Pause().IsOpen());
    Tap(Middle(Pause().Resume));
    EXPECT_FALSE(Pause().IsOpen());
    EXPECT_FALSE(IsHeld());

    RunOutOfTime();
    EXPECT_EQ(Result().Cause->Content, "Time ran out");
    RunSeconds(1);
    Tap(Middle(Result().Retry));
    Reach(State::Gameplay);
}

TEST_F(Panels, TheResultNamesTheModuleThatStruckLast) {
    using enum ComponentTypeEnum;
    Mission.GeneratorSetting.NumStrikes = 2;
    StartRound({Wires, Maze, NeedyKnob});
    Module(Wires).HandleStrike(InteractionTypeEnum::CutWire);
    Module(Wires).HandlePass();
    Module(Maze).HandleStrike(InteractionTypeEnum::PushButton);
    Reach(State::PostGame);
    EXPECT_TRUE(Result().Exploded->IsActiveInHierarchy());
    EXPECT_EQ(Result().Cause->Content, "Maze");
    EXPECT_EQ(Result().Strikes->Content, "2 of 2");
    EXPECT_EQ(Result().Modules->Content, "1 of 2");
    EXPECT_FALSE(IsShown(Result().BestTime));

    Type(engine::Key::Return);
    EXPECT_EQ(Scene().CurrentState(), State::PostGame) << "too early to be meant for the panel";
    RunSeconds(1);
    Type(engine::Key::DownArrow);
    Type(engine::Key::Return);
    Reach(State::Setup);
}

TEST_F(Panels, TheResultKnowsTheBestTime) {
    ReachSetup();
    DefuseFirstMission(18.5f);
    EXPECT_TRUE(Result().Defused->IsActiveInHierarchy());
    EXPECT_FALSE(IsShown(Result().Cause));
    EXPECT_EQ(Result().TimeRemaining->Content, "04:49");
    EXPECT_EQ(Result().BestTime->Content, "New record!");

    engine::Gamepads::Attach(Pad);
    Push(PadControl::Action1);
    ReachSetup();
    DefuseFirstMission(30);
    EXPECT_EQ(Result().BestTime->Content, "04:49");
}

}  // namespace
