#include "ControlsTest.h"
#include "engine/input/Cursor.h"
#include "flow/rooms/Room.h"
#include "input/PlayerController.h"
#include "input/gamepad/DefuserActions.h"
#include "input/gamepad/QvVirtualGamepadDevice.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuPage.h"
#include "platform/DesktopPlatformUtil.h"

using namespace game;
using engine::Gamepads;
using enum engine::PadControl;

namespace {

class GamepadControlsTest : public ControlsTest {
protected:
    GamepadControlsTest() { Begin(); }
};

/// A platform that makes the other choice wherever a pad is concerned.
class ConsolePadTest : public ControlsTest {
protected:
    struct Console : DesktopPlatformUtil {
        bool IsInspectRotationSupported() const override { return true; }
        engine::Quat ResetInspectRotation() override { return PlayerController->InspectRotation; }
        bool ImmediateControlsSwitch() const override { return true; }
        bool SwapControllerButtons() const override { return true; }
    };

    ConsolePadTest() {
        AbstractPlatformUtil::SetInstance(std::make_unique<Console>());
        Begin();
        for (int i = 0; i < 2; ++i) Tap(Pad, Action2);
    }

    const engine::SharedDevice Pad = Plug();
};

TEST_F(GamepadControlsTest, CodePlaysThroughTheVirtualPad) {
    const auto pad = std::make_shared<QvVirtualGamepadDevice>();
    const DefuserActions actions;
    const auto perform = [&](const engine::ActionSet::Action& action) {
        pad->DoAction(action);
        Settle();
    };
    Gamepads::Attach(pad);
    perform(actions.Select);
    EXPECT_EQ(QvInputManager::CurrentControlType(), ControlType::Gamepad);
    EXPECT_FALSE(IsHeld()) << "the press that takes over selects nothing";
    perform(actions.Select);
    ASSERT_TRUE(IsSeenWhole());

    Selection().Select(Keypad, false);
    perform(actions.Select);
    perform(actions.ChangeSelectionRight);
    perform(actions.ChangeSelectionDown);
    EXPECT_EQ(Selection().GetCurrentSelectable(), Key(3));
    pad->DoAction(actions.Select);
    perform(actions.Select);
    EXPECT_EQ(Presses, 2);
    perform(actions.Deselect);

    pad->DoAction(actions.RotateLeft, /*hold=*/true);
    ASSERT_TRUE(RunUntil([] { return Selection().GetActiveFace() == FaceEnum::Rear; }, 1));
    pad->ClearAction(actions.RotateLeft);
    const float yaw = Pose().Yaw;
    Settle();
    EXPECT_EQ(Pose().Yaw, yaw);
    perform(actions.Deselect);
    EXPECT_FALSE(IsHeld());

    pad->DoAction(actions.Menu);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("No control configured for Start")));
}

TEST_F(GamepadControlsTest, TheRightStickTiltsAndWithAShoulderButtonGlances) {
    const auto pad = Plug();
    Tap(pad, Action1);
    Tap(pad, Action1);
    pad->FeedRightStick({0, 1});
    Settle();
    EXPECT_NEAR(Pose().Pitch, 95, 0.1f);
    pad->FeedButton(LeftBumper, true);
    Settle();
    EXPECT_NEAR(Pose().Pitch, 0, 0.1f);
    EXPECT_GT(engine::Camera::Main()->Owner().Forward().y, 0.6f);
}

TEST_F(GamepadControlsTest, WhatHasOnlyOneSideSwingsBackAndItsBackTakesNoPress) {
    const auto pad = Plug();
    Tap(pad, Action1);
    Scene().CurrentRoom()->ShowMenu();
    Settle();
    const MainMenu& dossier = *Scene().CurrentRoom()->MainMenu;
    const MenuPage* page = dossier.CurrentPage();
    const auto turn = [] { return std::abs(engine::DeltaAngle(0, Pose().Yaw)); };
    for (const float way : {1, -1}) {
        pad->FeedRightStick({way, 0});
        ASSERT_TRUE(RunUntil([&] { return turn() > 150; }, 1));
        pad->FeedButton(Action1, true);
        pad->FeedButton(Action1, false);
        RunFrames(2);
        EXPECT_EQ(dossier.CurrentPage(), page);
        pad->FeedRightStick({0, 0});
        Settle();
        EXPECT_LT(turn(), 0.1f);
    }
    Tap(pad, Action1);
    EXPECT_NE(dossier.CurrentPage(), page);
}

TEST_F(GamepadControlsTest, PadsComeAndGoWhileAButtonIsHeld) {
    const auto first = Plug();
    Tap(first, Action1);
    Tap(first, Action1);
    Selection().Select(Button, false);
    Tap(first, Action1);
    first->FeedButton(Action1, true);
    first->FeedRightStick({-1, 0});
    Settle();
    EXPECT_TRUE(IsCapDown());
    EXPECT_EQ(Pose().Yaw, 70) << "a held button cannot be turned out of sight";

    const auto second = Plug();
    Tap(second, Action1);
    EXPECT_EQ(QvInputManager::CurrentDevice, first) << "a pad in use is not taken over";
    Gamepads::Detach(first);
    Settle();
    EXPECT_FALSE(IsCapDown());
    Tap(second, Action1);
    EXPECT_EQ(QvInputManager::CurrentDevice, second);
    EXPECT_EQ(Presses, 1);

    Gamepads::Detach(second);
    EXPECT_TRUE(engine::Cursor::IsVisible) << "whoever has lost the pad looks for the pointer";
    Click({1200, 600}, engine::MouseButton::Right);
    EXPECT_TRUE(IsSeenWhole());
    Tap(Plug(), Start);
    EXPECT_TRUE(Scene().CurrentRoom()->MainMenu->IsOpen()) << "any pad can bring the dossier now";
}

TEST_F(GamepadControlsTest, APadThatTakesOverLetsGoOfWhatTheMouseHeld) {
    for (const Selectable* node : {BombNode(), Button.Get()}) Click(PixelOf(node));
    Hold(PixelOf(Cap));
    ASSERT_TRUE(IsCapDown());
    Tap(Plug(), Action2);
    EXPECT_FALSE(IsCapDown());
    EXPECT_EQ(Parent(), Button);
}

TEST_F(GamepadControlsTest, APadCountsInTheBackgroundUntilThePlayerLeavesTheRound) {
    EXPECT_TRUE(Gamepads::WorkInBackground);
    Scene().ReturnToSetupState();
    ReachSetup();
    EXPECT_FALSE(Gamepads::WorkInBackground);
}

TEST_F(GamepadControlsTest, APadPicksNothingUpUntilThereIsARoot) {
    Selectable* root = QvInputManager::Instance->RootSelectable();
    QvInputManager::Instance->ClearSelection();
    const auto pad = Plug();
    for (const auto control : {Action1, DPadLeft, Action1, Action2, Action1}) Tap(pad, control);
    EXPECT_FALSE(IsHeld());
    QvInputManager::Instance->SetRootSelectable(root);
    QvInputManager::Instance->SelectRootDefault();
    Tap(pad, Action1);
    EXPECT_TRUE(IsHeld());
}

TEST_F(ConsolePadTest, TheHeldBombFollowsThePadWhileAShoulderButtonIsDownAndEasesBack) {
    ASSERT_TRUE(IsSeenWhole());
    const engine::Quat rest = Bomb().Owner().Rotation();
    engine::Quat& inHand = PlayerController::Current()->InspectRotation;
    inHand = engine::Euler(20, 0, 0);
    Pad->FeedButton(LeftBumper, true);
    RunFrames();
    EXPECT_LT(engine::Angle(Bomb().Owner().Rotation(), rest), 0.1f) << "however the pad was held";

    inHand = engine::Euler(0, 30, 0) * inHand;
    RunFrames();
    EXPECT_LT(engine::Angle(Bomb().Owner().Rotation(), engine::Euler(0, 30, 0) * rest), 0.1f);
    Pad->FeedButton(LeftBumper, false);
    RunFrames(2);
    EXPECT_GT(engine::Angle(Bomb().Owner().Rotation(), rest), 20);
    Settle();
    EXPECT_LT(engine::Angle(Bomb().Owner().Rotation(), rest), 0.1f);
}

TEST_F(ConsolePadTest, AnyControlOfAnotherPadTakesOverAsSoonAsTheCurrentOneIsIdle) {
    const auto second = Plug();
    Pad->FeedButton(Action3, true);
    RunFrames();
    Tap(second, DPadUp);
    EXPECT_EQ(QvInputManager::CurrentDevice, Pad);
    Pad->FeedButton(Action3, false);
    RunFrames();
    EXPECT_EQ(QvInputManager::CurrentDevice, second);
    Tap(second, Action1);
    EXPECT_FALSE(IsHeld()) << "confirm and cancel have traded places";
}

}  // namespace
