#include "core/BombEvents.h"
#include "core/CoreTest.h"
#include "core/StatusLight.h"
#include "core/StrikeIndicator.h"
#include "engine/audio/Audio.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/Text.h"
#include "flow/visuals/VertexColor.h"
#include "platform/Util.h"
#include "progress/RecordManager.h"
#include "progress/missions/Mission.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

using engine::Audio;
using testing::ElementsAre;
using testing::Pair;

class BombLifeTest : public CoreTest {
protected:
    BombLifeTest() {
        AddModule("A");
        AddModule("B");
    }

    std::shared_ptr<GameRecord> BuildRecorded() {
        MissionManager::Instance().Initialize();  // to count the round as the game closes
        Build({});
        Mission mission;
        mission.GeneratorSetting = Setting;
        RecordManager::Instance().StartNewRound(mission, Bomb->Seed, {}, std::nullopt);
        return RecordManager::Instance().GetCurrentRecord();
    }

    int LitLamps() const {
        return std::ranges::count_if(Bomb->StrikeIndicator->ActiveStrikeIndicators, [](const VertexColor* lamp) {
            return lamp->GetComponent<engine::MeshRenderer>()->IsActiveAndEnabled();
        });
    }
};

TEST_F(BombLifeTest, StrikesSpeedUpTheTimerAndLightLampsUntilTheLimit) {
    const struct {
        int Limit, Lamps;
        std::vector<float> Rates;
    } cases[] = {{1, 0, {}}, {3, 2, {1.25, 1.5}}, {10, 4, {1.25, 1.5, 1.75, 2, 2, 2, 2, 2, 2}}};
    for (const auto& [limit, lamps, rates] : cases) {
        SCOPED_TRACE(limit);
        Setting.NumStrikes = limit;
        const auto record = BuildRecorded();
        EXPECT_EQ(Bomb->StrikeIndicator->NumIndicators(), lamps);
        EXPECT_EQ(Bomb->StrikeIndicator->WithoutStrikesMesh->IsActiveSelf(), lamps == 0);
        for (const float rate : rates) {
            Strike("A");
            EXPECT_EQ(Timer().GetRate(), rate);
            EXPECT_EQ(LitLamps(), std::min(Strikes, lamps));
        }
        EXPECT_FALSE(Bomb->HasDetonated());

        Strike("B");
        EXPECT_TRUE(Bomb->HasDetonated());
        EXPECT_FALSE(Bomb->Owner().IsActiveSelf());
        EXPECT_EQ(Bomb->NumStrikes, limit - 1);
        EXPECT_EQ(record->Result, GameResultEnum::ExplodedDueToStrikes);
        EXPECT_EQ(record->GetStrikeCount(), limit);
    }
}

TEST_F(BombLifeTest, LampsBlinkBeforeTheLastStrikeUntilTheBombIsOver) {
    for (const bool isSolved : {true, false}) {
        Build({});
        Strike("A");
        RunSeconds(0.3f);
        EXPECT_EQ(LitLamps(), 1);
        Strike("A");
        RunSeconds(0.3f);
        EXPECT_EQ(LitLamps(), 0);
        RunSeconds(0.3f);
        EXPECT_EQ(LitLamps(), 2);

        if (isSolved)
            for (const char* module : {"A", "B"}) Named(module).HandlePass();
        else
            Bomb->StrikeIndicator->OnBomDetonated();
        EXPECT_FALSE(RunUntil([&] { return LitLamps() == 0; }, 2));
    }
}

TEST_F(BombLifeTest, TheLastPassSolvesAndASolvedBombCanStillExplode) {
    std::vector<bool> finals;
    BombComponentEvents::OnComponentPass.Add([&](BombComponent&, bool isFinal) { finals.push_back(isFinal); });
    Setting.NumStrikes = 1;
    const auto record = BuildRecorded();
    Named("A").HandlePass();
    Named("A").HandlePass();
    EXPECT_TRUE(Timer().IsUpdating());
    Named("B").HandlePass();
    EXPECT_THAT(finals, ElementsAre(false, true));
    EXPECT_EQ(record->ModuleSolveCount, 2);

    Timer().StartTimer();
    EXPECT_FALSE(Timer().IsUpdating());
    EXPECT_FALSE(Timer().text->IsEnabled());
    RunSeconds(1.6f);
    EXPECT_TRUE(Timer().text->IsEnabled());

    Strike("A");
    EXPECT_TRUE(Bomb->HasDetonated());
}

TEST_F(BombLifeTest, ALongCountdownKeepsTime) {
    Setting.TimeLimit = 1800;
    BuildRecorded();
    Timer().StartTimer();
    const float before = Timer().TimeRemaining;
    RunFrames(60 * 60);
    EXPECT_NEAR(before - Timer().TimeRemaining, 60, 0.001);
}

TEST_F(BombLifeTest, ResultsTellTheTimeThatTheTimerShowed) {
    BuildRecorded();
    Timer().StartTimer();
    Timer().SubtractTime(Timer().TimeRemaining - 60);
    while (Timer().TimeRemaining > 1) {
        RunFrames();
        const float remaining = Setting.TimeLimit - Timer().TimeElapsed();  // a record keeps what has elapsed
        ASSERT_EQ(fmt::format("{:0>6}", Util::GetResultsFormattedTimeRemaining(remaining)),
                  TimerComponent::GetFormattedTime(Timer().TimeRemaining, true) + "s");
    }
}

TEST_F(BombLifeTest, TimeThatIsTakenAwayCountsAsElapsedAndEndsWithTheBomb) {
    Setting.TimeLimit = 100;
    BuildRecorded();
    const float elapsed = Timer().TimeElapsed();
    Timer().SubtractTime(30);
    EXPECT_EQ(Timer().text->Content, "01:10");
    EXPECT_FLOAT_EQ(Timer().TimeElapsed(), elapsed + 30);
    Timer().SubtractTime(500);
    EXPECT_EQ(Timer().TimeRemaining, 0);
    EXPECT_FALSE(Bomb->HasDetonated());
    RunFrames();
    EXPECT_TRUE(Bomb->HasDetonated());
}

TEST_F(BombLifeTest, DetonatesOnceAndThenIgnoresPasses) {
    const auto record = BuildRecorded();
    std::vector<bool> seenAsDetonated;
    BombEvents::OnBombDetonated.Add([&] { seenAsDetonated.push_back(Bomb->HasDetonated()); });
    Bomb->Detonate();
    Bomb->Detonate();
    EXPECT_THAT(seenAsDetonated, ElementsAre(false));
    Named("A").HandlePass();
    EXPECT_EQ(record->ModuleSolveCount, 0);
}

TEST_F(BombLifeTest, StatusLightFlashesForAStrikeUnlessItIsGreen) {
    Setting.NumStrikes = 4;
    Build({});
    const StatusLight& light = *Named("A").StatusLightParent->StatusLight;
    const auto shown = [&] {
        return std::vector{light.InactiveLight->IsActiveSelf(), light.StrikeLight->IsActiveSelf(),
                           light.PassLight->IsActiveSelf()};
    };
    Strike("A");
    EXPECT_THAT(shown(), ElementsAre(false, true, false));
    RunSeconds(1.1f);
    EXPECT_THAT(shown(), ElementsAre(true, false, false));
    Strike("A");
    for (const bool active : {false, true}) light.Owner().SetActive(active);  // a mod may hide what it lies on
    EXPECT_THAT(shown(), ElementsAre(true, false, false));
    Named("A").HandlePass();
    Strike("A");
    EXPECT_THAT(shown(), ElementsAre(false, false, true));
    EXPECT_EQ(Bomb->NumStrikes, 3);
}

TEST_F(BombLifeTest, AModuleWithoutABombCanPassAndStrike) {
    auto& module = engine::GameObject::Create("Alone").AddComponent<BombComponent>();
    module.HandleStrike(InteractionTypeEnum::Other);
    module.HandlePass();
    EXPECT_EQ(Strikes, 1);
    EXPECT_EQ(Passes, 1);
}

TEST_F(BombLifeTest, TimerTicksAtOnceSkipsSecondsAndExplodesAtZero) {
    Setting.TimeLimit = 4;
    const auto record = BuildRecorded();
    std::vector<std::pair<int, int>> ticks;
    Timer().TimerTick.Add([&](int elapsed, int remaining) { ticks.emplace_back(elapsed, remaining); });

    RunFrames();
    EXPECT_EQ(Audio::CountVoices("doublebeep"), 1);
    EXPECT_EQ(Timer().text->Content, "03. 98");
    Timer().SetRateModifier(130);
    RunFrames();
    EXPECT_EQ(Audio::CountVoices("singlebeep"), 1);
    RunFrames();

    EXPECT_THAT(ticks, ElementsAre(Pair(0, 3), Pair(2, 1), Pair(4, -1)));
    EXPECT_TRUE(Bomb->HasDetonated());
    EXPECT_EQ(record->Result, GameResultEnum::ExplodedDueToTime);
    EXPECT_EQ(Timer().text->Content, "00. 00");
}

TEST(TimerTextTest, ShowsHundredthsUnderAMinute) {
    const std::pair<float, const char*> cases[] = {{300, "05:00"},    {599.9f, "09:59"},  {3725, "62:05"},
                                                   {60, "01:00"},     {59.999f, "59.99"}, {9.5f, "09.50"},
                                                   {0.004f, "00.00"}, {-3, "00.00"}};
    for (const auto& [time, text] : cases) EXPECT_EQ(TimerComponent::GetFormattedTime(time, true), text);
    EXPECT_EQ(TimerComponent::GetFormattedTime(42.5f, false), "00:42");
}

}  // namespace
}  // namespace game
