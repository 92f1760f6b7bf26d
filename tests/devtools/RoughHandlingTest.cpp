#include "core/interaction/Selectable.h"
#include "devtools/defuser/DefuseBot.h"
#include "engine/input/Gamepads.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "flow/rooms/Room.h"
#include "input/gamepad/DefuserActions.h"
#include "input/gamepad/QvVirtualGamepadDevice.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuPage.h"
#include "platform/AndroidPlatformUtil.h"
#include "support/RoundTest.h"

namespace {

using namespace game;
using engine::Input;
using engine::MouseButton;

/// No burst of senseless input may leave the bomb in a state from which it cannot be defused.
class RoughHandling : public RoundTest, public testing::WithParamInterface<ControlType> {
protected:
    /// The dossier takes its share of the input, but does not let it give up the round.
    static void BarTheWayOut() {
        const MenuPage& page = *Scene().CurrentRoom()->MainMenu->Page(MenuPageEnum::GameplayMenu);
        page.Owner().Find("ReturnToSetupRoom")->GetComponent<Selectable>()->OnInteract.Clear();
    }

    void Mash(engine::Random& random) {
        const engine::Vec2 screen = engine::Screen::Size();
        const auto pad = std::make_shared<QvVirtualGamepadDevice>();
        const DefuserActions actions;
        engine::Gamepads::Attach(pad);
        engine::Vec2 place = screen / 2.0f;
        for (int step = 0; step < 300 && !DefuseBot::IsBombOver(); ++step) {
            if (random.Value() < 0.4f) {
                place.x = random.Range(0.2f, 0.8f) * screen.x;
                place.y = random.Range(0.1f, 0.9f) * screen.y;
            }
            const bool down = random.Value() < 0.5f;
            const bool isRare = random.Value() < 0.15f;  // a second finger, the right button, one more "Select"
            if (GetParam() == ControlType::Touch) {
                Input::FeedTouch(isRare, place, down);
            } else if (GetParam() == ControlType::Mouse) {
                Input::FeedPointer(place);
                Input::FeedButton(isRare ? MouseButton::Right : MouseButton::Left, down);
            } else {
                const auto& action = isRare ? actions.Select : *actions.Actions()[random.Range(0, 10)];
                down ? pad->DoAction(action, random.Value() < 0.3f) : pad->ClearAction(action);
            }
            RunFrames(random.Range(1, 8));
        }
        engine::Gamepads::Detach(pad);
        for (const int finger : {0, 1})
            if (GetParam() == ControlType::Touch) Input::FeedTouch(finger, place, false);
        for (const MouseButton button : {MouseButton::Left, MouseButton::Right})
            if (GetParam() == ControlType::Mouse) Input::FeedButton(button, false);
        RunSeconds(1);
    }
};

TEST_P(RoughHandling, LeavesABombThatCanBeDefused) {
    if (GetParam() == ControlType::Touch)
        AbstractPlatformUtil::SetInstance(std::make_unique<AndroidPlatformUtil>(AndroidDevice::Simulate("phone")));
    Mission.GeneratorSetting = {.TimeLimit = 3000, .NumStrikes = 1000};
    Mission.GeneratorSetting.ComponentPools = {
        {.Count = 9, .SpecialComponentType = SpecialComponentTypeEnum::ALL_SOLVABLE},
        {.Count = 2, .SpecialComponentType = SpecialComponentTypeEnum::ALL_NEEDY}};
    ReachSetup();
    auto& bot = engine::GameObject::Create("Bot").AddComponent<DefuseBot>();
    engine::World::KeepAcrossScenes(bot.Owner());
    for (int seed = 1; seed <= 15; ++seed) {
        SCOPED_TRACE(seed);
        bot.PlayThrough(GetParam());
        EnterRound({}, seed);
        engine::Random random(seed);
        BarTheWayOut();
        Mash(random);
        bot.StartTask([&bot]() -> engine::Task {
            co_await bot.DropHoldable();  // it may have been left on its edge
            co_await bot.SolveBomb();
        });
        ASSERT_TRUE(RunUntil([] { return Bomb().IsSolved(); }, /*seconds=*/400));
        bot.StopAllTasks();
        bot.StartTask(bot.GoToSetupRoom());
    }
}

INSTANTIATE_TEST_SUITE_P(, RoughHandling, testing::Values(ControlType::Gamepad, ControlType::Mouse, ControlType::Touch),
                         [](const auto& scheme) { return engine::NameOf(scheme.param); });

}  // namespace
