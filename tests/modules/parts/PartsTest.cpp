#include "core/interaction/Selectable.h"
#include "engine/audio/Audio.h"
#include "modules/parts/KeypadButton.h"
#include "modules/parts/ToggleSwitch.h"
#include "support/GameTest.h"

using namespace game;

namespace {

struct KeypadButtonTest : GameTest, IButtonParent {
    static constexpr float REST = 0.03f, HEIGHT = 0.01f;

    engine::GameObject& Key = Make(R"({ "position": [0, 0.03, 0],
        "components": [{ "type": "Selectable", "Highlight": "." }, { "type": "Highlightable" },
                       { "type": "KeypadButton", "ButtonHeightOverride": 0.01, "LED_Correct": "Right", "LED_Wrong": "Wrong" }],
        "children": [{ "name": "Right" }, { "name": "Wrong" }] })");
    KeypadButton& Button = *Key.GetComponent<KeypadButton>();
    Highlightable& Outline = *Key.GetComponent<Highlightable>();
    bool Accepts = false, Locked = false;
    std::string Heard;

    KeypadButtonTest() { Button.ParentComponent = this; }

    bool ButtonDown(int) override {
        Heard += "down ";
        return Accepts;
    }
    bool ButtonUp(int) override {
        Heard += "up ";
        return false;
    }
    bool IsLocked() const override { return Locked; }

    void Push() { Key.GetComponent<Selectable>()->HandleInteract(); }
    bool Shows(const char* lamp) const { return Key.Find(lamp)->IsActiveSelf(); }
    float Depth() const { return REST - Key.LocalPosition().y; }
};

TEST_F(KeypadButtonTest, ARefusedPressComesBackByItselfAndFlashesForASecond) {
    Push();
    EXPECT_EQ(engine::Audio::CountVoices("press-in"), 1);
    RunSeconds(0.2f);
    EXPECT_NEAR(Depth(), HEIGHT / 2, 1e-4);
    RunSeconds(0.7f);
    EXPECT_EQ(Heard, "down up ");
    EXPECT_NEAR(Depth(), 0, 1e-6);
    EXPECT_TRUE(Shows("Wrong"));
    RunSeconds(0.2f);
    EXPECT_FALSE(Shows("Wrong"));
}

TEST_F(KeypadButtonTest, AnAcceptedPressStaysDownAndLitUntilReset) {
    Push();  // its flash must not put out the lamp of the next press
    RunSeconds(0.5f);
    Accepts = true;
    Push();
    RunSeconds(2);
    Push();
    EXPECT_EQ(Heard, "down up down ");
    EXPECT_TRUE(Shows("Right"));
    EXPECT_NEAR(Depth(), HEIGHT / 2, 1e-6);

    Button.Reset();
    RunSeconds(0.3f);
    EXPECT_FALSE(Shows("Right"));
    EXPECT_NEAR(Depth(), 0, 1e-6);
}

TEST_F(KeypadButtonTest, APressThatEndsInTheSameFrameStillMovesIt) {
    Push();
    Button.InteractEnded();
    RunFrames();
    EXPECT_GT(Depth(), HEIGHT / 4);
}

TEST_F(KeypadButtonTest, ALockedOwnerHearsNothing) {
    Locked = true;
    Push();
    RunSeconds(0.2f);
    EXPECT_EQ(Heard, "");
    EXPECT_EQ(Depth(), 0);
}

TEST_F(KeypadButtonTest, SinksOutOfSightAndEmergesWithoutShowingItsRimOrOutlineAlone) {
    constexpr float SUNK = 1.1f * HEIGHT;
    const auto move = [this](KeypadButton::AnimationState state, float end) {
        Button.SetAnimation(state);
        for (int frame = 0; frame < 48; ++frame) {
            RunFrames();
            EXPECT_THAT(Depth(), testing::AnyOf(testing::Le(HEIGHT), testing::FloatNear(SUNK, 1e-6f)));
            EXPECT_EQ(Outline.Opacity, end > 0 || Depth() > HEIGHT ? 0 : 1);
        }
        EXPECT_NEAR(Depth(), end, 1e-6);
    };
    move(KeypadButton::AnimationState::Sink, SUNK);
    move(KeypadButton::AnimationState::Emerge, 0);
}

using ToggleSwitchTest = GameTest;

TEST_F(ToggleSwitchTest, FlipsFromItsInitialState) {
    auto& lever = *Make(R"({ "components": [{ "type": "ToggleSwitch" }] })").GetComponent<ToggleSwitch>();
    std::vector<bool> heard;
    lever.OnToggle.Add(this, [&](bool on) { heard.push_back(on); });
    lever.SetInitialState(true);
    EXPECT_GT(lever.Owner().Up().x, 0.49f);

    lever.Interact();
    RunSeconds(0.15f);
    EXPECT_EQ(heard, std::vector{false});
    EXPECT_LT(lever.Owner().Up().x, -0.49f);
}

}  // namespace
