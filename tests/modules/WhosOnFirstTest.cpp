#include "modules/parts/KeypadButton.h"
#include "modules/parts/StageIndicatorBar.h"
#include "modules/whosonfirst/WhosOnFirstComponent.h"
#include "platform/localization/Localization.h"
#include "rules/RuleManager.h"
#include "support/BombTest.h"

using namespace game;

namespace {

class WhosOnFirstTest : public BombTest {
protected:
    WhosOnFirstTest() { Setting.NumStrikes = 0; }

    WhosOnFirstComponent& Words() const { return Module<WhosOnFirstComponent>(); }
    void Push(int index) const { Press(Words().Buttons[index]->Owner()); }
    bool IsReady() const { return Words().ButtonsEmerged && Words().CurrentDisplayTermIndex >= 0; }
    void AwaitStage() const {
        ASSERT_TRUE(RunUntil([this] { return IsReady(); }, 5));
    }

    /// Found as with the manual, from the words that are seen.
    int RightButton() const {
        const auto rules = RuleManager::Instance().WhosOnFirstRuleSet();
        const auto find = [](const auto& table, const engine::Text& text) {
            return std::ranges::find_if(
                       table,
                       [&](const auto& entry) { return Localization::GetLocalizedString(entry.first) == text.Content; })
                ->second;
        };
        const auto& buttons = Words().Buttons;
        const int toRead = find(rules->DisplayTermToButtonIndexMap, *Words().DisplayText);
        for (const std::string& term : find(rules->TermsPrecedenceMap, *buttons[toRead]->Text))
            for (int i = 0; i < std::ssize(buttons); ++i)
                if (buttons[i]->Text->Content == Localization::GetLocalizedString(term)) return i;
        return -1;
    }
};

TEST_F(WhosOnFirstTest, ThreeRightPressesPassAndAWrongOneRepeatsItsStage) {
    const struct {
        bool IsRight;
        int Stage, Strikes, Passes;
    } presses[] = {{true, 1, 0, 0}, {false, 1, 1, 0}, {true, 2, 1, 0}, {true, 3, 1, 1}};
    for (const int manual : {1, 2}) {
        ManualSeed = manual;
        Build({ComponentTypeEnum::WhosOnFirst}, manual + 10);
        for (const auto& press : presses) {
            AwaitStage();
            Push((RightButton() + !press.IsRight) % 6);
            EXPECT_EQ(Words().CurrentStage(), press.Stage);
            EXPECT_EQ(Words().StageIndicator->LED_On[1]->IsActiveSelf(), press.Stage >= 2);
            EXPECT_EQ(Strikes, press.Strikes);
            EXPECT_EQ(Passes, press.Passes);
        }
        Push(RightButton());
        EXPECT_EQ(Strikes, 2) << "a solved module still strikes";
        RunSeconds(4);
        EXPECT_NE(Words().DisplayText->Content, "");
    }
}

TEST_F(WhosOnFirstTest, APressStrikesInThePauseAndIsIgnoredWhileTheButtonsMove) {
    Build({ComponentTypeEnum::WhosOnFirst});
    RunSeconds(1);
    Push(0);
    EXPECT_EQ(Strikes + Words().CurrentStage(), 0);

    AwaitStage();
    const int right = RightButton();
    Push(right);
    EXPECT_EQ(Words().DisplayText->Content, "");
    RunSeconds(0.7f);
    Push((right + 1) % 6);
    EXPECT_EQ(Strikes, 1);
    RunSeconds(0.8f);
    Push((right + 2) % 6);
    EXPECT_EQ(Strikes, 1);

    AwaitStage();
    for (const auto& button : Words().Buttons) EXPECT_NEAR(button->ButtonOffset(), 0, 1e-4);
}

TEST_F(WhosOnFirstTest, EachStageTakesFifteenDrawsAlsoAfterATimeout) {
    const engine::Random& random = engine::Random::Logic();
    BuildInactive({ComponentTypeEnum::WhosOnFirst});
    Words().RefreshAfterTimeout = true;
    const auto before = random.Draws();
    Activate();
    RunSeconds(44);
    EXPECT_EQ(random.Draws() - before, 15);
    RunSeconds(5);
    EXPECT_EQ(random.Draws() - before, 30);
    EXPECT_TRUE(IsReady());
    EXPECT_EQ(Strikes, 0);
}

}  // namespace
