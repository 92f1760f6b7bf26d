#include "core/EnvironmentEvents.h"
#include "core/TimerComponent.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Screen.h"
#include "engine/render/assets/Material.h"
#include "input/QvInputManager.h"
#include "modules/button/ButtonComponent.h"
#include "modules/button/TutorialButtonComponent.h"
#include "support/BombTest.h"
#include "support/RoundTest.h"

using namespace game;
using enum ButtonColor;

namespace {

struct BigButtonTest : BombTest {
    BigButtonTest() {
        Setting.NumStrikes = 0;
        Widgets = {.Batteries = 1};
    }

    ButtonComponent& BuildButton() {
        Build({ComponentTypeEnum::BigButton});
        return Module<ButtonComponent>();
    }
};

TEST_F(BigButtonTest, AReleaseIsJudgedByHoldStripAndTimer) {
    using Word = ButtonInstruction;
    using Strip = BigButtonLEDColor;
    const struct {
        int Manual;
        ButtonColor Color;
        Word Says;
        float Held;
        Strip Lit;
        float Timer;
        bool IsRight;
    } cases[] = {
        {1, red, Word::Hold, 0.45f, Strip::Red, 200, true},
        {1, red, Word::Hold, 0.6f, Strip::Red, 71.5f, false},
        {1, blue, Word::Abort, 0.45f, Strip::Blue, 240.5f, false},
        {1, blue, Word::Abort, 0.6f, Strip::Blue, 240.5f, true},   // 04:00
        {1, blue, Word::Abort, 3, Strip::Blue, 200.5f, false},     // 03:20
        {1, yellow, Word::Press, 3, Strip::Yellow, 32.55f, true},  // hundredths count
        {2, red, Word::Abort, 0, Strip::Red, 200, true},
        {2, blue, Word::Abort, 3, Strip::White, 200.5f, true},
        {2, blue, Word::Abort, 3, Strip::Red, 200.5f, false},
    };
    for (int row = 0; const auto& [manual, color, says, held, lit, timer, isRight] : cases) {
        SCOPED_TRACE(row++);
        ManualSeed = manual;
        ButtonComponent& module = BuildButton();
        module.SetButtonColor(color);
        module.SetButtonInstruction(says);
        EXPECT_THAT(module.button->text->Content, testing::StrCaseEq(engine::NameOf(says)));
        EXPECT_EQ(module.button->Cap->SharedMaterial()->Name, engine::NameOf(color));

        Hold(module.button->Owner());
        RunSeconds(held);
        if (module.IsHolding()) {
            module.SetIndicatorColor(lit);
            const engine::GameObject& strip = *module.Owner().Find("Strip" + engine::NameOf(lit));
            EXPECT_TRUE(strip.IsActiveSelf());
            EXPECT_THAT(strip.NeedComponent<engine::Renderer>().SharedMaterial()->Name,
                        testing::StrCaseEq("lit " + engine::NameOf(lit)));
        }
        Bomb->GetTimer()->TimeRemaining = timer;
        Bomb->GetTimer()->UpdateDisplay();
        EXPECT_EQ(Passes + Strikes, 0);
        Release(module.button->Owner());
        Release(module.button->Owner());
        EXPECT_EQ(Passes, isRight);
        EXPECT_EQ(Strikes, !isRight);
        EXPECT_TRUE(module.LED_Off->IsActiveSelf());
    }
}

TEST_F(BigButtonTest, DrawsWordThenColourAndTheStripOnlyOnceItIsHeld) {
    engine::Random::Logic().Seed(3);
    engine::Random replay(3);
    auto& module = *Make(R"({ "use": "modules/BigButton" })").GetComponent<ButtonComponent>();
    RunFrames();
    EXPECT_EQ(static_cast<int>(module.GetButtonInstruction()), replay.Range(0, 4));
    EXPECT_EQ(static_cast<int>(module.GetButtonColor()), replay.Range(0, 4));

    Hold(module.button->Owner());
    RunSeconds(0.48f);
    EXPECT_EQ(engine::Random::Logic().Draws(), 2);
    RunSeconds(2);
    EXPECT_EQ(engine::Random::Logic().Draws(), 3);
    EXPECT_EQ(static_cast<int>(module.GetIndicatorColor()), replay.Range(0, 4));
    EXPECT_TRUE(module.Owner().Find("Strip" + engine::NameOf(module.GetIndicatorColor()))->IsActiveSelf());
}

TEST_F(BigButtonTest, TheGuardOpensWhenTheModuleIsChosenAndClosesWhenItIsLeft) {
    ButtonComponent& module = BuildButton();
    const auto isOpen = [&] { return module.Lid->LidAnimator->GetBool("IsLidOpen"); };
    module.GetComponent<Selectable>()->HandleSelect(false);
    EXPECT_FALSE(isOpen());
    Press(module.Owner());
    EXPECT_TRUE(isOpen());
    module.Lid->ButtonSelectable->HandleCancel();
    EXPECT_FALSE(isOpen());
}

TEST_F(BigButtonTest, OnlyALightLabelHidesInTheDark) {
    PressableButton& button = *BuildButton().button;
    for (const ButtonColor color : {red, yellow, blue, white}) {
        button.SetColor(color);
        EnvironmentEvents::OnLightsOff(false);
        EXPECT_EQ(button.text->IsEnabled(), color == yellow || color == white);
        EnvironmentEvents::OnLightsOn(false);
    }
}

TEST_F(BigButtonTest, TheTutorialOnlyReportsTheRelease) {
    auto& module = *Make(R"({ "use": "modules/TutorialButton" })").GetComponent<TutorialButtonComponent>();
    int releases = 0;
    module.OnReleaseAction.Add(this, [&] { ++releases; });
    RunFrames();
    Hold(module.button->Owner());
    RunSeconds(2);
    EXPECT_EQ(releases, 0);
    Release(module.button->Owner());
    EXPECT_EQ(releases, 1);
}

using BigButtonRoundTest = RoundTest;

TEST_F(BigButtonRoundTest, ComesAsNearAsTheTimerStaysInTheWindow) {
    StartRound({ComponentTypeEnum::BigButton}, /*seed*/ 8);
    const engine::GameObject& module = Module(ComponentTypeEnum::BigButton).Owner();
    const TimerComponent& timer = *Bomb().GetTimer();
    ASSERT_GT(std::abs(module.LocalPosition().x - timer.Owner().LocalPosition().x), 0.4f);

    SelectableManager& selection = *QvInputManager::Instance->SelectableManager;
    const auto enter = [&](const engine::GameObject& thing) {
        selection.Select(thing.GetComponent<Selectable>(), false);
        selection.HandleInteract();
        RunSeconds(1.5f);
    };
    enter(Bomb().Owner());
    for (const auto& [width, height] : {std::pair(800, 600), std::pair(1280, 720), std::pair(2560, 1080)}) {
        SCOPED_TRACE(width);
        engine::Screen::SetSize(width, height);
        RunFrames();
        enter(module);
        const auto onScreen = [](engine::Vec3 place) { return engine::Camera::Main()->WorldToViewportPoint(place); };
        EXPECT_NEAR(onScreen(module.Position()).x, 0.5f, 0.02f);
        // The digits' outermost corner lies just inside the picture.
        float margin = 1;
        const engine::Bounds digits = timer.text->Bounds();
        for (const float side : {-0.5f, 0.5f})
            for (const float up : {-0.5f, 0.5f}) {
                const auto corner = onScreen(digits.Center + digits.Size * engine::Vec3(side, up, 0));
                margin = std::min({margin, corner.x, 1 - corner.x, corner.y, 1 - corner.y});
            }
        EXPECT_NEAR(margin, 0.03f, 0.015f);
        selection.HandleCancel();
        RunSeconds(1);
    }
}

}  // namespace
