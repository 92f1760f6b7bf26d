#include "modules/capacitor/NeedyDischargeComponent.h"

#include "engine/audio/Audio.h"
#include "modules/capacitor/Capacitor.h"
#include "modules/capacitor/DeathBar.h"
#include "modules/capacitor/LightBulb.h"
#include "modules/capacitor/SpringedSwitch.h"
#include "modules/parts/ToneGenerator.h"
#include "support/BombTest.h"

namespace game {
namespace {

using State = NeedyComponent::NeedyStateEnum;

struct CapacitorTest : BombTest {
    engine::Ptr<NeedyDischargeComponent> Needy;

    void SetUp() override {
        Setting.TimeBeforeNeedyActivation = 1;
        Build({ComponentTypeEnum::NeedyCapacitor, ComponentTypeEnum::Maze});
        Needy = &Module<NeedyDischargeComponent>();
        ASSERT_TRUE(RunUntil([&] { return Needy->State() == State::Running; }));
    }

    const engine::GameObject& Lever() const { return Needy->DischargeButton->Owner(); }
    float Bar() const { return Needy->DeathBarParent->DeathBar()->Value(); }
};

TEST_F(CapacitorTest, TheHeldLeverWindsCountdownBarAndToneBackButNotBeyondFull) {
    RunSeconds(30);
    EXPECT_NEAR(Bar(), 0.75f, 0.01f);
    EXPECT_EQ(Needy->DischargeLight->Brightness(), 0);
    const float tone = Needy->ToneGenerator->Frequency();

    Hold(Lever());
    RunSeconds(2);
    EXPECT_NEAR(Needy->TimeRemaining(), 20, 0.2f);
    EXPECT_NEAR(Bar(), 0.5f, 0.01f);
    EXPECT_EQ(Needy->DischargeLight->Brightness(), Bar());
    EXPECT_LT(Needy->ToneGenerator->Frequency(), tone);

    RunSeconds(10);
    EXPECT_NEAR(Needy->TimeRemaining(), 40, 0.2f);
    Release(Lever());
    RunSeconds(5);
    EXPECT_NEAR(Needy->TimeRemaining(), 35, 0.2f);
    EXPECT_LT(engine::Angle(Lever().LocalRotation(), engine::Euler(Needy->DischargeButton->RotationIdle)), 0.1f);
    EXPECT_EQ(Strikes, 0);
}

TEST_F(CapacitorTest, AtZeroItBurstsForOneStrikeAndStaysDead) {
    RunSeconds(39.9f);
    EXPECT_EQ(Strikes, 0);
    EXPECT_NEAR(Needy->ToneGenerator->Frequency(), Needy->MaxTone, 10);
    EXPECT_EQ(engine::Audio::CountVoices("needy_warning"), 0);
    RunSeconds(0.2f);
    EXPECT_EQ(engine::Audio::CountVoices("capacitorpop"), 1);
    EXPECT_TRUE(Needy->Capacitor->ExplodedCapacitor->IsActiveInHierarchy());

    Hold(Lever());
    RunSeconds(90);
    EXPECT_EQ(Strikes, 1);
    EXPECT_EQ(Needy->State(), State::Terminated);
    EXPECT_EQ(Needy->ToneGenerator->Frequency(), ToneGenerator::QUIET);
    EXPECT_EQ(Needy->DischargeLight->Brightness(), 0);
}

TEST_F(CapacitorTest, FallsSilentOnceTheBombIsDefused) {
    RunSeconds(30);
    EXPECT_GT(Needy->ToneGenerator->Frequency(), ToneGenerator::QUIET);
    for (BombComponent* module : Bomb->BombComponents)
        if (module->IsSolvable) module->HandlePass();
    RunFrames(2);
    EXPECT_EQ(Needy->ToneGenerator->Frequency(), ToneGenerator::QUIET);
}

}  // namespace
}  // namespace game
