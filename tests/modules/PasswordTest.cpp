#include "core/interaction/Selectable.h"
#include "engine/text/Unicode.h"
#include "modules/parts/KeypadButton.h"
#include "modules/password/CharSpinner.h"
#include "modules/password/PasswordComponent.h"
#include "modules/password/PasswordLayout.h"
#include "platform/localization/Localization.h"
#include "rules/RuleManager.h"
#include "rules/sets/PasswordRuleSet.h"
#include "support/BombTest.h"
#include "support/TestControls.h"

using namespace game;

namespace {

class PasswordTest : public BombTest {
protected:
    PasswordTest() { Setting.NumStrikes = 0; }

    PasswordComponent& Password() const { return Module<PasswordComponent>(); }
    void Submit() const { Press(Password().SubmitButton->Owner()); }

    /// Turns the spinners until they show these letters from left to right.
    void Dial(const std::string& letters) const {
        for (int i = 0; i < 5; ++i) {
            const CharSpinner& spinner = *Password().Spinners()[i];
            EXPECT_TRUE(spinner.Name().ends_with(std::to_string(i)));
            for (int turn = 0; turn < 6 && spinner.Display->Content != letters.substr(i, 1); ++turn)
                Press(spinner.DownButton->Owner());
        }
    }
};

TEST_F(PasswordTest, OnlyTheAnswerPassesInEitherLayout) {
    QvInputManager& input = MakeTestInput(ControlType::Mouse);
    for (const auto& [controls, layout] : {std::pair{ControlType::Mouse, "Default"}, {ControlType::Touch, "Touch"}}) {
        input.SetControlType(controls, /*firstSet=*/true);
        Build({ComponentTypeEnum::Password});
        EXPECT_THAT(Password().GetComponentsInChildren<PasswordLayout>(), testing::SizeIs(1));
        const auto& grid = *Password().GetComponent<Selectable>();
        EXPECT_EQ(grid.GetChild(3, 1)->Name(), layout + std::string("DownButton3"));
        EXPECT_EQ(grid.GetChild(3, 1)->Parent, &grid);

        Dial(Password().CorrectWord);
        Press(Password().Spinners()[4]->DownButton->Owner());
        Submit();
        EXPECT_EQ(std::pair(Passes, Strikes), std::pair(0, 1));
        Press(Password().Spinners()[4]->UpButton->Owner());
        Submit();
        Submit();
        EXPECT_EQ(std::pair(Passes, Strikes), std::pair(1, 1));
    }
}

TEST_F(PasswordTest, IsDeadUntilActivatedAndThenShowsWhatTheRulesDraw) {
    BuildInactive({ComponentTypeEnum::Password});
    const CharSpinner& first = *Password().Spinners()[0];
    Press(first.DownButton->Owner());
    Submit();
    EXPECT_EQ(Strikes, 0);

    const engine::Random start = engine::Random::Logic();
    Activate();
    const auto draws = std::exchange(engine::Random::Logic(), start).Draws();
    const auto rules = RuleManager::Instance().PasswordRuleSet();
    EXPECT_EQ(Password().CorrectWord, rules->GetWord());
    const std::u32string letters = rules->GetCharacterValues(Password().CorrectWord, false)[0];
    EXPECT_EQ(engine::Random::Logic().Draws(), draws);

    EXPECT_EQ(first.Display->Content, engine::EncodeUtf8(letters.substr(0, 1)));
    const engine::Vec3 place = first.Display->Owner().LocalPosition();
    Press(first.UpButton->Owner());
    EXPECT_EQ(first.GetCurrentChar(), letters.back());
    Press(first.DownButton->Owner());
    EXPECT_EQ(first.GetCurrentChar(), letters.front());
    RunSeconds(0.2f);
    EXPECT_EQ(first.Display->Owner().LocalPosition(), place);
}

TEST_F(PasswordTest, IsSpelledFromTheRightInARightToLeftLanguage) {
    Localization::DebugForceRTLBehaviour = true;
    Build({ComponentTypeEnum::Password});
    Dial({Password().CorrectWord.rbegin(), Password().CorrectWord.rend()});
    Submit();
    EXPECT_EQ(Passes, 1);
}

}  // namespace
