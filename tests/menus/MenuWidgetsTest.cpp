#include "core/interaction/Selectable.h"
#include "engine/physics/Collider.h"
#include "menus/widgets/AnimatedPanel.h"
#include "menus/widgets/CentredBlock.h"
#include "menus/widgets/DelayedFadeIn.h"
#include "menus/widgets/FadeOnOff.h"
#include "menus/widgets/FontSizeMatcher.h"
#include "menus/widgets/LockSpinner.h"
#include "menus/widgets/PulseChildOpacity.h"
#include "menus/widgets/QvHorizontalLayoutGroup.h"
#include "platform/localization/Localization.h"
#include "support/GameTest.h"

using namespace engine;
using namespace game;

namespace {

class MenuWidgetsTest : public GameTest {
protected:
    /// The widget on an object with a text.
    template <class Widget>
    Widget& Add() {
        return text.Owner().AddComponent<Widget>();
    }
    float AlphaAfter(float seconds) const {
        RunSeconds(seconds);
        return text.Colour.A;
    }

    Text& text = GameObject::Create("Widget").AddComponent<Text>();
};

}  // namespace

TEST_F(MenuWidgetsTest, APulseRisesRestsFallsAndCanBeFadedOut) {
    using enum PulseChildOpacity::AnimationState;
    auto& pulse = Add<PulseChildOpacity>();
    pulse.SetAnimation(FadeIn);
    EXPECT_EQ(AlphaAfter(0.75f), 1);
    EXPECT_NEAR(AlphaAfter(0.75f), 0.75f, 0.01f);
    pulse.Pause();
    EXPECT_NEAR(AlphaAfter(0.5f), 0.75f, 0.01f);
    pulse.Resume();
    EXPECT_EQ(AlphaAfter(0.75f), 1);
    pulse.SetAnimation(FadeOutAndStop);
    EXPECT_EQ(AlphaAfter(0.8f), 0);
    EXPECT_EQ(pulse.CurrentAnimationState(), Idle);
}

TEST_F(MenuWidgetsTest, ADelayedFadeWaitsAnewOnlyAfterItWasWhollyGone) {
    auto& fade = Add<DelayedFadeIn>();
    fade.Delay = 1;
    const auto wantFor = [&](bool visible, float seconds) {
        fade.Visible = visible;
        return AlphaAfter(seconds);
    };
    wantFor(true, 0.8f);
    wantFor(false, 0.1f);
    wantFor(true, 0.8f);
    EXPECT_FALSE(text.IsEnabled());
    EXPECT_EQ(wantFor(true, 1), 1);
    EXPECT_NEAR(wantFor(false, 0.1f), 0.6f, 1e-3f);
    EXPECT_NEAR(wantFor(true, 0.2f), 0.9f, 1e-3f);
}

TEST_F(MenuWidgetsTest, APanelThatIsSentElsewhereGoesOnFromWhereItIs) {
    auto& panel = Add<AnimatedPanel>();
    panel.PanelStartEuler = Vec3(0);
    panel.MoveToPosition(80, 1);
    EXPECT_NEAR(AlphaAfter(0.5f), 0.5f, 0.02f);
    panel.MoveToPosition(0, 0);
    EXPECT_NEAR(AlphaAfter(0.5f), 0.25f, 0.02f);
    EXPECT_NEAR(panel.Owner().LocalEulerAngles().y, 20, 2);
}

TEST_F(MenuWidgetsTest, MatchedTextsTakeTheSizeOfTheTightestAndGrowBackWithIt) {
    Text& other = GameObject::Create("Other").AddComponent<Text>();
    auto& matcher = Add<FontSizeMatcher>();
    matcher.MinSize = 4;
    matcher.MaxSize = 10;
    matcher.TextGroup = {&text, &other};
    text.Content = other.Content = "Start";
    other.Box.y = 6;
    RunFrames();
    EXPECT_FLOAT_EQ(text.Layout().Size, 6);
    other.Box.y = 20;
    matcher.MatchMinimumFontSize();
    EXPECT_FLOAT_EQ(text.Layout().Size, 10);
}

TEST_F(MenuWidgetsTest, ABlockOfTextsStandsInTheMiddleHoweverManyLinesItHas) {
    Text& note = GameObject::Create("Note").AddComponent<Text>();
    text.Size = note.Size = 1;
    note.Alignment = TextAlignment::Top;
    note.Box = {10, 20};
    note.Content = "one\ntwo\nthree";
    text.Owner().SetLocalPosition({0, 0, 5});
    note.Owner().SetLocalPosition({0, 0, -8});
    Text& shorterNote = engine::Instantiate(note);  // beside the other one
    shorterNote.Content = "one";
    Add<CentredBlock>().Texts = {&text, &note, &shorterNote};
    RunFrames();
    const float top = text.Owner().LocalPosition().z + text.Layout().Bounds.Max().y;
    EXPECT_NEAR(note.Owner().LocalPosition().z + note.Layout().Bounds.Position.y, -top, 1e-3f);
    EXPECT_NEAR(text.Owner().LocalPosition().z - note.Owner().LocalPosition().z, 13, 1e-3f);
    EXPECT_EQ(shorterNote.Owner().LocalPosition().z, note.Owner().LocalPosition().z);
}

TEST_F(MenuWidgetsTest, AHiddenButtonCannotBeHitEvenWhileItStillFades) {
    const auto& collider = Add<BoxCollider>();
    auto& fade = Add<FadeOnOff>();
    fade.UpdateImmediate();
    fade.SetVisible(false);
    EXPECT_FALSE(collider.IsEnabled());
    EXPECT_NEAR(AlphaAfter(0.05f), 0.5f, 1e-3f);
    EXPECT_EQ(AlphaAfter(0.1f), 0);
}

TEST_F(MenuWidgetsTest, ASpinnerWrapsBothWays) {
    auto& spinner = text.Owner().AddComponent<LockSpinner>([&](LockSpinner& fresh) { fresh.Text = &text; });
    std::string seen;
    spinner.OnValueChanged.Add([&] { seen += text.Content; });
    for (const Direction direction : {Direction::Down, Direction::Left, Direction::Up, Direction::Up})
        EXPECT_FALSE(spinner.HandleDirection(direction));
    EXPECT_EQ(seen, "901");
}

TEST_F(MenuWidgetsTest, ARowIsTurnedRoundOnceForRightToLeftAndKeepsItsDefaultButton) {
    Localization::DebugForceRTLBehaviour = true;
    Selectable& row = *Make(R"({ "components": [{ "type": "QvHorizontalLayoutGroup" },
          { "type": "Selectable", "ChildRowLength": 3, "Children": ["A", "B", "C"] }], "children": [
        { "name": "A", "position": [1, 0, 0], "components": [{ "type": "Selectable" }] },
        { "name": "B", "position": [2, 0, 0], "components": [{ "type": "Selectable" }] },
        { "name": "C", "position": [4, 0, 0], "components": [{ "type": "Selectable" }] },
        { "name": "Ornament", "position": [9, 0, 0] }] })")
                           .GetComponent<Selectable>();
    RunFrames();
    for (int again = 0; again < 2; ++again) {
        row.Init();
        EXPECT_EQ(row.Children[0]->Name(), "C");
        EXPECT_EQ(row.GetDefaultChild()->Name(), "A");
        EXPECT_EQ(row.Owner().Find("A")->LocalPosition().x, 4);
        EXPECT_EQ(row.Owner().Find("C")->LocalPosition().x, 1);
    }
}
