/*
 * Checks the flat-screen HUD: fading panels, rotation arrows, glance hints, anchored objects and a
 * button with two pictures. Show makes a panel from its template and lets its fade-in finish, so a
 * test starts with a panel that answers. The tests then feed angles, values, screen sizes or
 * pointer events and read back what is shown. Several of them sample in the middle of a fade, so
 * the durations they run are part of what is checked.
 */
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/render/assets/Texture.h"
#include "engine/ui/RectTransform.h"
#include "menus/hud/BackUI.h"
#include "menus/hud/BombRotationUI.h"
#include "menus/hud/MultiImageButton.h"
#include "menus/hud/NonVRHUD.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/PlayerSettingsManager.h"
#include "support/GameTest.h"

using namespace engine;
using namespace game;

namespace {

class HudTest : public GameTest {
protected:
    template <class Panel>
    static Panel& Show(const std::string& name) {
        // The name and the type have to agree: the template must carry a Panel component, as the
        // result is used without a check.
        Panel& panel = *Instantiate(Templates::Get(name)).template GetComponent<Panel>();
        panel.FadeIn();
        RunSeconds(0.25f);
        return panel;
    }

    // Lists the arrows in the order of the panel's children. Hidden ones are left out by the
    // search, so an empty string means that no arrow is shown.
    static std::string ShownArrows(const BombRotationUI& panel) {
        std::string names;
        for (const Button* arrow : panel.GetComponentsInChildren<Button>()) names += arrow->Name() + " ";
        return names;
    }
};

}  // namespace

TEST_F(HudTest, APanelAnswersOnlyWhileItIsFullyThere) {
    BackUI& panel = Show<BackUI>("hud/BackUI");
    int backs = 0;
    panel.OnBack.Add([&] { ++backs; });
    // The panel is already there, so asking again must not start the fade from the beginning: its
    // alpha is still 1 right after the call.
    panel.FadeIn();
    EXPECT_EQ(panel.CanvasGroup->Alpha, 1);
    panel.Back->Click();

    panel.FadeOut();
    // Three frames are enough to be inside the fade-out but not at its end.
    RunFrames(3);
    panel.Back->Click();
    panel.FadeIn();
    // A panel that comes back starts slightly shrunk, and does so within the call, before another
    // frame has run.
    EXPECT_EQ(panel.Content->LocalScale(), Vec3(0.85f));
    // As the end of this test shows, a fade-out is over after 0.15 seconds. One that had not been
    // cancelled would therefore have hidden the panel by now.
    RunSeconds(0.15f);
    panel.Back->Click();
    EXPECT_EQ(backs, 1);
    EXPECT_TRUE(panel.Owner().IsActiveSelf()) << "the fade-out that was cut short must not hide it";

    panel.FadeOut();
    RunSeconds(0.15f);
    EXPECT_FALSE(panel.Owner().IsActiveSelf());
}

TEST_F(HudTest, TheArrowsShowAsTheBombLies) {
    BombRotationUI& panel = Show<BombRotationUI>("hud/BombRotationUI");
    // Each case is pitch, yaw and the arrows expected. The first and third are only half a degree
    // apart in pitch, 63 and 63.5, yet the third has the roll arrows in place of Left and Right.
    // Tilted that far, only one of Up and Down remains: Down at 63.5, Up at -70.
    const std::tuple<float, float, std::string> cases[] = {{63, 80, "Up Down Left Right "},
                                                           {0, 265, "Left Right "},
                                                           {63.5f, 0, "Down RollLeft RollRight "},
                                                           {-70, 180, "Up RollLeft RollRight "}};
    for (const auto& [pitch, yaw, arrows] : cases) {
        panel.HandlePitchChanged(pitch);
        panel.HandleYawChanged(yaw);
        EXPECT_EQ(ShownArrows(panel), arrows);
    }
    PlayerSettingsManager::Instance().PlayerSettings().ShowRotationUI = false;
    // An angle is sent after the setting has changed, to give the panel an occasion to apply it.
    panel.HandlePitchChanged(0);
    EXPECT_EQ(ShownArrows(panel), "");
}

TEST_F(HudTest, SeenFromBelowTheRollArrowsChangeSides) {
    BombRotationUI& panel = Show<BombRotationUI>("hud/BombRotationUI");
    std::string rolls;
    panel.OnRollLeft.Add([&] { rolls += 'L'; });
    panel.OnRollRight.Add([&] { rolls += 'R'; });
    // The same arrow is clicked both times: at -70 it raises OnRollLeft, at 70 OnRollRight, which
    // gives "LR".
    for (const float pitch : {-70, 70}) {
        panel.HandlePitchChanged(pitch);
        panel.RollLeftArrow->Click();
    }
    EXPECT_EQ(rolls, "LR");
}

TEST_F(HudTest, OnlyArrowsWithANewPositionMove) {
    BombRotationUI& panel = Show<BombRotationUI>("hud/BombRotationUI");
    const Vec2 down = panel.DownArrow->GetComponent<RectTransform>()->Position;
    // Only Up is given a position and thereby marked as dirty. The object is not const because
    // SetButtonPositions clears that mark in the caller's copy once the arrow has moved.
    RotationButtonPositions positions{.Up = ButtonPosition({5, 6})};
    panel.SetButtonPositions(positions);
    EXPECT_EQ(panel.UpArrow->GetComponent<RectTransform>()->Position, Vec2(5, 6));
    EXPECT_EQ(panel.DownArrow->GetComponent<RectTransform>()->Position, down);
    EXPECT_FALSE(positions.Up.IsDirty);
}

TEST_F(HudTest, AGlanceHintComesSlowlyAndGoesQuickly) {
    NonVRHUD& hud = *Make(R"({ "components": [{ "type": "NonVRHUD", "LeftBar": "Bar" }],
        "children": [{ "name": "Bar", "components": [{ "type": "ChildTransparency" }] }] })")
                         .GetComponent<NonVRHUD>();
    hud.LeftBarValue = 1;
    RunSeconds(0.3f);
    // After 0.3 seconds the bar is still on its way at 0.4, whereas a third of that time is enough
    // to take it away again.
    EXPECT_NEAR(hud.LeftBar->Transparency(), 0.4f, 1e-3f);
    hud.LeftBarValue = 0;
    RunSeconds(0.1f);
    EXPECT_FALSE(hud.LeftBar->Owner().IsActiveSelf());
}

TEST_F(HudTest, AnchoredObjectsFollowTheShapeOfTheScreen) {
    const GameObject& hud = Make(R"({ "children": [
        { "name": "Corner", "components": [{ "type": "AnchoredHUDObject", "RespectPlatformTitleSafe": true }] },
        { "name": "Band", "components": [
            { "type": "SizedAndAnchoredHUDObject", "VerticalAnchor": "Bottom", "HorizontalAnchor": "Right" }] },
        { "name": "Strip", "components": [{ "type": "StretchWidth" }] }] })");
    RunFrames();
    AbstractPlatformUtil::Instance().SetTitleSafePercentage(Vec2(0.9f));
    // The screen is one unit high and 16:9, so its left edge is at -0.889 and its top at 0.5; nine
    // tenths of these are -0.8 and 0.45. No frame runs in between, so the corner has to follow the
    // new percentage at once.
    EXPECT_LT(glm::distance(hud.Find("Corner")->LocalPosition(), Vec3(-0.8f, 0.45f, 0)), 1e-5f);
    Screen::SetSize(2000, 1000);
    RunFrames();
    // At 2000 by 1000 the right edge is at 1 and the bottom at -0.5. The band sits 0.019 inside
    // both and takes no notice of the title-safe percentage, which it was not told to respect.
    EXPECT_LT(glm::distance(hud.Find("Band")->LocalPosition(), Vec3(0.981f, -0.481f, 0)), 1e-5f);
    // The strip is stretched in width alone, by the ratio of the sides, 2000 / 1000 = 2.
    EXPECT_EQ(hud.Find("Strip")->LocalScale(), Vec3(2, 1, 1));
}

TEST_F(HudTest, AButtonOfTwoPicturesLooksPressedOnlyUnderThePointer) {
    auto& button = *Make(R"({ "components": [{ "type": "Canvas" }], "children": [
        { "name": "Key", "rect": { "anchor": [0, 0], "size": [200, 200] }, "image": {},
          "components": [{ "type": "MultiImageButton", "TargetImage": "." }] }] })")
                        .GetComponentInChildren<MultiImageButton>();
    // The pictures are compared by identity, so two blank textures will do as long as they are
    // separate objects.
    button.NormalSprite = std::make_shared<Texture>(1, 1);
    button.PressedSprite = std::make_shared<Texture>(1, 1);
    // Each step is the pointer's x, whether the button is down and the look expected. At 500 the
    // pointer has left the key while still held: the key looks released, and pressed again on
    // return without a new click.
    const std::tuple<float, bool, bool> steps[] = {
        {50, false, false}, {50, true, true}, {500, true, false}, {50, true, true}, {50, false, false}};
    for (const auto& [x, isDown, looksPressed] : steps) {
        Input::FeedPointer({x, 50});
        Input::FeedButton(MouseButton::Left, isDown);
        RunFrames();
        EXPECT_EQ(button.TargetImage->Sprite, looksPressed ? button.PressedSprite : button.NormalSprite);
    }
}
