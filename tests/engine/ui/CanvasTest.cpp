#include "engine/ui/Canvas.h"

#include "engine/input/Input.h"
#include "engine/render/Overlay.h"
#include "engine/render/Screen.h"
#include "engine/ui/Button.h"
#include "support/GameTest.h"

using namespace engine;

namespace {

class CanvasTest : public GameTest {
protected:
    /// Left, bottom, right and top in pixels.
    static std::array<int, 4> EdgesOf(const std::string& name) {
        for (const UiElement& element : Canvas::AllElements()) {
            const glm::ivec2 low = glm::round(element.OnScreen(Vec2(0))),
                             high = glm::round(element.OnScreen(element.Size));
            if (element.Object->Name == name) return {low.x, low.y, high.x, high.y};
        }
        return {};
    }

    static void Drag(Vec2 from, Vec2 to) {
        Input::FeedPointer(from);
        Input::FeedButton(MouseButton::Left, true);
        RunFrames();
        Input::FeedPointer(to);
        Input::FeedButton(MouseButton::Left, false);
        RunFrames();
    }
};

}  // namespace

TEST_F(CanvasTest, RectanglesFollowTheirAnchorsAtAnyScreenSize) {
    Make(R"({ "components": [{ "type": "Canvas" }], "children": [
        { "name": "Corner", "rect": { "anchor": [1, 0], "at": [-10, 20], "size": [100, 50] } },
        { "name": "Bar", "rect": { "anchor": [0, 1], "stretchTo": [1, 1], "size": [-40, 30] } },
        { "name": "Halved", "scale": 0.5, "rect": { "size": [200, 200] }, "children": [{ "name": "Filling" }] }] })");
    Screen::SetSize(3000, 1440);
    EXPECT_EQ(EdgesOf("Corner"), (std::array{2780, 40, 2980, 140}));
    EXPECT_EQ(EdgesOf("Bar"), (std::array{40, 1380, 2960, 1440}));
    EXPECT_EQ(EdgesOf("Filling"), (std::array{1400, 620, 1600, 820}));
}

TEST_F(CanvasTest, GroupsArrangeTheirActiveChildrenAndGrowToHoldThem) {
    Make(R"({ "components": [{ "type": "Canvas" }], "children": [
      { "name": "Column", "rect": { "anchor": [0, 0], "size": [220, 0] },
        "components": [{ "type": "VerticalLayoutGroup", "Padding": [10, 10], "Spacing": 5 }], "children": [
          { "name": "Row", "components": [{ "type": "HorizontalLayoutGroup" }], "children": [
              { "name": "Fixed", "rect": { "size": [50, 30] } },
              { "name": "Rest", "components": [{ "type": "LayoutElement", "Flexible": 1 }] }] },
          { "name": "Hidden", "active": false, "rect": { "size": [50, 500] } },
          { "name": "Grid", "components": [{ "type": "GridLayoutGroup", "CellSize": [100, 20] }],
            "children": [{ "name": "A" }, { "name": "B" }, { "name": "C" }] }] }] })");
    EXPECT_EQ(EdgesOf("Column"), (std::array{0, 0, 220, 95}));
    EXPECT_EQ(EdgesOf("Fixed"), (std::array{10, 55, 60, 85}));
    EXPECT_EQ(EdgesOf("Rest"), (std::array{60, 55, 210, 85}));
    EXPECT_EQ(EdgesOf("B"), (std::array{110, 30, 210, 50}));
    EXPECT_EQ(EdgesOf("C"), (std::array{10, 10, 110, 30}));
}

TEST_F(CanvasTest, AButtonIsClickedByAPressAndAReleaseOnItUnlessSomethingForbidsIt) {
    GameObject& panel = Make(R"({ "components": [{ "type": "Canvas" }, { "type": "CanvasGroup" }], "children": [
        { "rect": { "anchor": [0, 0], "size": [100, 100] }, "components": [{ "type": "Button" }],
          "children": [{ "name": "Face", "image": {} }] }] })");
    int clicks = 0;
    panel.GetComponentInChildren<Button>()->OnClick.Add([&] { ++clicks; });
    const Vec2 on(50), off(300);

    Drag(on, off);
    EXPECT_FALSE(Pointer::IsOverInterface());
    Drag(off, on);
    EXPECT_EQ(clicks, 0);
    Drag(on, on);
    EXPECT_EQ(clicks, 1);

    CanvasGroup& group = *panel.GetComponent<CanvasGroup>();
    group.Interactable = false;
    Drag(on, on);
    EXPECT_TRUE(Pointer::IsOverInterface());
    group.Interactable = true;
    group.BlocksPointer = false;
    Drag(on, on);
    EXPECT_FALSE(Pointer::IsOverInterface());
    group.BlocksPointer = true;
    Canvas& cover =
        *Make(R"({ "image": {}, "components": [{ "type": "Canvas", "SortOrder": 1 }] })").GetComponent<Canvas>();
    Drag(on, on);
    EXPECT_EQ(clicks, 1);

    cover.SortOrder = -1;
    Drag(on, on);
    EXPECT_EQ(clicks, 2);
}

TEST_F(CanvasTest, AGroupFadesAllThatIsDrawnBelowIt) {
    Make(R"({ "components": [{ "type": "Canvas" }, { "type": "CanvasGroup", "Alpha": 0.5 }],
              "children": [{ "image": { "CornerRadius": 8 } }, { "label": { "Content": "OK" } }] })");
    Overlay overlay(Screen::Size());
    Overlay::OnDraw(overlay);
    ASSERT_EQ(overlay.Batches().size(), 2u);
    EXPECT_EQ(overlay.Batches()[1].Count, 12u);
    for (const OverlayVertex& vertex : overlay.Vertices()) EXPECT_THAT(vertex.Colour.A, testing::AnyOf(0, 0.5f));
}
