#include "input/pointer/MouseControls.h"

#include "ControlsTest.h"
#include "core/interaction/HighlightOutline.h"
#include "engine/Application.h"
#include "engine/input/Cursor.h"
#include "engine/physics/Collider.h"
#include "engine/render/DrawList.h"
#include "engine/ui/Label.h"
#include "flow/rooms/GameplayRoom.h"
#include "menus/dossier/MainMenu.h"

using namespace game;
using engine::Input;
using engine::Vec2;
using testing::HasSubstr;
using enum engine::MouseButton;

namespace {

constexpr Vec2 MIDDLE{640, 360};
constexpr Vec2 OFF_THE_BOMB{1200, 600};

class MouseControlsTest : public ControlsTest {
protected:
    MouseControlsTest() { Begin(); }

    /// The drag that turns the bomb by that much to the right and upwards.
    static Vec2 DragFor(float right, float up) {
        const auto& mouse = *engine::World::FindComponent<MouseControls>();
        return Vec2(right, up) / mouse.RotateAmountModifier * engine::Screen::Size().y;
    }
};

TEST_F(MouseControlsTest, PicksUpFocusesHoldsAndStepsBack) {
    Hold(PixelOf(BombNode()));
    EXPECT_TRUE(IsHeld()) << "in the frame of the press";
    Release();
    Settle();

    Click(PixelOf(Button));
    ASSERT_EQ(Parent(), Button);
    Hold(PixelOf(Cap));
    EXPECT_TRUE(IsCapDown());
    Release();
    EXPECT_FALSE(IsCapDown());

    Click(OFF_THE_BOMB);
    EXPECT_EQ(Parent(), Button) << "a miss does nothing";
    EXPECT_EQ(Presses, 1);

    Click(MIDDLE, Right);
    EXPECT_TRUE(IsSeenWhole());
    PressEscape();
    EXPECT_FALSE(IsHeld());
    EXPECT_FALSE(QvInputManager::Instance->MenuHotkeyDown()) << "one Escape does one thing";
    Settle();
    PressEscape();
    EXPECT_TRUE(QvInputManager::Instance->MenuHotkeyDown());
}

TEST_F(MouseControlsTest, JustBesideTheBombAPressTakesItAndNothingBehindIt) {
    const Highlightable& highlight = *BombNode()->Highlight;
    const engine::Bounds box = highlight.HitBounds();
    for (const float side : {-0.49f, 0.49f}) {  // past which the alarm clock and the dossier lie
        const engine::Vec3 corner = box.Center + box.Size * engine::Vec3(side, 0.49f, -0.49f);
        Input::FeedPointer(engine::Camera::Main()->WorldToScreenPoint(highlight.Owner().TransformPoint(corner)));
        RunFrames();
        EXPECT_EQ(engine::World::FindComponent<MouseControls>()->CurrentSelectable(), BombNode()) << side;
    }
}

TEST_F(MouseControlsTest, ARightClickStepsBackHoweverSlowTheFramesAreButALongPressDoesNot) {
    Click(PixelOf(BombNode()));
    Hold(MIDDLE, Right);
    engine::Application::RunFrame(0.5f);
    Release(Right);
    EXPECT_TRUE(IsHeld());

    Input::FeedButton(Right, true);
    Input::FeedButton(Right, false);
    for (int frame = 0; frame < 2; ++frame) engine::Application::RunFrame(0.5f);
    EXPECT_FALSE(IsHeld());
}

TEST_F(MouseControlsTest, ADefusalEndsWithTheWholeBombInSightUnlessThePlayerHasPutItDown) {
    const auto stepBack = [] {
        Hold(MIDDLE, Right);
        Release(Right);
        RunSeconds(0.3f);
    };
    const struct {
        const char* Player;
        std::function<void()> Does;
        std::function<bool()> Sees;
    } cases[] = {
        {"looks on", [] {}, IsSeenWhole},
        {"has stepped back", stepBack, IsSeenWhole},
        {"steps back just after the game",
         [&] {
             RunSeconds(1.55f);
             stepBack();
         },
         IsSeenWhole},
        {"is in another module",
         [&] {
             stepBack();
             Hold(PixelOf(Keypad));
             Release();
             EXPECT_EQ(Parent(), Keypad);
         },
         IsSeenWhole},
        {"has put it down",
         [&] {
             stepBack();
             stepBack();
         },
         [] { return !IsHeld(); }},
        {"has opened the menu", [] { Round().Room->ShowMenu(); },
         [] { return Selection().GetCurrentFloatingHoldable() == Round().Room->MainMenu->FloatingHoldable; }},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Player);
        Click(PixelOf(BombNode()));
        Click(PixelOf(Button));
        for (Selectable* module : {Keypad.Get(), Button.Get()}) module->GetComponent<BombComponent>()->HandlePass();
        each.Does();
        RunSeconds(1.5f);
        EXPECT_TRUE(each.Sees());
        Scene().ReturnToSetupState();
        Begin();
    }
}

TEST_F(MouseControlsTest, NothingOnADefusedBombLightsUp) {
    for (const Selectable* node : {BombNode(), Keypad.Get()}) Click(PixelOf(node));
    Hold(PixelOf(Key(0)));
    for (Selectable* module : {Keypad.Get(), Button.Get()}) module->GetComponent<BombComponent>()->HandlePass();
    for (const char* where : {"on the last key", "on a module, after the step back"}) {
        RunSeconds(0.1f);
        engine::DrawList drawn;
        for (HighlightOutline* outline : engine::World::FindComponents<HighlightOutline>()) outline->Submit(drawn);
        EXPECT_TRUE(drawn.Items.empty()) << where;
        Release();
        Settle();
    }
}

TEST_F(MouseControlsTest, ADragShowsEverySideAndNeitherPressesNorStepsBack) {
    Click(PixelOf(BombNode()));
    Drag(MIDDLE, MIDDLE + DragFor(-90, 40), Right);
    EXPECT_NEAR(Pose().Yaw, 90, 0.1f);
    EXPECT_EQ(Pose().Pitch, 0) << "a small tilt levels out";

    Drag(OFF_THE_BOMB, OFF_THE_BOMB + DragFor(-90, 0), Left);
    EXPECT_EQ(Selection().GetActiveFace(), FaceEnum::Rear);
    Drag(MIDDLE, MIDDLE + DragFor(0, 120), Right);
    EXPECT_GT(Pose().Pitch, 85) << "the bottom stays to be read";

    Hold(MIDDLE, Right);
    for (const Vec2 pixel : {MIDDLE + Vec2(80, 0), MIDDLE}) {
        Input::FeedPointer(pixel);
        RunFrames();
    }
    Release(Right);
    EXPECT_TRUE(IsSeenWhole()) << "a quick shake is no click";
    EXPECT_EQ(Presses, 0);
}

TEST_F(MouseControlsTest, ABombTurnedAtCloseRangeBacksAwayWithoutJerksAndStaysClearOfTheEyes) {
    for (const Selectable* node : {BombNode(), Keypad.Get()}) Click(PixelOf(node));
    Hold(MIDDLE, Right);
    Input::FeedPointer(MIDDLE + DragFor(70, 0));
    RunFrames(4);
    for (int frame = 0; frame < 10; ++frame) {
        const float before = Bomb().Owner().Position().z;
        engine::Application::RunFrame(1.0f / 144);
        EXPECT_GT(Bomb().Owner().Position().z, before) << frame;
    }
    Settle();
    const engine::Camera& eye = *engine::Camera::Main();
    const engine::Collider& body = *Selection().GetCurrentFloatingHoldable()->DistanceCollider;
    const engine::Vec3 farBehind = eye.Owner().Position() - 100.0f * eye.Owner().Forward();
    EXPECT_GT(eye.WorldToScreenPoint(body.ClosestPoint(farBehind)).z, eye.Near);
}

TEST_F(MouseControlsTest, AKeyThatSinksGivesARestingPointerToNoNeighbour) {
    for (const Selectable* node : {BombNode(), Keypad.Get()}) Click(PixelOf(node));
    Drag(MIDDLE, MIDDLE + DragFor(35, 0), Right);
    const auto& mouse = *engine::World::FindComponent<MouseControls>();
    for (const float way : {0.4f, 0.42f, 0.44f, 0.46f}) {
        Hold(engine::Lerp(PixelOf(Key(0)), PixelOf(Key(1)), way));
        for (int frame = 0; frame < 20; ++frame) {
            frame == 5 ? Release() : RunFrames();
            EXPECT_NE(mouse.CurrentSelectable(), Key(1)) << way;
        }
        RunSeconds(0.5f);
    }
}

TEST_F(MouseControlsTest, APressAtTheEdgeGlancesUntilItEnds) {
    const engine::GameObject& eye = engine::Camera::Main()->Owner();
    Hold({1275, 360});
    Settle();
    EXPECT_GT(eye.Forward().x, 0.6f);
    EXPECT_TRUE(engine::Cursor::Picture);
    QvInputManager::Instance->ClearSelection();  // as at the end of a round
    Release();
    Settle();
    EXPECT_NEAR(eye.Forward().x, 0, 0.01f);
    EXPECT_FALSE(engine::Cursor::Picture);
}

TEST_F(MouseControlsTest, TheCursorOnlySaysThatADragTurnsWhenItDoes) {
    const auto shapeOfDrag = [] {
        Hold({200, 300}, Right);
        Input::FeedPointer({300, 300});
        RunFrames();
        const auto shape = engine::Cursor::Shape;
        Release(Right);
        Settle();
        return shape;
    };
    EXPECT_EQ(shapeOfDrag(), engine::Cursor::SystemShape::Arrow);
    Click(PixelOf(BombNode()));
    EXPECT_EQ(shapeOfDrag(), engine::Cursor::SystemShape::Move);
}

TEST_F(MouseControlsTest, EveryWindowShapeKeepsBombAndModuleInView) {
    Click(PixelOf(BombNode()));
    const auto expectInView = [](const Selectable& node) {
        const engine::Bounds box = node.Highlight->HitBounds();
        for (const Vec2 size : {Vec2(1280, 720), Vec2(2560, 600), Vec2(800, 800), Vec2(360, 1000)}) {
            engine::Screen::SetSize(size.x, size.y);
            RunFrames();
            for (const engine::Vec3 corner : {box.Max(), engine::Vec3(box.Min().x, box.Max().y, box.Min().z)}) {
                const engine::Vec3 place = node.Highlight->Owner().TransformPoint(corner);
                EXPECT_TRUE((engine::Rect{Vec2(0), size}.Contains(engine::Camera::Main()->WorldToScreenPoint(place))))
                    << node.Name() << " in " << size.x << " x " << size.y;
            }
        }
    };
    expectInView(*BombNode());
    Click(PixelOf(Keypad));
    ASSERT_EQ(Parent(), Keypad);
    expectInView(*Keypad);
}

}  // namespace
