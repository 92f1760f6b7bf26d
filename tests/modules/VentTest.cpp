#include "modules/vent/NeedyVentComponent.h"

#include "modules/parts/KeypadButton.h"
#include "support/BombTest.h"

namespace game {
namespace {

using State = NeedyComponent::NeedyStateEnum;
using enum NeedyVentComponent::QuestionEnum;

struct VentTest : BombTest {
    NeedyVentComponent& Vent() const { return Module<NeedyVentComponent>(); }

    /// Wakes the module when the next draw is one that gives this question.
    void Ask(NeedyVentComponent::QuestionEnum question) {
        Setting.TimeBeforeNeedyActivation = 1;
        Build({ComponentTypeEnum::NeedyVentGas, ComponentTypeEnum::Maze});
        int seed = 0;
        while ((engine::Random(seed).Value() < 0.1f) != (question == DETONATE)) ++seed;
        engine::Random::Logic().Seed(seed);
        ASSERT_TRUE(RunUntil([&] { return Vent().State() == State::Running; }));
        ASSERT_EQ(Vent().Question(), question);
        EXPECT_EQ(engine::Random::Logic().Draws(), 1);
    }

    void Answer(bool yes) { Press((yes ? Vent().YesButton : Vent().NoButton)->Owner()); }

    std::string Screen() const {
        std::string shown;
        for (const auto& text : {Vent().VentText, Vent().DetonateText, Vent().VentingCompleteText, Vent().PreventsText})
            if (text->IsActiveSelf()) shown += text->Name + ' ';
        return shown + Vent().InputText->Content;
    }
};

TEST_F(VentTest, AnAnswerCountsOnceItIsTyped) {
    const struct {
        NeedyVentComponent::QuestionEnum Question;
        bool Yes;
        float Seconds;
        const char *Before, *After;
        State NewState;
        int Strikes;
    } cases[] = {{VENT, true, 2, "VentText YES", "VentingCompleteText ", State::Cooldown, 0},
                 {VENT, false, 1.5f, "VentText NO", "PreventsText ", State::Running, 0},
                 {DETONATE, true, 2, "DetonateText YES", "", State::Cooldown, 1},
                 {DETONATE, false, 1.5f, "DetonateText NO", "", State::Cooldown, 0}};
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.Before);
        Ask(expected.Question);
        Answer(expected.Yes);
        EXPECT_EQ(Vent().InputText->Content, expected.Yes ? "Y" : "N");
        Answer(!expected.Yes);
        RunSeconds(expected.Seconds - 0.1f);
        EXPECT_EQ(Screen(), expected.Before);
        EXPECT_EQ(Vent().State(), State::Running);
        RunSeconds(0.2f);
        EXPECT_EQ(Screen(), expected.After);
        EXPECT_EQ(Vent().State(), expected.NewState);
        EXPECT_EQ(Strikes, expected.Strikes);
    }
}

TEST_F(VentTest, NoToVentingCostsNearlyFiveSecondsAndAsksAgain) {
    Ask(VENT);
    Answer(false);
    RunSeconds(4.7f);
    Answer(true);
    EXPECT_EQ(Screen(), "PreventsText ");
    RunSeconds(0.3f);
    Answer(true);
    EXPECT_EQ(Screen(), "VentText Y");
}

TEST_F(VentTest, AnAnswerThatIsStillBeingTypedComesTooLate) {
    for (const auto& [question, strikes] : {std::pair{VENT, 1}, {DETONATE, 2}}) {
        Ask(question);
        RunSeconds(39);
        Answer(true);
        RunSeconds(3);
        EXPECT_EQ(Strikes, strikes);
        EXPECT_EQ(Vent().State(), State::Cooldown);
        Answer(true);
        EXPECT_EQ(Vent().InputText->Content, "") << "it does not listen while it cools down";
    }
}

TEST_F(VentTest, NothingComesBackOntoTheScreenOnceTheTimeIsUp) {
    for (const float timeLeft : {4.5f, 3.f, 1.f}) {
        Ask(VENT);
        RunSeconds(40 - timeLeft);
        Answer(false);
        for (RunSeconds(timeLeft + 0.1f); Vent().State() == State::Cooldown; RunSeconds(0.1f))
            ASSERT_EQ(Screen(), "") << timeLeft;
        EXPECT_EQ(Strikes, 1);
        EXPECT_EQ(Vent().State(), State::Running);
    }
}

TEST_F(VentTest, ItsButtonsStillWorkAfterItWasDisabledInTheMiddleOfAnAnswer) {
    Ask(VENT);
    Answer(false);
    Vent().Owner().SetActive(false);
    Vent().Owner().SetActive(true);
    Answer(true);
    RunSeconds(2.1f);
    EXPECT_EQ(Vent().State(), State::Cooldown);
}

}  // namespace
}  // namespace game
