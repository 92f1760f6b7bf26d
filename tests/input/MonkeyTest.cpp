#include "ControlsTest.h"
#include "engine/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "flow/rooms/Room.h"
#include "flow/states/SetupState.h"
#include "menus/dossier/MainMenu.h"
#include "menus/results/ResultPage.h"
#include "platform/DesktopPlatformUtil.h"

using namespace game;
using engine::Gamepads;
using engine::Input;
using engine::PadControl;
using engine::Vec2;
using engine::World;

namespace {

template <class Platform>
struct WithoutQuit : Platform {
    bool ShowQuitButton() const override { return false; }
};

/// Feeds every device at random through whole rounds, their dossier and their results. After each fit a player must be
/// able to carry on. Another `--gtest_random_seed` makes another monkey.
class Monkey : public ControlsTest, public testing::WithParamInterface<ControlType> {
protected:
    Monkey() {
        if (GetParam() == ControlType::Touch)
            AbstractPlatformUtil::SetInstance(std::make_unique<WithoutQuit<AndroidPlatformUtil>>());
        else
            AbstractPlatformUtil::SetInstance(std::make_unique<WithoutQuit<DesktopPlatformUtil>>());

        using enum ComponentTypeEnum;
        Mission.GeneratorSetting.NumStrikes = 12;
        Mission.GeneratorSetting.ComponentPools = {
            {.Count = 8,
             .ComponentTypes = {Wires, BigButton, ComponentTypeEnum::Keypad, Simon, WhosOnFirst, Memory, Morse, Venn,
                                WireSequence, Maze, Password}},
            {.Count = 2, .ComponentTypes = {NeedyVentGas, NeedyCapacitor, NeedyKnob}}};
        EnterRound({}, dice.Range(0, 1000));
        QvInputManager::Instance->StartTask([this]() -> engine::Task {
            for (;;) {
                co_await engine::Until([] { return Scene().SetupState && Scene().SetupState->IsReady(); });
                Scene().StartCustomMission(Mission, dice.Range(0, 1000));
            }
        });
    }

    void HaveAFit() {
        for (int frame = 0; frame < 900; ++frame) {
            while (OneIn(4)) DoSomething();
            engine::Application::RunFrame(1 / dice.Range(20.0f, 144.0f));
            NoteWhereItIs();
        }
    }

    void EndTheRound() {
        if (Scene().CurrentState() != State::Gameplay) return;
        if (OneIn(2)) return void(Bomb().GetTimer()->TimeRemaining = 1);
        for (BombComponent* module : Bomb().BombComponents)
            if (module->IsSolvable) module->HandlePass();
    }

    void LetGoOfEverything() {
        for (const auto button : {engine::MouseButton::Left, engine::MouseButton::Right})
            Input::FeedButton(button, false);
        for (const engine::Key key : KEYS) Input::FeedKey(key, false);
        for (const int finger : {1, 2}) Input::FeedTouch(finger, pointer, false);
        while (!Gamepads::Devices().empty()) Gamepads::Detach(Gamepads::Devices().back());
        engine::Application::OnPause(false);
        Settle();
    }

    /// With the pointer and Escape alone, from wherever the game is to a module of a bomb.
    static void CarryOn() {
        for (int attempt = 0; attempt < 40 && !(IsRunning() && !IsHeld()); ++attempt) {
            if (const auto* results = World::FindComponent<ResultPage>())
                Click(PixelOf(results->RetryButton));
            else if (IsRunning())
                PressEscape();
            Settle();
        }
        ASSERT_TRUE(IsRunning() && !IsHeld());
        for (const Selectable* part : Bomb().GetComponentsInChildren<Selectable>())
            ASSERT_FALSE(part->HasInteractEnded && part->IsInteracting()) << part->Owner().Path() << " is stuck down";

        Bomb().NumStrikes = 0;
        for (int attempt = 0; attempt < 2 && !IsHeld(); ++attempt) Click(PixelOf(BombNode()));
        if (!IsRunning()) return;
        ASSERT_TRUE(IsSeenWhole());
        ASSERT_NEAR(std::remainder(Pose().Yaw, 180), 0, 0.1f);
        ASSERT_NEAR(Pose().Pitch, 0, 0.1f);
        Selectable* module = Selection().GetCurrentSelectable();
        Click(PixelOf(module));
        if (IsRunning()) {
            ASSERT_EQ(Parent(), module) << module->Name();
        }
    }

    std::map<std::string, int> framesSpent;
    engine::Random dice{GTEST_FLAG_GET(random_seed)};

private:
    static constexpr engine::Key KEYS[] = {engine::Key::Escape, engine::Key::Return, engine::Key::DownArrow,
                                           engine::Key::LeftControl};

    static bool IsRunning() { return Scene().CurrentState() == State::Gameplay && Round().RoundStarted(); }

    void NoteWhereItIs() {
        if (Scene().CurrentState() == State::PostGame) ++framesSpent["at the results"];
        if (!IsRunning() || !IsHeld()) return;
        if (Scene().CurrentRoom()->MainMenu->IsOpen())
            ++framesSpent["in the dossier"];
        else
            ++framesSpent[IsSeenWhole() ? "at the bomb" : "at a module"];
    }

    bool OneIn(int count) { return dice.Range(0, count) == 0; }
    Vec2 Anywhere(float reach) {
        const float x = dice.Range(-reach, reach);
        return {x, dice.Range(-reach, reach)};
    }

    /// Half of the time, something that can be pressed.
    Vec2 Aim() {
        std::vector<Vec2> targets;
        for (const Selectable* node : World::FindComponents<Selectable>())
            if (node->Highlight && node->IsSelectableAreaActive()) targets.push_back(PixelOf(node));
        for (const engine::Button* button : World::FindComponents<engine::Button>())
            if (const auto element = engine::Canvas::ElementOf(button->Owner()))
                targets.push_back(element->MiddleOnScreen());
        if (!targets.empty() && OneIn(2)) return targets[dice.Index(targets.size())];
        return OneIn(2) ? pointer + Anywhere(60) : engine::Screen::Size() * (0.5f + Anywhere(0.55f));
    }

    void DoSomething() {
        const int what = dice.Range(0, 100);
        if (what < 25) return Input::FeedPointer(pointer = Aim());
        if (what < 55) return Input::FeedButton(engine::MouseButton::Left, OneIn(2));
        if (what < 61) return Input::FeedButton(engine::MouseButton::Right, OneIn(4));
        if (what < 66) return FeedFinger();
        if (what < 72) return FeedKey();
        if (what < 98) return UsePads();
        if (what < 99) return OneIn(2) ? Input::FeedPointerLeft() : engine::Application::OnPause(OneIn(2));
        engine::Screen::SetSize(OneIn(2) ? 1280 : 700, 720);
    }

    void FeedFinger() {
        const int finger = dice.Range(1, 3);
        const Vec2 place = Aim();
        Input::FeedTouch(finger, place, OneIn(5));
    }

    void FeedKey() {
        const engine::Key key = KEYS[dice.Index(std::size(KEYS))];
        Input::FeedKey(key, OneIn(3));
    }

    void UsePads() {
        const auto& pads = Gamepads::Devices();
        if (pads.size() < 2 && OneIn(20)) Plug();
        if (pads.empty()) return;
        const engine::SharedDevice pad = pads[dice.Index(pads.size())];
        if (OneIn(50)) return Gamepads::Detach(pad);
        if (OneIn(6)) return pad->FeedRightStick(OneIn(2) ? Anywhere(1) : Vec2(0));
        const auto control = OneIn(3) ? PadControl::Action1 : PadControl(dice.Range(0, int(PadControl::Start) + 1));
        pad->FeedButton(control, OneIn(2));
    }

    Vec2 pointer{0};
};

INSTANTIATE_TEST_SUITE_P(, Monkey, testing::Values(ControlType::Mouse, ControlType::Touch),
                         [](const auto& info) { return std::string(engine::NameOf(info.param)); });

TEST_P(Monkey, LeavesAGameThatCanBePlayed) {
    for (int fit = 1; fit <= 9; ++fit) {
        SCOPED_TRACE(fmt::format("fit {}", fit));
        if (fit % 3 == 2 && Scene().CurrentState() == State::Gameplay) Scene().CurrentRoom()->ShowMenu();
        if (fit % 3 == 0) {
            EndTheRound();
            HaveAFit();
        }
        HaveAFit();
        LetGoOfEverything();
        ASSERT_NO_FATAL_FAILURE(CarryOn());
    }
    EXPECT_THAT(framesSpent, testing::SizeIs(4)) << "it has not been everywhere";
}

}  // namespace
