#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "core/needy/NeedyComponent.h"
#include "devtools/defuser/DefuseBot.h"
#include "engine/log/Console.h"
#include "input/QvInputManager.h"
#include "support/RoundTest.h"

namespace {

using namespace game;
using enum ComponentTypeEnum;
using testing::ElementsAre;
using testing::HasSubstr;

/// What the fixtures' rounds never come to: a bomb lost in the middle of a move, a game that does not answer.
class Defuser : public RoundTest {
protected:
    Defuser() {
        engine::World::KeepAcrossScenes(bot.Owner());
        ReachSetup();
    }

    bool Finishes(engine::Task task) {
        const engine::TaskHandle running = bot.StartTask(std::move(task));
        return RunUntil([&running] { return !running.IsRunning(); }, /*seconds=*/300);
    }
    static SelectableManager& Selection() { return *QvInputManager::Instance->SelectableManager; }
    static FloatingHoldable& Holdable() { return *Bomb().GetComponent<FloatingHoldable>(); }

    DefuseBot& bot = engine::GameObject::Create("Bot").AddComponent<DefuseBot>();
};

TEST_F(Defuser, StopsWithTheBombWhicheverMoveItIsIn) {
    Mission.GeneratorSetting.TimeBeforeNeedyActivation = 0;
    for (const ControlType scheme : DefuseBot::AvailableSchemes()) {
        bot.PlayThrough(scheme);
        for (int moment = 1; moment <= 20; ++moment) {
            Mission.GeneratorSetting.TimeLimit = 0.37f * moment;
            StartRound({BigButton, BigButton, Memory, WireSequence, Password, Venn, NeedyKnob}, moment);
            ASSERT_TRUE(Finishes(bot.SolveBomb()));
            ASSERT_TRUE(Bomb().HasDetonated());
            ASSERT_EQ(Scene().CurrentState(), State::Transitioning);
            ASSERT_TRUE(Finishes(bot.GoToSetupRoom()));
        }
    }
}

TEST_F(Defuser, LeavesADeadCapacitorAlone) {
    Mission.GeneratorSetting.TimeBeforeNeedyActivation = 0;
    StartRound({NeedyCapacitor, Wires});
    ASSERT_TRUE(RunUntil([] { return Bomb().NumStrikes == 1; }));
    ASSERT_TRUE(Finishes(bot.SolveBomb()));
    EXPECT_TRUE(Bomb().IsSolved());
}

TEST_F(Defuser, GivesUpWithAnErrorOnWhatThePointerCannotReach) {
    bot.PlayThrough(ControlType::Mouse);
    StartRound({Wires});
    Bomb().GetComponent<Selectable>()->SelectableArea->Owner().Layer = 0;
    ASSERT_TRUE(Finishes(bot.Select()));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("gave up trying to reach Bomb on the screen")));
    EXPECT_FALSE(Selection().GetCurrentFloatingHoldable());
}

TEST_F(Defuser, TurnsTheBombTheSameWayThroughEverySchemeAndPutsItDown) {
    StartRound({Wires});
    for (const ControlType scheme : DefuseBot::AvailableSchemes()) {
        SCOPED_TRACE(engine::NameOf(scheme));
        bot.PlayThrough(scheme);
        ASSERT_TRUE(Finishes(bot.PickupHoldable(Holdable())));
        RunSeconds(1);
        ASSERT_TRUE(Finishes(bot.RotateRight()));
        EXPECT_THAT(Selection().GetZSpin(), testing::AllOf(testing::Gt(5), testing::Lt(95)));
        ASSERT_TRUE(Finishes(bot.RotateLeft()));
        EXPECT_NEAR(std::remainder(Selection().GetZSpin(), 360), 0, 5);
        ASSERT_TRUE(Finishes(bot.DropHoldable()));
        EXPECT_FALSE(Selection().GetCurrentFloatingHoldable());
    }
}

TEST_F(Defuser, TakesControlBackWithAWarning) {
    std::vector<std::string> warnings;
    StartRound({Wires});
    engine::Console::OnMessage.Add(&bot, [&](const std::string& text, const std::string&, engine::LogType type) {
        if (type == engine::LogType::Warning) warnings.push_back(text);
    });
    ASSERT_TRUE(Finishes(bot.PickupHoldable(Holdable())));
    QvInputManager::Instance->SetControlType(ControlType::Mouse);
    ASSERT_TRUE(Finishes(bot.SolveBomb()));
    engine::Console::OnMessage.Remove(&bot);
    EXPECT_TRUE(Bomb().IsSolved());
    EXPECT_THAT(warnings, ElementsAre(HasSubstr("wrestle control back from Mouse (Qv Virtual Gamepad)")));
}

}  // namespace
