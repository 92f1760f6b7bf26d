#include "core/BombEvents.h"
#include "core/GameEvents.h"
#include "core/StrikeIndicator.h"
#include "core/interaction/Selectable.h"
#include "core/needy/NeedyComponent.h"
#include "core/widgets/Widget.h"
#include "engine/Application.h"
#include "engine/audio/Audio.h"
#include "engine/data/Resources.h"
#include "engine/render/MeshRenderer.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/pacing/PaceMaker.h"
#include "flow/props/AlarmClock.h"
#include "flow/rooms/FacilityRoom.h"
#include "flow/states/PostGameState.h"
#include "flow/visuals/VertexColor.h"
#include "modules/parts/AbstractWire.h"
#include "progress/DemoManager.h"
#include "progress/ProgressionManager.h"
#include "progress/RecordManager.h"
#include "progress/StatsIDs.h"
#include "progress/StatsManager.h"
#include "support/RoundTest.h"
#include "support/Tournaments.h"

namespace {

using namespace game;
using engine::Application;
using engine::Time;
using testing::ElementsAre;
using testing::HasSubstr;
using enum ComponentTypeEnum;

class RoundFlow : public RoundTest {
protected:
    static double SecondsUntil(const std::function<bool()>& condition) {
        const double start = Time::Now();
        EXPECT_TRUE(RunUntil(condition));
        return Time::Now() - start;
    }
    static double SecondsUntil(State state) {
        return SecondsUntil([state] { return Scene().CurrentState() == state; });
    }
    static GameResultEnum Result() { return RecordManager::Instance().GetCurrentRecord()->Result; }
    static std::string Saved(const char* file) {
        return engine::ReadFile(Application::PersistentDataPath / file).value_or("");
    }
    static void Strike() { Module(Memory).HandleStrike(InteractionTypeEnum::Other); }
};

TEST_F(RoundFlow, LightsAfterSixSecondsCountdownAfterEightResultsTenAfterTheDefusal) {
    EnterRound({Memory});
    EXPECT_NEAR(SecondsUntil([] { return Module(Memory).IsActive; }), 6, 0.02);
    EXPECT_NEAR(SecondsUntil([] { return Bomb().GetTimer()->IsUpdating(); }), 2, 0.02);
    RunSeconds(10);
    Module(Memory).HandlePass();
    EXPECT_NEAR(SecondsUntil(State::PostGame), 10, 0.1);
    EXPECT_EQ(Result(), GameResultEnum::Defused);
    EXPECT_NEAR(Round().GetElapsedRealTime(), 18, 0.05);
    EXPECT_THAT(Saved("progression.xml"), HasSubstr("custom"));
}

TEST_F(RoundFlow, TheAlarmsOfADefusedRoundAreNotHeardAtTheResults) {
    StartRound({Memory});
    dynamic_cast<FacilityRoom&>(*Round().Room).TurnOnAlarmClock();
    Module(Memory).HandlePass();
    Reach(State::PostGame);
    for (const char* sound : {"alarm_clock_beep", "alarm_clock_snooze"})
        EXPECT_EQ(engine::Audio::CountVoices(sound), 0) << sound;
}

TEST_F(RoundFlow, ARetryPlaysTheSameBombAndAnotherStartGetsAFreshSeed) {
    Mission.GeneratorSetting.TimeLimit = 1;
    StartRound({Memory}, /*seed*/ 42);
    EXPECT_NEAR(SecondsUntil(State::PostGame), 1 + 4, 0.1);
    EXPECT_EQ(Result(), GameResultEnum::ExplodedDueToTime);
    EXPECT_FALSE(engine::Audio::IsBusMuted("Normal"));

    EXPECT_TRUE(Scene().PostGameState->Retry());
    EXPECT_FALSE(Scene().PostGameState->Restart());
    Reach(State::Gameplay);
    EXPECT_EQ(Bomb().Seed, 42);

    Reach(State::PostGame);
    Scene().PostGameState->Restart();
    ReachSetup();
    Scene().StartMission("firsttime");
    Reach(State::Gameplay);
    EXPECT_NE(Bomb().Seed, 42);

    GameplayState::BombSeedToUse = 42;
    Scene().ReturnToSetupState();
    ReachSetup();
    Scene().StartFreeplay({.ModuleCount = 4, .Time = 90});
    Reach(State::Gameplay);
    EXPECT_NE(Bomb().Seed, 42);
    EXPECT_EQ(Bomb().GetSolvableComponentCount(), 4);
}

/// By the seconds between the defusal and the explosion: before the fade, during it, and in the dark after it.
class LateExplosion : public RoundFlow, public testing::WithParamInterface<float> {};

TEST_P(LateExplosion, VoidsTheDefusal) {
    Mission.GeneratorSetting.NumStrikes = 1;
    StartRound({Memory});
    int results = 0;
    GameEvents::OnGameStateChange.Add(&Scene(), [&](State state) { results += state == State::PostGame; });
    Module(Memory).HandlePass();
    RunSeconds(GetParam());
    Application::OnPause(true);
    Strike();
    RunSeconds(20);
    EXPECT_EQ(results, 1);
    EXPECT_EQ(Result(), GameResultEnum::ExplodedDueToStrikes);
    EXPECT_FALSE(ProgressionManager::Instance().HasBeatenMission(Mission.ID));
}
INSTANTIATE_TEST_SUITE_P(, LateExplosion, testing::Values(1.0f, 7.0f, 9.5f));

TEST_F(RoundFlow, AnExplosionStandsWhoeverElseReactsToItOrCausesIt) {
    Mission.GeneratorSetting.NumStrikes = 1;
    for (const bool isDefusedFirst : {false, true}) {
        SCOPED_TRACE(isDefusedFirst);
        StartRound({Memory});
        if (isDefusedFirst) {
            BombEvents::OnBombSolved.Add(&Bomb(), &Strike);
            Module(Memory).HandlePass();
        } else {
            BombEvents::OnBombDetonated.Add(&Bomb(), [] { Module(Memory).HandlePass(); });
            Strike();
        }
        Reach(State::PostGame);
        EXPECT_EQ(Result(), GameResultEnum::ExplodedDueToStrikes);
        EXPECT_FALSE(ProgressionManager::Instance().HasBeatenMission(Mission.ID));
        Scene().PostGameState->Restart();
    }
}

TEST_F(RoundFlow, AnExplosionDoesNotHoldBackAPlayerWhoIsLeaving) {
    Mission.GeneratorSetting.NumStrikes = 1;
    StartRound({Memory});
    Scene().ReturnToSetupState();
    Strike();
    ReachSetup();
    EXPECT_FALSE(engine::Audio::IsBusMuted("Normal"));

    StartRound({Memory});
    Scene().Exit();
    Strike();
    EXPECT_TRUE(RunUntil(Application::IsQuitting));
}

TEST_F(RoundFlow, ATournamentCanGoToItsNextTurnWithoutTheResults) {
    const Tournament& tournament = HoldTournament();
    StartRound({Memory});
    DemoManager::Instance().Settings.SkipTournamentPostGame = true;
    Module(Memory).HandlePass();
    ReachSetup();
    EXPECT_GT(tournament.GetScore(tournament.Teams[0]), 0);
    EXPECT_EQ(tournament.CurrentRound()->CurrentTeam, &tournament.Teams[1]);
}

TEST_F(RoundFlow, AnUnknownMissionLeadsBackToSetup) {
    ReachSetup();
    Scene().StartMission("nowhere");
    Reach(State::Setup);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("nowhere")));
}

TEST_F(RoundFlow, ACaseWithoutASlotForTheTimerLeadsBackToSetup) {
    AddResource("templates/Timeless.json", R"({ "use": "bomb/Case", "parts": { "for": { "face": ["Front", "Rear"] },
        "each": { "{face}": { "components": [{ "type": "BombFace", "TimerAnchors": ["/Visual"] }] } } } })");
    GameplayState::GameplayRoomTemplateOverride = &engine::Templates::Parse(R"({ "use": "rooms/Facility",
        "components": [{ "type": "FacilityRoom", "BombTemplateOverride": "@Timeless" }] })");
    ReachSetup();
    Scene().StartMission("firsttime");
    Reach(State::Setup);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("No slot for the timer"), HasSubstr("cannot be played")));
}

TEST_F(RoundFlow, AStateChangeIsToldBeforeItHappensAndAThrowingListenerCannotStopIt) {
    StartRound({Memory});
    GameEvents::OnGameStateChange.Add(&Scene(), [](State state) {
        EXPECT_NE(Scene().CurrentState(), state);
        throw std::runtime_error("oops");
    });
    Scene().Exit();
    Scene().Exit();
    EXPECT_TRUE(RunUntil(Application::IsQuitting));
    EXPECT_EQ(Scene().CurrentState(), State::Quitting);
    EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr("Exception OnGameStateChange: oops")).Times(2));
}

TEST_F(RoundFlow, PausingAndClosingSave) {
    StartRound({Memory, Morse});
    Module(Memory).HandlePass();
    Application::OnPause(true);
    EXPECT_THAT(Saved("progression.xml"), HasSubstr("Memory"));
    Module(Morse).HandlePass();
    Application::OnQuitting();
    EXPECT_THAT(Saved("progression.xml"), HasSubstr("Morse"));
}

/// By how the round ends, and the seconds from there to the end of the game: before the results, and after them.
class LateQuitting : public RoundFlow, public testing::WithParamInterface<std::tuple<bool, float>> {};

TEST_P(LateQuitting, CountsTheRoundOnce) {
    const auto& [isDefused, seconds] = GetParam();
    const char* total = isDefused ? StatsIDs::STAT_BOMBS_DEFUSED : StatsIDs::STAT_BOMBS_EXPLODED;
    const auto count = [total] { return StatsManager::Instance().GetStatIntValue(total); };
    Mission.GeneratorSetting.NumStrikes = 1;
    StartRound({Memory});
    const int before = count();
    if (isDefused)
        Module(Memory).HandlePass();
    else
        Strike();
    RunSeconds(seconds);
    Application::OnQuitting();
    EXPECT_EQ(count(), before + 1);
    if (!isDefused) return;
    for (const char* file : {"progression.xml", "best_times.xml"}) EXPECT_THAT(Saved(file), HasSubstr(Mission.ID));
}
INSTANTIATE_TEST_SUITE_P(, LateQuitting, testing::Combine(testing::Bool(), testing::Values(0.0f, 9.5f, 15.0f)));

TEST_F(RoundFlow, TheRoundEndsWithTheLastOfSeveralBombs) {
    StartRound({Memory});
    GeneratorSetting setting = Round().Mission->GeneratorSetting;
    setting.ComponentPools.push_back({.Count = 1, .ComponentTypes = {NeedyKnob}});
    setting.TimeLimit += 60;
    RunSeconds(2);
    game::Bomb& second = *Round().SpawnBomb(setting, *Round().Room->BombSpawnPosition, 2);
    second.StrikeIndicator->StartPanic();
    RunFrames();
    EXPECT_FALSE(Round().RemoveBomb(second));
    Module(Memory).HandlePass();
    EXPECT_EQ(Scene().CurrentState(), State::Gameplay);
    EXPECT_NE(second.GetComponentInChildren<NeedyComponent>()->State(), NeedyComponent::NeedyStateEnum::BombComplete);
    const auto& lamp = second.StrikeIndicator->ActiveStrikeIndicators[0]->NeedComponent<engine::MeshRenderer>();
    for (const bool isLit : {false, true, false}) EXPECT_TRUE(RunUntil([&] { return lamp.IsEnabled() == isLit; }, 1));
    for (BombComponent* module : second.BombComponents)
        if (module->IsSolvable) module->HandlePass();
    EXPECT_EQ(Result(), GameResultEnum::Defused);
    EXPECT_NEAR(RecordManager::Instance().GetCurrentRecord()->TimeElapsed, second.GetTimer()->TimeElapsed() + 2, 0.2f);
    EXPECT_TRUE(Round().RemoveBomb(second));
    EXPECT_EQ(Round().Bombs.size(), 1u);
}

TEST_F(RoundFlow, AButtonThatIsLetGoAfterTheEndIsNotJudged) {
    Mission.GeneratorSetting.NumStrikes = 1;
    for (const GameResultEnum end : {GameResultEnum::Defused, GameResultEnum::ExplodedDueToTime}) {
        StartRound({BigButton});
        Selectable& button = *Module(BigButton).GetComponent<Selectable>()->GetDefaultChild();
        button.HandleInteract();
        RunSeconds(1);
        if (end == GameResultEnum::Defused)
            Module(BigButton).HandlePass();
        else
            Bomb().OnTimeUp();
        button.OnInteractEnded();
        EXPECT_EQ(Result(), end);
        EXPECT_EQ(RecordManager::Instance().GetCurrentRecord()->GetStrikeCount(), 0);
        Scene().ReturnToSetupState();
    }
}

TEST_F(RoundFlow, OneOfTwoBombsIsSafeOnceItIsDefusedAndMayGo) {
    Mission.GeneratorSetting.NumStrikes = 1;
    StartRound({Wires});
    GeneratorSetting setting = Round().Mission->GeneratorSetting;
    setting.ComponentPools.push_back({.Count = 1, .ComponentTypes = {Memory}});
    const game::Bomb& second = *Round().SpawnBomb(setting, *Round().Room->BombSpawnPosition, 2);
    RunFrames(2);
    Module(Wires).HandlePass();
    for (Selectable* wire : Module(Wires).GetComponent<Selectable>()->Children)
        if (wire) wire->HandleInteract();
    for (AbstractWire* wire : Module(Wires).GetComponentsInChildren<AbstractWire>()) wire->InteractFromUI();
    EXPECT_FALSE(Bomb().HasDetonated());
    engine::Destroy(&Bomb().Owner());
    for (BombComponent* module : second.BombComponents)
        if (module->IsSolvable) module->HandlePass();
    EXPECT_EQ(Result(), GameResultEnum::Defused);
}

TEST_F(RoundFlow, AFixtureAndTheAlarmClockMayGo) {
    EnterRound({Memory});
    engine::Destroy(&Bomb().GetComponentInChildren<Widget>()->Owner());
    ASSERT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
    engine::Destroy(&Round().Room->GetComponentInChildren<AlarmClock>()->Owner());
    Module(Memory).HandlePass();
    Reach(State::PostGame);
}

TEST_F(RoundFlow, ASecondBombWithATimeOfItsOwnLeavesNoneInTheReport) {
    Mission.GeneratorSetting.TimeLimit = 60;
    for (const GameResultEnum end : {GameResultEnum::ExplodedDueToTime, GameResultEnum::Defused}) {
        StartRound({Memory});
        GeneratorSetting setting = Round().Mission->GeneratorSetting;
        setting.TimeLimit = end == GameResultEnum::Defused ? 300 : 30;
        const game::Bomb& second = *Round().SpawnBomb(setting, *Round().Room->BombSpawnPosition, 2);
        RunSeconds(5);
        Module(Memory).HandlePass();
        RunSeconds(setting.TimeLimit / 3);
        if (end == GameResultEnum::Defused)
            for (BombComponent* module : second.BombComponents)
                if (module->IsSolvable) module->HandlePass();
        Reach(State::PostGame);
        EXPECT_EQ(Result(), end);
        EXPECT_NEAR(RecordManager::Instance().GetCurrentRecord()->TimeRemaining(), 0, 0.1f);
        Scene().ReturnToSetupState();
    }
}

TEST_F(RoundFlow, PacingRunsEachActionOnceAndTheLastMinuteAtSixtySeconds) {
    Mission.PacingEventsEnabled = true;
    Mission.GeneratorSetting.TimeLimit = 600;
    StartRound({Memory});
    std::vector<int> idle, lastMinute;
    const auto note = [](std::vector<int>& times) {
        return [&times] { times.push_back(static_cast<int>(Round().GetTimeRemaining())); };
    };
    Round().GetPaceMaker()->Actions = {{"Idle", PaceEvent::Idle_DoingWell, note(idle)},
                                       {"Last", PaceEvent::OneMinuteLeft, note(lastMinute)}};
    RunSeconds(590);
    EXPECT_THAT(idle, ElementsAre(testing::Lt(580)));
    EXPECT_THAT(lastMinute, ElementsAre(60));
}

TEST_F(RoundFlow, TheLastMinuteIsThatOfABombWhichIsNotDefused) {
    StartRound({Memory});
    int alarms = 0;
    Round().GetPaceMaker()->Actions = {{"Last", PaceEvent::OneMinuteLeft, [&] { ++alarms; }}};
    GeneratorSetting setting = Round().Mission->GeneratorSetting;
    setting.TimeLimit = 80;
    Round().SpawnBomb(setting, *Round().Room->BombSpawnPosition, 2);
    Bomb().GetTimer()->TimeRemaining = 61.5f;
    Module(Memory).HandlePass();
    RunSeconds(18);
    EXPECT_NEAR(Round().GetTimeRemaining(), 62, 0.1f);
    EXPECT_EQ(alarms, 0);
    RunSeconds(2);
    EXPECT_EQ(alarms, 1);
}

TEST_F(RoundFlow, TheAlarmEndsWithTheBombThatItWasForAndComesBackForTheNext) {
    Mission.PacingEventsEnabled = true;
    StartRound({Memory});
    GeneratorSetting setting = Round().Mission->GeneratorSetting;
    setting.TimeLimit = 80;
    Round().SpawnBomb(setting, *Round().Room->BombSpawnPosition, 2);
    Bomb().GetTimer()->TimeRemaining = 61;
    const auto isRed = [] {
        return Round().Room->GetComponent<LightmapRoom>()->CurrentLightingConfig()->Name == "EmergencyRed";
    };
    EXPECT_TRUE(RunUntil(isRed, 2));
    dynamic_cast<FacilityRoom&>(*Round().Room).TurnOnAlarmClock();
    Module(Memory).HandlePass();
    RunSeconds(1);
    EXPECT_EQ(engine::Audio::CountVoices("alarm_clock_beep"), 1) << "it is for neither";
    EXPECT_FALSE(RunUntil(isRed, 15));
    EXPECT_TRUE(RunUntil(isRed, 5));
}

TEST_F(RoundFlow, ThePlayerIsRatedByModulesStrikesAndTime) {
    StartRound({Memory, Morse, Morse});
    Module(Morse).HandlePass();
    Strike();
    Bomb().GetTimer()->TimeRemaining = 150;
    EXPECT_FLOAT_EQ(PaceMaker::CalculatePlayerSuccessRating(), 0.25f + 0.15f + 0.1f);
}

TEST_F(RoundFlow, ATournamentCanForcePacingOnButNotOff) {
    using PacingEventsEnum = TournamentSettings::PacingEventsEnum;
    using enum PacingEventsEnum;
    Tournament& tournament = HoldTournament();
    StartRound({Memory});
    Round().Room->PacingActions = {
        {"A", PaceEvent::Idle_DoingWell}, {"B", PaceEvent::OneMinuteLeft}, {"C", PaceEvent::Idle_DoingWell}};
    const std::tuple<PacingEventsEnum, bool, std::size_t> cases[] = {
        {Default, false, 0}, {ForceNone, true, 3}, {ForceOneMinuteLeftOnly, false, 1}, {ForceAll, false, 3}};
    for (const auto& [forced, enabled, actions] : cases) {
        tournament.Settings.PacingEvents = forced;
        Round().GetPaceMaker()->StartRound({.PacingEventsEnabled = enabled});
        EXPECT_EQ(Round().GetPaceMaker()->Actions.size(), actions);
    }
}

}  // namespace
