#include "core/interaction/Selectable.h"
#include "engine/Application.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "modules/prototypes/rhythm/RhythmHeavenComponent.h"
#include "modules/prototypes/rhythm/SubComponentMachine.h"
#include "support/PrototypeTest.h"

using namespace game;

namespace {

struct RhythmMakerTest : GameTest {
    using Scheduling = RhythmMaker::SchedulingType;

    /// Lets the audio clock run on, and answers the positions of the events that the update fires.
    std::vector<double> After(RhythmMaker& maker, float seconds) {
        Fired.clear();
        engine::Application::RunFrame(seconds);
        maker.UpdateRhythm();
        return Fired;
    }

    std::vector<double> Fired;
};

TEST_F(RhythmMakerTest, FiresEachEventOnceACycleAndOnceInALongFrameUntilItHasStopped) {
    using Positions = std::vector<double>;
    RhythmMaker maker(2, Scheduling::None);
    double cycleStart = 0;
    for (const double position : {0.75, 0.0, 0.25})
        maker.AddRhythmEvent(position, [&](double passed, double, double start, double) {
            Fired.push_back(passed);
            cycleStart = start;
        });
    const double start = maker.StartRhythm();

    EXPECT_EQ(After(maker, 0), Positions({0}));
    EXPECT_EQ(After(maker, 0.25f), Positions());
    EXPECT_EQ(After(maker, 0.5f), Positions({0.25}));
    EXPECT_EQ(After(maker, 1.5f), Positions({0, 0.75}));
    EXPECT_DOUBLE_EQ(cycleStart, start);
    EXPECT_EQ(After(maker, 6.5f), Positions({0, 0.25, 0.75}));
    EXPECT_DOUBLE_EQ(cycleStart, start + 6);
    EXPECT_NEAR(maker.Value(), 0.375, 1e-9);

    maker.StopRhythm(0);
    EXPECT_EQ(After(maker, 2), Positions({0, 0.75}));
    EXPECT_EQ(maker.CurrentState(), RhythmMaker::State::Stopped);
    EXPECT_EQ(After(maker, 2), Positions());
    EXPECT_THROW(RhythmMaker(0, Scheduling::None), std::invalid_argument);
}

TEST_F(RhythmMakerTest, StartsClipsAheadOfTheirBeatFromTheWarmUpToTheEndOfTheRun) {
    for (const Scheduling type : {Scheduling::None, Scheduling::Delayed, Scheduling::EngineScheduled}) {
        auto& source = engine::GameObject::Create("Source").AddComponent<engine::AudioSource>();
        source.Clip = engine::AudioClip::Load("sounds/effects/rhythm_filler.ogg");
        RhythmMaker maker(4, type);
        maker.RegisterSound(0.125, {.LeadInTime = 0.75, .Source = &source});

        const double warmUp = maker.StartRhythm() - engine::Audio::Clock();
        EXPECT_NEAR(warmUp, type == Scheduling::None ? 0.25 : 1.25, 1e-9);
        // Each clip ends its length after a start that lies 0.25 s before a cycle; the third beat is after the end.
        std::vector<double> ends;
        for (int step = 1; step < 14 * 64; ++step) {
            const bool wasPlaying = source.IsPlaying();
            After(maker, 1.f / 64);
            if (step == 6 * 64) maker.StopRhythm(0);
            if (wasPlaying && !source.IsPlaying()) ends.push_back(step / 64.0 - warmUp - source.Clip.Length());
        }
        EXPECT_THAT(ends, testing::Pointwise(testing::DoubleNear(0.04), {-0.25, 3.75}));
    }
}

struct RhythmTest : PrototypeTest {
    using Type = RhythmSubComponent::SubComponentType;

    RhythmHeavenComponent& Rhythm = BuildWith<RhythmHeavenComponent>("Rhythm");
    SubComponentMachine& Machine = *Rhythm.SubComponents;

    void Act() const { Press(Machine.SelectableParent->Children.at(0)->Owner()); }
    void ReachWindow() const {
        ASSERT_TRUE(RunUntil([this] { return !Rhythm.IsValidTime(); }, 2));
        ASSERT_TRUE(RunUntil([this] { return Rhythm.IsValidTime(); }, 3));
    }
    /// Ends in the window of the last sub-component.
    std::vector<Type> PlayUpToTheLast() const {
        std::vector<Type> played;
        Act();
        for (ReachWindow(); !HasFatalFailure() && Rhythm.ActionQueue().size() > 1; ReachWindow()) {
            played.push_back(Machine.CurrentType());
            Act();
            Act();  // counts once
        }
        return played;
    }
};

TEST_F(RhythmTest, PassesWhenAllButTheLastAreHit) {
    const std::vector<Type> played = PlayUpToTheLast();
    ASSERT_GE(played.size(), 7u);
    EXPECT_EQ(played[0], Type::WarmUpButton1);
    EXPECT_EQ(played[1], Type::WarmUpButton2);
    EXPECT_EQ(Passes, 0);

    // This frame reaches into the next cycle, which then runs on an empty queue.
    engine::Application::RunFrame(0.9f);
    RunSeconds(4);
    EXPECT_EQ(Passes, 1);
    EXPECT_EQ(Strikes, 0);
    EXPECT_EQ(Machine.CurrentType(), Type::None);
}

TEST_F(RhythmTest, AMissOrAnEarlyActEndsTheRunAndOnlyTheForbiddenOneStrikes) {
    Act();
    RunSeconds(3);
    EXPECT_EQ(Machine.CurrentType(), Type::StartButton);

    Act();
    RunSeconds(0.6f);
    Act();
    RunSeconds(2);
    EXPECT_EQ(Machine.CurrentType(), Type::StartButton);
    EXPECT_EQ(Strikes, 0);

    for (int run = 1; run <= 2; ++run) {
        PlayUpToTheLast();
        Act();
        RunSeconds(2);
        EXPECT_EQ(Machine.CurrentType(), Type::StartButton);
        EXPECT_EQ(Strikes, run);
    }
    EXPECT_EQ(Passes, 0);
}

TEST_F(RhythmTest, AFuseFliesOffUnlessTheCarriageSlidesAndIsTakenBack) {
    const engine::GameObject& fuse = Machine.Fuse->Owner();
    Machine.OnInteract.Clear();
    Machine.SwitchToComponent(Type::Fuse, /*animated=*/true, 0.4f);
    RunSeconds(0.3f);
    Press(fuse);
    EXPECT_FALSE(Machine.Fuse->Interacted());

    RunSeconds(0.3f);
    const engine::Vec3 rest = fuse.Position();
    Press(fuse);
    RunSeconds(0.1f);
    EXPECT_NEAR(glm::distance(fuse.Position(), rest), 0.12f, 0.06f);

    Machine.SwitchToComponent(Type::Fuse, /*animated=*/false);
    EXPECT_LT(glm::distance(fuse.Position(), rest), 1e-5f);
    EXPECT_FALSE(Machine.Fuse->Interacted());
}

}  // namespace
