#include "ControlsTest.h"
#include "engine/render/CameraEffect.h"
#include "menus/hud/BackUI.h"
#include "menus/hud/BombRotationUI.h"

using namespace game;
using engine::Vec2;
using engine::World;

namespace {

class TouchControlsTest : public ControlsTest {
protected:
    TouchControlsTest() {
        UsePhone();
        Begin();
        Click(PixelOf(BombNode()));
    }

    static BombRotationUI* Arrows() { return World::FindComponent<BombRotationUI>(); }
    static BackUI* Back() { return World::FindComponent<BackUI>(); }
    static void Tap(const engine::Button* button) {
        Click(engine::Canvas::ElementOf(button->Owner()).value().MiddleOnScreen());
    }
};

TEST_F(TouchControlsTest, TapsFocusAndPressAndTheBackButtonsLeadOut) {
    ASSERT_TRUE(IsSeenWhole());
    Hold(PixelOf(Button));
    EXPECT_TRUE(IsSeenWhole()) << "it may yet become a drag";
    Release();
    Settle();
    ASSERT_EQ(Parent(), Button);
    EXPECT_FALSE(Arrows());

    Hold(PixelOf(Cap));
    EXPECT_TRUE(IsCapDown());
    Release();
    EXPECT_FALSE(IsCapDown());
    EXPECT_EQ(Presses, 1);

    ASSERT_TRUE(Back());
    Tap(Back()->Back);
    EXPECT_TRUE(IsSeenWhole() && Arrows());
    PressEscape();
    Settle();
    EXPECT_FALSE(IsHeld() || Arrows() || Back());
}

TEST_F(TouchControlsTest, ADragSettlesOnAFaceOrAnEdgeAndPressesNothing) {
    Drag(PixelOf(Button), PixelOf(Button) + Vec2(60, 0));
    EXPECT_TRUE(IsSeenWhole());
    EXPECT_NEAR(engine::DeltaAngle(0, Pose().Yaw), 0, 0.1f);
    Drag({900, 360}, {600, 360});
    EXPECT_NEAR(Pose().Yaw, 90, 0.1f);
    Drag({600, 360}, {900, 360});

    Click(PixelOf(Keypad));
    ASSERT_EQ(Parent(), Keypad);
    Drag({1150, 600}, PixelOf(Key(1)));
    for (int key : {0, 1}) Key(key)->HasInteractEnded = false;
    Drag(PixelOf(Key(0)), PixelOf(Key(1)));
    EXPECT_EQ(Presses, 0);
    Click(PixelOf(Key(1)));
    EXPECT_EQ(Presses, 1);
}

TEST_F(TouchControlsTest, TheArrowsShowEverySide) {
    const struct {
        engine::Ptr<engine::Button> BombRotationUI::* Arrow;
        HeldPose Rest;
    } steps[] = {
        {&BombRotationUI::UpArrow, {0, 70}},    {&BombRotationUI::DownArrow, {0, 0}},
        {&BombRotationUI::DownArrow, {0, -80}}, {&BombRotationUI::UpArrow, {0, 0}},
        {&BombRotationUI::LeftArrow, {90, 0}},  {&BombRotationUI::LeftArrow, {180, 0}},
        {&BombRotationUI::LeftArrow, {270, 0}}, {&BombRotationUI::RightArrow, {180, 0}},
    };
    for (const auto& step : steps) {
        ASSERT_TRUE(Arrows());
        Tap(Arrows()->*step.Arrow);
        EXPECT_NEAR(engine::DeltaAngle(step.Rest.Yaw, Pose().Yaw), 0, 0.1f);
        EXPECT_NEAR(step.Rest.Pitch, Pose().Pitch, 0.1f);
    }
    EXPECT_EQ(Selection().GetActiveFace(), FaceEnum::Rear);
}

TEST_F(TouchControlsTest, ADefusalGreysTheRoomAndTakesTheControlsUntilTheResults) {
    EXPECT_TRUE(Round().NeedyActivationUI());
    Click(PixelOf(Button));
    for (BombComponent* module : {Button->GetComponent<BombComponent>(), Keypad->GetComponent<BombComponent>()})
        module->HandlePass();
    RunSeconds(0.9f);
    EXPECT_FALSE(Arrows() || Back() || World::FindComponent<engine::CameraEffect>());
    EXPECT_EQ(Parent(), Button);
    Settle();
    Click(PixelOf(Keypad));
    EXPECT_TRUE(IsSeenWhole());
    const auto* effect = World::FindComponent<engine::CameraEffect>();
    ASSERT_TRUE(effect);
    EXPECT_FLOAT_EQ(effect->Greyscale, 0.88f);

    Reach(State::PostGame);
    EXPECT_FALSE(World::FindComponent<engine::CameraEffect>());
}

}  // namespace
