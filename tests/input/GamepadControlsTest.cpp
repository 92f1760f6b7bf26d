#include "ControlsTest.h"
#include "input/gamepad/DefuserActions.h"
#include "input/gamepad/QvVirtualGamepadDevice.h"

using namespace game;
using engine::Gamepads;
using enum engine::PadControl;

namespace {

class GamepadControlsTest : public ControlsTest {
protected:
    GamepadControlsTest() { Begin(); }

    static engine::SharedDevice Plug() {
        const auto pad = std::make_shared<engine::InputDevice>("Pad");
        Gamepads::Attach(pad);
        return pad;
    }
    static void Tap(const engine::SharedDevice& pad, engine::PadControl control) {
        pad->FeedButton(control, true);
        pad->FeedButton(control, false);
        Settle();
    }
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
    Click({1200, 600});
    EXPECT_EQ(QvInputManager::CurrentControlType(), ControlType::Mouse);
    Click({1200, 600}, engine::MouseButton::Right);
    EXPECT_TRUE(IsSeenWhole());
}

TEST_F(GamepadControlsTest, APauseHoldsForAPadThatIsPickedUpDuringIt) {
    QvInputManager::Instance->DisableInteraction();
    const auto pad = Plug();
    Tap(pad, Action1);
    Tap(pad, Action1);
    EXPECT_FALSE(IsHeld());
    QvInputManager::Instance->EnableInteraction();
    Tap(pad, Action1);
    EXPECT_TRUE(IsHeld());
}

}  // namespace
