#include "modules/memory/MemoryComponent.h"
#include "modules/parts/KeypadButton.h"
#include "modules/parts/StageIndicatorBar.h"
#include "rules/RuleManager.h"
#include "support/BombTest.h"

using namespace game;

namespace {

class MemoryTest : public BombTest {
protected:
    MemoryTest() { Setting.NumStrikes = 0; }

    MemoryComponent& Memory() const { return Module<MemoryComponent>(); }
    void Push(int index) const { Press(Memory().Buttons[index]->Owner()); }
    int RightButton() const { return RuleManager::Instance().MemoryRuleSet()->GetSolutionIndex(Memory()); }
    std::string Label(int index) const { return Memory().Buttons[index]->Text->Content; }
    int LitLamps() const {
        return std::ranges::count_if(Memory().StageIndicator->LED_On, [](auto& lamp) { return lamp->IsActiveSelf(); });
    }
    void AwaitStage() const {
        ASSERT_TRUE(RunUntil([this] { return Memory().IsInputValid; }, 5));
    }
};

TEST_F(MemoryTest, FiveRightPressesInARowPassAndAWrongOneBeginsAnew) {
    const struct {
        bool IsRight;
        int LampsBefore, Draws;
    } presses[] = {{true, 0, 3}, {true, 1, 3}, {false, 2, 8}, {true, 0, 3},
                   {true, 1, 3}, {true, 2, 3}, {true, 3, 3},  {true, 4, 0}};
    const engine::Random& random = engine::Random::Logic();
    for (const int manual : {1, 2}) {
        ManualSeed = manual;
        Build({ComponentTypeEnum::Memory}, manual + 10);
        for (const auto& press : presses) {
            RunSeconds(1.2f);
            EXPECT_EQ(LitLamps(), press.LampsBefore);
            EXPECT_EQ(Memory().DisplayText->Content, Memory().DisplaySequence.substr(press.LampsBefore, 1));
            EXPECT_EQ(Memory().DisplayText->Content, std::to_string(Memory().GetDisplayDigit()));
            EXPECT_EQ(Passes, 0);
            const auto before = random.Draws();
            Push((RightButton() + !press.IsRight) % 4);
            RunSeconds(3.2f);
            EXPECT_EQ(random.Draws() - before, press.Draws);
        }
        Push(0);
        EXPECT_EQ(LitLamps(), 5);
        EXPECT_EQ(Passes, 1);
        EXPECT_EQ(Strikes, 1);
    }
}

TEST_F(MemoryTest, RemembersPlaceAndLabelOfEachPressOfThisAttempt) {
    Build({ComponentTypeEnum::Memory});
    Push((RightButton() + 1) % 4);
    for (int stage = 1; stage < 5; ++stage) {
        AwaitStage();
        const int place = RightButton();
        const std::string label = Label(place);
        EXPECT_EQ(Memory().GetIndexOfButtonLabelled(std::stoi(label)), place);
        Push(place);
        AwaitStage();
        EXPECT_EQ(Memory().GetIndexOfButtonPressedInStage(stage), place);
        EXPECT_EQ(Label(Memory().GetIndexOfButtonWithSameLabelPressedInStage(stage)), label);
    }
    EXPECT_EQ(Memory().GetIndexOfButtonPressedInStage(5), -1);
    EXPECT_THAT(TakeErrors(), testing::SizeIs(1));
}

TEST_F(MemoryTest, PressesBeforeActivationAndBetweenStagesAreIgnored) {
    BuildInactive({ComponentTypeEnum::Memory});
    for (int i = 0; i < 4; ++i) Push(i);
    RunSeconds(1);
    EXPECT_LT(Memory().Buttons[0]->ButtonOffset(), -0.02f) << "a sunk button stays down";
    Activate();
    Push(RightButton());
    EXPECT_EQ(Memory().CurrentStage(), 1) << "the first stage is open as soon as its buttons rise";
    for (int tenth = 0; tenth < 28; ++tenth) {
        Push(tenth % 4);
        RunSeconds(0.1f);
    }
    EXPECT_EQ(Memory().CurrentStage(), 1);
    EXPECT_EQ(Strikes, 0);
}

}  // namespace
