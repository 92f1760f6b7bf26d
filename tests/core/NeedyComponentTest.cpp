#include "core/needy/NeedyComponent.h"

#include "core/CoreTest.h"
#include "core/needy/NeedyActivationUI.h"
#include "core/needy/NeedyTimer.h"
#include "core/needy/SevenSegDisplay.h"
#include "engine/audio/Audio.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"

namespace game {
namespace {

using State = NeedyComponent::NeedyStateEnum;

/// Strikes when it is left alone.
class Nagger : public NeedyComponent {
public:
    using NeedyComponent::OnSolved;
    using NeedyComponent::timer;

private:
    void OnTimerExpired() override {
        HandleStrike(InteractionTypeEnum::Needy);
        NeedyComponent::OnTimerExpired();
    }

    BOOST_DESCRIBE_CLASS(Nagger, (NeedyComponent), (), (), ())
};
ENGINE_REGISTER(Nagger);

class NeedyComponentTest : public CoreTest {
protected:
    Nagger& BuildNeedy(const std::string& fields = {}) {
        AddModule("A");
        AddModule("B");
        AddModule("Needy", "Nagger", fields);
        Build({});
        return Module<Nagger>();
    }
    bool Reaches(State state, float seconds) {
        return RunUntil([&] { return Module<Nagger>().State() == state; }, seconds);
    }
    std::string Shown() const { return Module<Nagger>().timer->Display->DisplayText->Content; }
    static int Warnings() { return engine::Audio::CountVoices("needy_warning"); }
};

TEST_F(NeedyComponentTest, WakesByTimeWarnsExpiresAndComesBackUntilTheBombIsSolved) {
    Setting.TimeBeforeNeedyActivation = 20;
    Nagger& needy = BuildNeedy();
    EXPECT_FALSE(Reaches(State::Running, 19.9f));
    EXPECT_EQ(Shown(), "");
    ASSERT_TRUE(Reaches(State::Running, 0.2f));
    EXPECT_EQ(Shown(), "40");

    RunSeconds(35.1f);
    EXPECT_EQ(Shown(), "05");
    EXPECT_EQ(Warnings(), 1);
    needy.timer->TimeRemaining = 7;
    RunSeconds(0.2f);
    EXPECT_EQ(Warnings(), 0);

    ASSERT_TRUE(Reaches(State::Cooldown, 7));
    EXPECT_EQ(Strikes, 1);
    EXPECT_EQ(Shown(), "");
    EXPECT_FALSE(Reaches(State::Running, 9.9f));
    ASSERT_TRUE(Reaches(State::Running, 30.2f));
    EXPECT_EQ(Shown(), "40");

    needy.OnSolved();
    EXPECT_EQ(needy.State(), State::Cooldown);
    Named("A").HandlePass();
    Named("B").HandlePass();
    RunSeconds(45);
    EXPECT_EQ(needy.State(), State::BombComplete);
}

TEST_F(NeedyComponentTest, TheSecondChangeThatCountsWakesItForCertain) {
    Setting.NumStrikes = 0;
    BuildNeedy(R"(, "activationChanceAfterFirstChange": -1)");
    const auto draws = engine::Random::Logic().Draws();
    Strike("Needy");
    RunSeconds(1);
    Strike("A");
    Strike("A");  // while the first check is pending
    EXPECT_FALSE(Reaches(State::Running, 2));

    Named("A").HandlePass();
    EXPECT_FALSE(Reaches(State::Running, 0.2f));
    EXPECT_TRUE(Reaches(State::Running, 0.1f));
    EXPECT_EQ(engine::Random::Logic().Draws(), draws + 1);
}

TEST_F(NeedyComponentTest, OneThatDoesNotResetRunsOnce) {
    Nagger& needy = BuildNeedy(R"(, "shouldReset": false, "activationChanceAfterFirstChange": 1)");
    Strike("A");
    ASSERT_TRUE(Reaches(State::Running, 0.8f));
    needy.OnSolved();
    RunSeconds(100);
    EXPECT_EQ(needy.State(), State::Terminated);
}

TEST_F(NeedyComponentTest, ItsFinalStrikeLeavesNoSoundBehind) {
    Setting.NumStrikes = 1;
    Setting.TimeBeforeNeedyActivation = 0;
    BuildNeedy(R"(, "CountdownTime": 3)");
    ASSERT_TRUE(Reaches(State::Terminated, 3.1f));
    EXPECT_TRUE(Bomb->HasDetonated());
    RunSeconds(0.2f);
    EXPECT_EQ(Warnings(), 0);
}

TEST_F(NeedyComponentTest, DisplayRoundsHalvesToEvenAndPadsDigits) {
    NeedyTimer& timer = *BuildNeedy().timer;
    timer.StartTimer();
    const std::pair<float, const char*> cases[] = {{4.5f, "04"}, {5.5f, "06"}, {123, "123"}, {-3, "-03"}};
    for (const auto& [seconds, text] : cases) {
        timer.TimeRemaining = seconds;
        timer.UpdateSevenSegText();
        EXPECT_EQ(Shown(), text);
    }
}

TEST_F(NeedyComponentTest, TheActivationOverlayFlashesEachTimeAndGoesAway) {
    const engine::GameObject& overlay = Make(R"({ "use": "hud/NeedyActivationUI" })");
    const float& alpha = overlay.GetComponent<engine::CanvasGroup>()->Alpha;
    for (int time = 0; time < 2; ++time) {
        overlay.GetComponent<NeedyActivationUI>()->PlayNeedyActivationAnimation();
        EXPECT_TRUE(RunUntil([&] { return alpha > 0.9f; }, 0.2f));
        RunSeconds(2);
        EXPECT_EQ(alpha, 0);
    }
}

}  // namespace
}  // namespace game
