#include "input/QvInputManager.h"

#include "engine/input/Input.h"
#include "input/RumbleHapticUtil.h"
#include "progress/PlayerSettingsManager.h"
#include "support/GameTest.h"
#include "support/TestControls.h"

using namespace engine;
using namespace game;
using testing::ElementsAre;
using QvInputManagerTest = GameTest;

namespace {

struct RumblingPad : InputDevice {
    std::vector<float> Told;

    RumblingPad() : InputDevice("Pad") {}
    void SetMotors(float left, float) override { Told.push_back(left); }
};

}  // namespace

TEST_F(QvInputManagerTest, SwitchesControlTypeByItsRules) {
    using enum ControlType;
    QvInputManager& input = MakeTestInput(Mouse);
    int changes = 0;
    input.OnControlTypeChanged.Add([&] { ++changes; });

    const std::tuple<ControlType, bool, ControlType> requests[] = {
        {Gaze, false, Mouse},     {Mouse, false, Mouse},  {Gamepad, false, Gamepad},
        {Motion, false, Gamepad}, {Motion, true, Motion}, {Gamepad, true, Motion},
    };
    for (const auto& [asked, firstSet, expected] : requests) {
        input.SetControlType(asked, firstSet);
        EXPECT_EQ(input.CurrentControlType(), expected) << NameOf(asked);
        EXPECT_TRUE(input.IsActiveController(input.Scheme(expected)));
        EXPECT_EQ(static_cast<TestControls*>(input.Scheme(Mouse))->IsInUse, expected == Mouse);
    }
    EXPECT_EQ(changes, 2);
}

TEST_F(QvInputManagerTest, WorksWithoutASchemeAndOutlivesARefusedSecondManager) {
    QvInputManager& input = MakeTestInput(ControlType::Gaze);
    Destroy(&Instantiate(Templates::Get("input/InputManager")));
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("Tried to instantiate a second Input Manager!")));
    Input::FeedKey(Key::Escape, true);
    RunFrames();

    EXPECT_EQ(QvInputManager::Instance.Get(), &input);
    input.ClearSelection();
    input.ResetRotation();
    input.LetGo();
    EXPECT_FALSE(input.HighlightOnInteraction());
    EXPECT_TRUE(input.MenuHotkeyDown());
}

TEST_F(QvInputManagerTest, TheLongestRumbleSetsTheTimeAndTheLatestTheStrength) {
    QvInputManager& input = MakeTestInput(ControlType::Gamepad);
    RunFrames();
    const auto pad = std::make_shared<RumblingPad>();
    input.SetCurrentDevice(pad);

    input.AddExplosionVibration();
    input.Vibrate(HapticType::KeypadButton, 0.5f);
    RunSeconds(0.65f);
    EXPECT_THAT(pad->Told, ElementsAre(0.5f));
    RunSeconds(0.5f);
    EXPECT_THAT(pad->Told, ElementsAre(0.5f, 0));

    PlayerSettingsManager::Instance().PlayerSettings().RumbleEnabled = false;
    input.AddExplosionVibration();
    RunSeconds(1);
    EXPECT_EQ(pad->Told.size(), 2u);
}

TEST_F(QvInputManagerTest, StrongMotorsGetFixedStrengths) {
    QvInputManager& input = MakeTestInput(ControlType::Gamepad);
    RunFrames();
    for (const auto& [type, strength, seconds] :
         {std::tuple(HapticType::Explosion, 1.0f, 1.0f), {HapticType::WireSnip, 0.25f, 0.13f}}) {
        const auto pad = std::make_shared<RumblingPad>();
        input.SetCurrentDevice(pad);
        SwitchHapticUtil haptics;
        haptics.Vibrate(type, 3);
        const double start = Time::Now();
        EXPECT_TRUE(RunUntil([&] {
            haptics.HandleVibrate();
            return pad->Told.size() == 2;
        }));
        EXPECT_THAT(pad->Told, ElementsAre(strength, 0));
        EXPECT_NEAR(Time::Now() - start, seconds, 0.05);
    }
}

TEST_F(QvInputManagerTest, ADetachedPadStopsRumblingAndGivesWayToTheNullDevice) {
    QvInputManager& input = MakeTestInput(ControlType::Gamepad);
    const auto primary = std::make_shared<RumblingPad>(), second = std::make_shared<RumblingPad>();
    Gamepads::Attach(primary);
    Gamepads::Attach(second);
    input.SetCurrentDevice(primary);
    input.SetCurrentSecondScreenDevices({second});
    input.AddExplosionVibration();
    RunFrames();

    Gamepads::Detach(second);
    EXPECT_THAT(input.CurrentSecondScreenDevices, ElementsAre(Gamepads::NullDevice()));
    EXPECT_EQ(input.CurrentDevice, primary);
    Gamepads::Detach(primary);
    EXPECT_EQ(input.CurrentDevice, Gamepads::NullDevice());
    EXPECT_THAT(primary->Told, ElementsAre(1, 0));
}
