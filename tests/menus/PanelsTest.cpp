#include "engine/Application.h"
#include "engine/audio/Audio.h"
#include "input/ControlHints.h"
#include "input/ControlsTest.h"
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
        Reach(State::PostGame);
        RunSeconds(1);
    }
};

TEST_F(Panels, ANewcomerIsToldOfTheManual) {
    const auto hintInTheDark = [this] {
        EnterRound({ComponentTypeEnum::Wires});
        RunSeconds(4);
        const auto* line = engine::World::FindComponent<ControlHints>()->GetComponentInChildren<engine::Label>();
        return line ? line->Content : "";
    };
    EXPECT_THAT(hintInTheDark(), testing::HasSubstr("manual"));
    RunSeconds(5);
    Module(ComponentTypeEnum::Wires).HandlePass();
    Reach(State::PostGame);
    Scene().ReturnToSetupState();
    EXPECT_EQ(hintInTheDark(), "");
}

TEST_F(Panels, OneFingerTriesAgain) {
    AbstractPlatformUtil::SetInstance(std::make_unique<AndroidPlatformUtil>(AndroidDevice::Simulate("phone")));
    Begin();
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
