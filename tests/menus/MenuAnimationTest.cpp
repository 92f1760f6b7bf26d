/*
 * Checks the animations by which a menu screen comes and goes, first several together through
 * MenuAnimationHelper and then one fade by itself. Each runs between an authored look and an
 * offset from it, and reports its end through a callback. The tests stop halfway, where values are
 * easy to predict, and again after the end, where they must match exactly.
 */
#include "engine/text/Text.h"
#include "menus/animation/MenuAnimateIn.h"
#include "menus/animation/MenuAnimationHelper.h"
#include "support/GameTest.h"

using namespace engine;
using namespace game;

using MenuAnimationTest = GameTest;

TEST_F(MenuAnimationTest, AScreenEntersToItsAuthoredLookAndLeavesAgain) {
    GameObject& screen = Make(R"({ "position": [1, 0, 0], "rotation": [0, 40, 0], "components": [
          { "type": "MenuAnimateInFadeChildren" }, { "type": "MenuAnimateOutFadeChildren" },
          { "type": "MenuAnimateInLocalPositionDefaultEase", "RelativeStartPosition": [0, 2, 0] },
          { "type": "MenuAnimateInLocalRotation", "TargetAxis": "y", "StartRotation": -40 },
          { "type": "MenuAnimateOutLocalPositionDefaultEase", "RelativeEndPosition": [3, 0, 0] }],
        "children": [{ "name": "Title", "scale": 2, "text": { "Colour": [1, 1, 1, 0.8] }, "components": [
          { "type": "MenuAnimateInLocalScaleDefaultEase", "InDelay": 0.3 },
          { "type": "MenuAnimateOutLocalScaleDefaultEase" }] }] })");
    Text& title = *screen.GetComponentInChildren<Text>();
    int completions = 0;

    MenuAnimationHelper::CancelAndAnimateIn(screen, [&] { ++completions; });
    EXPECT_EQ(title.Colour.A, 0);
    // Half of the half second has passed: alpha is half of 0.8, the height half of 2, and the turn
    // from -40 to 40 is passing zero. The tolerances allow for time that advances in whole frames.
    RunSeconds(0.25f);
    EXPECT_NEAR(title.Colour.A, 0.4f, 0.03f);
    EXPECT_NEAR(screen.LocalPosition().y, 1, 0.07f);
    EXPECT_LT(Angle(screen.LocalRotation(), NO_ROTATION), 3);
    // The title's scaling waits 0.3 seconds, and until then the title is hidden.
    EXPECT_FALSE(title.Owner().IsActiveSelf());
    RunSeconds(0.6f);
    // The callback runs once for each animation, not once for the screen: fade, position, rotation
    // and the title's scale make four. Leaving adds three more, as there is no rotation on the way
    // out.
    EXPECT_EQ(completions, 4);
    EXPECT_EQ(title.Colour.A, 0.8f);
    EXPECT_EQ(title.Owner().LocalScale(), Vec3(2));

    MenuAnimationHelper::CancelAndAnimateOut(screen, [&] { ++completions; });
    RunSeconds(0.6f);
    EXPECT_EQ(completions, 7);
    EXPECT_EQ(title.Colour.A, 0);
    EXPECT_EQ(title.Owner().LocalScale(), Vec3(0));
    // The end is relative to where the screen stands, so 1 + 3 = 4.
    EXPECT_EQ(screen.LocalPosition(), Vec3(4, 0, 0));
}

TEST_F(MenuAnimationTest, TheCallbackRunsExactlyOnceHoweverTheAnimationEnds) {
    auto& fade = Make(R"({ "components": [{ "type": "MenuAnimateInFadeChildren" }] })")
                     .GetOrAddComponent<MenuAnimateInFadeChildren>();
    int completions = 0;
    const auto count = [&] { ++completions; };
    fade.AnimateIn(count);
    EXPECT_EQ(completions, 1) << "there is nothing to fade";

    const Text& text = fade.Owner().AddComponent<Text>();
    // The text was added after the first run, so the fade has to look for its targets anew each
    // time.
    fade.AnimateIn(count);
    RunSeconds(0.25f);
    fade.Pause();
    RunSeconds(1);
    EXPECT_EQ(completions, 1);
    fade.CancelAndComplete();
    // The second call finds nothing running and must not count again. The alpha stays where the
    // pause left it, near 0.5, and does not jump to the end.
    fade.CancelAndComplete();
    RunSeconds(1);
    EXPECT_EQ(completions, 2);
    EXPECT_NEAR(text.Colour.A, 0.5f, 0.04f);

    // Without waiting, the callback runs as the fade starts and must not run again when it ends,
    // though the fade itself goes on to the overriding alpha of 0.9.
    fade.WaitForComplete = false;
    fade.OverrideTargetAlpha = true;
    fade.OverrideTargetAlphaValue = 0.9f;
    fade.AnimateIn(count);
    EXPECT_EQ(completions, 3);
    RunSeconds(1);
    EXPECT_EQ(completions, 3);
    EXPECT_EQ(text.Colour.A, 0.9f);
}
