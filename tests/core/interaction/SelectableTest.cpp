#include "core/interaction/Selectable.h"

#include "core/interaction/InteractionHint.h"
#include "core/interaction/InteractiveObject.h"
#include "core/interaction/Layers.h"
#include "core/interaction/SelectableArea.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/DrawList.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"
#include "support/GameTest.h"
#include "support/TestControls.h"

using namespace engine;
using namespace game;
using enum Direction;

class SelectableTest : public GameTest {
protected:
    /// Rows are parted by '/'; a letter is a child of that name, a dot an empty cell.
    static Selectable& MakeGrid(std::string_view picture) {
        auto& grid = GameObject::Create("Grid").AddComponent<Selectable>();
        grid.ChildRowLength = static_cast<int>(std::min(picture.find('/'), picture.size()));
        for (const char cell : picture) {
            if (cell == '/') continue;
            auto* child = cell == '.' ? nullptr : &GameObject::Create({cell}, &grid.Owner()).AddComponent<Selectable>();
            if (child) child->Parent = &grid;
            grid.Children.push_back(child);
        }
        grid.Init();
        return grid;
    }

    static Selectable& MakePanel() {
        return *Make(R"({"components": [{"type": "Selectable", "ChildRowLength": 1, "Children": ["Key"]}], "children": [
            {"name": "Key", "box": [0.04, 0.01, 0.02], "selectable": true,
             "components": [{"type": "InteractiveObject"}]}]})")
                    .GetComponent<Selectable>();
    }

    static DrawList OutlinesOf(const Selectable& node) {
        DrawList list;
        for (Renderer* renderer : node.GetComponentsInChildren<Renderer>())
            if (&renderer->Owner() != &node.Owner()) renderer->Submit(list);
        return list;
    }
};

TEST_F(SelectableTest, MovesInGridsWithGapsAndTies) {
    enum Mode { PLAIN, WRAP_X, WRAP_Y, ROWS };
    const std::tuple<const char*, Mode, Direction, const char*> cases[] = {
        {"a.b/.c./Sde", PLAIN, Up, "a"},  // the straight line first
        {"a.b/.../cSd", PLAIN, Up, "a"},  // on a tie the left one
        {"..a/S../..b", PLAIN, Right, "a"}, {"S..a/.b..", PLAIN, Right, "a"}, {"S./a./b.", PLAIN, Up, ""},
        {"S./a./b.", WRAP_X, Up, ""},       {"S./a./b.", WRAP_Y, Up, "b"},    {"abS", WRAP_X, Right, "a"},
        {"abS/c", PLAIN, Down, "c"},        {"Sa", PLAIN, None, ""},          {"a.../..S.", ROWS, Up, "a"},
        {".a.b/..S.", ROWS, Up, "b"},      // here the right one wins
        {"S./../../a", PLAIN, Down, "a"},  // the last row may be short
        {"S./../a.", ROWS, Down, ""},       {"S../..a", ROWS, Right, ""},     {"a.S", ROWS, Left, "a"},
    };
    for (const auto& [picture, mode, direction, expected] : cases) {
        Selectable& grid = MakeGrid(picture);
        grid.AllowSelectionWrapX = mode == WRAP_X;
        grid.AllowSelectionWrapY = mode == WRAP_Y;
        grid.UseRowBasedChildSelection = mode == ROWS;
        const Selectable* reached = grid.Owner().Find("S")->GetComponent<Selectable>()->GetSelectable(direction);
        EXPECT_EQ(reached ? reached->Name() : "", expected) << picture << " " << NameOf(direction) << " " << mode;
    }
}

TEST_F(SelectableTest, AGridSurvivesLosingItsCellsAndItsRowLength) {
    Selectable& grid = MakeGrid(".ab");
    EXPECT_EQ(grid.GetCurrentChild()->Name(), "a");
    grid.LastSelectedChild = std::exchange(grid.Children[2], nullptr);
    grid.Init();
    EXPECT_EQ(grid.GetCurrentChild()->Name(), "a");
    grid.ChildRowLength = 0;
    EXPECT_EQ(grid.Children[1]->GetSelectable(Right), nullptr);
}

TEST_F(SelectableTest, AnInteractionEndsOnCompletionOrOnRelease) {
    MakeTestInput(ControlType::Mouse);
    Selectable& key = *MakePanel().Children[0];
    auto& part = *key.GetComponent<InteractiveObject>();
    int ends = 0;
    part.OnInteractEnded.Add([&](InteractiveObject&) { ++ends; });

    EXPECT_TRUE(key.HandleInteract());
    part.InvokeOnInteractComplete();
    EXPECT_EQ(ends, 1);

    key.HasInteractEnded = true;
    key.OnInteract.Add([] { return false; });
    EXPECT_FALSE(key.HandleInteract());
    part.InvokeOnInteractComplete();
    EXPECT_TRUE(key.IsInteracting());
    key.HandleDeselect(nullptr);
    key.OnInteractEnded();
    EXPECT_EQ(ends, 2);
}

TEST_F(SelectableTest, AHandLightsAPartOnlyUntilItHoldsItAndItsButtonsAreTold) {
    MakeTestInput(ControlType::Gamepad);
    Selectable& key = *MakePanel().Children[0];
    key.AddHighlight();
    key.OnMotionHeld();
    EXPECT_FALSE(key.Highlight->IsOn());
    key.OnMotionReleased();
    EXPECT_TRUE(key.Highlight->IsOn());
    key.RemoveHighlight();
    key.OnMotionReleased();
    EXPECT_FALSE(key.Highlight->IsOn()) << "no hand points at it any more";

    auto& part = *key.GetComponent<InteractiveObject>();
    std::string heard;
    part.OnMouseDown.Add(
        [&](InteractiveObject& told, MouseButtons) { heard += "down on " + std::string(told.Name()); });
    part.OnMouseUp.Add([&](InteractiveObject&, MouseButtons) { heard += ", up"; });
    part.InputMouseDown(MouseButtons::Interact);
    part.InputMouseUp(MouseButtons::Interact);
    EXPECT_EQ(heard, "down on Key, up");
}

TEST_F(SelectableTest, OneKeyOfATemplateGivesAHitAreaAndAnOutlineOfTheMeshsSize) {
    MakeTestInput(ControlType::Mouse);
    Selectable& panel = MakePanel();
    Selectable& key = *panel.Children[0];
    const auto hit = [](float x) { return Physics::Raycast({{x, 1, 0}, -UP}, 2, MaskOf(layers::INTERACTIVE)); };
    RunFrames();
    EXPECT_FALSE(hit(0));
    panel.OnDrillTo();
    ASSERT_TRUE(hit(0.019f));
    EXPECT_EQ(hit(0.019f)->Collider->GetComponent<SelectableArea>()->Selectable.Get(), &key);
    EXPECT_FALSE(hit(0.021f));
    panel.OnDrillAway(nullptr);
    EXPECT_FALSE(hit(0.019f));

    key.SetHighlight(true);
    EXPECT_EQ(key.Highlight->HighlightType(), Highlightable::HighlightTypeEnum::Interaction);
    const DrawList drawn = OutlinesOf(key);
    ASSERT_EQ(drawn.Items.size(), 1u);
    const Bounds rim = drawn.Items[0].Mesh->Bounds();
    EXPECT_NEAR(rim.Size.x, 0.05f, 0.002);
    EXPECT_NEAR(rim.Size.z, 0.03f, 0.002);
    EXPECT_NEAR(rim.Center.y, 0.005f, 0.001);
    key.SetHighlight(false);
    EXPECT_TRUE(OutlinesOf(key).Items.empty());
}

TEST_F(SelectableTest, FromTheSideARayMeansWhatShowsNotTheTallerAreaInFrontOfIt) {
    MakeTestInput(ControlType::Mouse);
    const char* key = R"("box": [0.02, 0.01, 0.02],
                         "selectable": {"HitBox": {"Center": [0, 0.02, 0], "Size": [0.04, 0.04, 0.04]}})";
    Selectable& panel = *Make(fmt::format(R"({{"box": [0.2, 0.002, 0.1],
        "components": [{{"type": "Selectable", "ChildRowLength": 2, "Children": ["Near", "Far"]}}], "children": [
            {{"name": "Near", "position": [-0.02, 0, 0], {0}}}, {{"name": "Far", "position": [0.02, 0, 0], {0}}},
            {{"name": "Pane", "position": [0, 0.05, 0], "box": [0.4, 0.001, 0.1]}}]}})",
                                          key))
                             .GetComponent<Selectable>();
    MeshRenderer& pane = *panel.Owner().Find("Pane")->GetComponent<MeshRenderer>();
    pane.SetMaterial(Material::Unlit(WHITE, Blending::Transparent));
    panel.OnDrillTo();
    const auto meant = [](Vec3 place) {
        const Vec3 way = glm::normalize(Vec3(1, -1, 0));
        const Ray ray{place - way, way};
        const SelectableArea* area = SelectableArea::AimedAt(ray, Physics::RaycastAll(ray, 2));
        return area ? area->Selectable->Name() : "nothing";
    };
    EXPECT_EQ(meant({0.02f, 0.005f, 0}), "Far") << "through the glass over it";
    EXPECT_EQ(meant({-0.02f, 0.005f, 0}), "Near");
    EXPECT_EQ(meant({0.037f, 0.001f, 0}), "Near") << "beside both, the first area counts";
    EXPECT_EQ(meant({0.09f, 0.001f, 0}), "nothing");
}

TEST_F(SelectableTest, AFlapMadeOfOnePlaneKeepsAPressFromWhatItCovers) {
    MakeTestInput(ControlType::Mouse);
    Selectable& panel = *Make(R"({
        "components": [{"type": "Selectable", "ChildRowLength": 2, "Children": ["Key", "Flap"]}],
        "children": [
            {"name": "Key", "box": [0.02, 0.01, 0.02], "selectable": true},
            {"name": "Flap", "position": [0, 0.02, 0], "quad": [0.04, 0.04], "selectable": {"HitMargin": 0.001}}]})")
                             .GetComponent<Selectable>();
    GameObject& flap = *panel.Owner().Find("Flap");
    flap.GetComponent<MeshRenderer>()->OwnMaterial().IsTwoSided = true;
    panel.OnDrillTo();
    for (const float degrees : {90, -90}) {
        flap.SetLocalEulerAngles({degrees, 0, 0});
        const Ray ray{{0.002f, 1, 0.001f}, -UP};
        EXPECT_EQ(SelectableArea::AimedAt(ray, Physics::RaycastAll(ray, 2))->Selectable->Name(), "Flap") << degrees;
    }
}

TEST_F(SelectableTest, AHeldThingHidesTheKeysBehindIt) {
    MakeTestInput(ControlType::Mouse);
    Selectable& panel = *Make(R"({
        "components": [{ "type": "Selectable", "ChildRowLength": 2, "Children": ["Key", "Toy"] }],
        "children": [
            { "name": "Key", "box": [0.02, 0.01, 0.02], "selectable": true },
            { "name": "Toy", "position": [0, 0.1, 0], "box": [0.1, 0.01, 0.1], "selectable": true,
              "components": [{ "type": "Rigidbody", "IsKinematic": true }, { "type": "FloatingHoldable" }] }] })")
                             .GetComponent<Selectable>();
    panel.OnDrillTo();
    panel.Children[1]->SelectableArea->DeactivateSelectableArea();
    const Ray ray{{0.002f, 1, 0.001f}, -UP};
    EXPECT_FALSE(SelectableArea::AimedAt(ray, Physics::RaycastAll(ray, 2, MaskOf(layers::INTERACTIVE))));
}

TEST_F(SelectableTest, UnderTouchWhatCanBeTappedShowsAndIsSweptWhileThePlayerIsIdle) {
    QvInputManager& input = MakeTestInput(ControlType::Touch);
    Selectable& panel = MakePanel();
    Selectable& key = *panel.Children[0];
    key.SetHighlight(true);
    EXPECT_FALSE(key.Highlight->IsOn());
    key.SetHighlight(false);

    input.SetRootSelectable(&panel);
    input.SelectRootDefault();
    EXPECT_EQ(OutlinesOf(key).Items.size(), 1u);
    RunSeconds(0.95f);
    EXPECT_NEAR(InteractionHint::ScanlineOffset(), 0.5f, 0.03);
    EXPECT_EQ(OutlinesOf(key).Items.size(), 2u);

    RunSeconds(4);
    for (const bool down : {true, false}) Input::FeedTouch(0, {1, 1}, down);
    const auto sweeps = [] { return InteractionHint::ScanlineOffset() > 0; };
    EXPECT_FALSE(RunUntil(sweeps, 10));
    EXPECT_TRUE(RunUntil(sweeps, 0.5f));
}
