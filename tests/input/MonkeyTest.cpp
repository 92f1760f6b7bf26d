#include "MonkeyBusiness.h"
#include "flow/rooms/Room.h"
#include "flow/states/SetupState.h"
#include "menus/dossier/MainMenu.h"
#include "menus/results/ResultPage.h"
#include "platform/DesktopPlatformUtil.h"

using namespace game;
using engine::World;

namespace {

template <class Platform>
struct WithoutQuit : Platform {
    bool ShowQuitButton() const override { return false; }
};

/// Goes through whole rounds, their dossier and their results. After each fit a player must be able to carry on.
class Monkey : public MonkeyBusiness, public testing::WithParamInterface<ControlType> {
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

    void EndTheRound() {
        if (Scene().CurrentState() != State::Gameplay) return;
        if (OneIn(2)) return void(Bomb().GetTimer()->TimeRemaining = 1);
        for (BombComponent* module : Bomb().BombComponents)
            if (module->IsSolvable) module->HandlePass();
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

private:
    static bool IsRunning() { return Scene().CurrentState() == State::Gameplay && Round().RoundStarted(); }

    void AfterFrame() override {
        if (Scene().CurrentState() == State::PostGame) ++framesSpent["at the results"];
        if (!IsRunning() || !IsHeld()) return;
        if (Scene().CurrentRoom()->MainMenu->IsOpen())
            ++framesSpent["in the dossier"];
        else
            ++framesSpent[IsSeenWhole() ? "at the bomb" : "at a module"];
    }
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
