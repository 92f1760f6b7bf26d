#include "modules/maze/InvisibleWallsComponent.h"

#include "core/interaction/Selectable.h"
#include "modules/maze/InvisibleMazeCell.h"
#include "modules/maze/InvisibleWallsLayout.h"
#include "modules/parts/KeypadButton.h"
#include "rules/RuleManager.h"
#include "rules/maze/MazeRuleSet.h"
#include "support/BombTest.h"
#include "support/TestControls.h"

namespace game {
namespace {

struct Arrow {
    const char* Name;
    int X, Y;
    bool MazeCell::* Wall;
};
constexpr Arrow ARROWS[] = {{"up", 0, -1, &MazeCell::WallAbove},
                            {"left", -1, 0, &MazeCell::WallLeft},
                            {"right", 1, 0, &MazeCell::WallRight},
                            {"down", 0, 1, &MazeCell::WallBelow}};

struct MazeTest : BombTest {
    MazeTest() { Setting.NumStrikes = 0; }

    InvisibleWallsComponent& Maze() const { return Module<InvisibleWallsComponent>(); }
    InvisibleMazeCell& ViewOf(const MazeCell& cell) const { return *Maze().Cells[cell.X][cell.Y]; }
    /// Along the screen's columns and rows, in cells.
    engine::Vec2 Offset(const engine::GameObject& from, const engine::GameObject& to) const {
        const engine::GameObject& field = *Maze().Background;
        const engine::Vec3 way =
            field.InverseTransformPoint(to.Position()) - field.InverseTransformPoint(from.Position());
        return engine::Vec2(way.x, -way.z) / 0.0186f;
    }
};

TEST_F(MazeTest, EachArrowMovesStrikesOrStopsAtTheEdgeAsTheManualsMazeSays) {
    for (int seed = 1; seed <= 12; ++seed) {
        ManualSeed = 1 + seed % 2;
        for (int button = 0; button < 4; ++button) {
            const Arrow& arrow = ARROWS[button];
            SCOPED_TRACE(testing::Message() << "seed " << seed << ", " << arrow.Name);
            Build({ComponentTypeEnum::Maze}, seed);
            const MazeCell& start = *Maze().CurrentCell();
            const int x = start.X + arrow.X, y = start.Y + arrow.Y;
            const bool isInside = x >= 0 && x < 6 && y >= 0 && y < 6;
            const bool moves = isInside && !(start.*arrow.Wall);

            Press(Maze().Buttons[button]->Owner());

            EXPECT_EQ(Strikes, isInside && !moves);
            ASSERT_EQ(Maze().CurrentCell(), moves ? &Maze().Maze()->GetCell(x, y) : &start);
            EXPECT_EQ(ViewOf(start).PlayerIndicator->IsActiveInHierarchy(), !moves);
            const engine::GameObject* wall = ViewOf(start).Owner().Find("Wall");
            ASSERT_EQ(wall != nullptr, Strikes == 1);
            const engine::GameObject& shown = wall ? *wall : *ViewOf(*Maze().CurrentCell()).PlayerIndicator;
            const engine::Vec2 expected = engine::Vec2(arrow.X, arrow.Y) * (wall ? 0.5f : moves ? 1 : 0);
            EXPECT_TRUE(shown.IsActiveInHierarchy());
            EXPECT_LT(glm::distance(Offset(ViewOf(start).Owner(), shown), expected), 0.01f);
        }
    }
}

TEST_F(MazeTest, TheDescribedRoutePassesAlsoInTheDarkAndLaterPressesDoNothing) {
    for (const int seed : {1, 2}) {
        ManualSeed = seed;
        BuildInactive({ComponentTypeEnum::Maze, ComponentTypeEnum::Maze}, seed);
        EXPECT_FALSE(Maze().Background->IsActiveSelf());
        const std::string puzzle = Maze().DescribePuzzle();
        std::istringstream route(puzzle.substr(puzzle.find("move:") + 5));
        for (std::string way; route >> way;)
            Press(Maze().Buttons[std::ranges::find(ARROWS, way, &Arrow::Name) - ARROWS]->Owner());
        Activate();
        for (const auto& button : Maze().Buttons) Press(button->Owner());

        EXPECT_EQ(Passes, 1);
        EXPECT_EQ(Strikes, 0);
        ASSERT_EQ(Maze().CurrentCell(), Maze().GoalCell());
        EXPECT_TRUE(ViewOf(*Maze().GoalCell()).Goal->IsActiveInHierarchy());
        EXPECT_FALSE(ViewOf(*Maze().GoalCell()).PlayerIndicator->IsActiveSelf());
    }
}

TEST_F(MazeTest, DrawsMazeStartAndAGoalThatIsNoNeighbourWhenItIsCreated) {
    for (int seed = 0; seed < 30; ++seed) {
        engine::Random::Logic().Seed(seed);
        const auto& module = *Make(R"({"use": "modules/Maze"})").GetComponent<InvisibleWallsComponent>();

        engine::Random random(seed);
        const game::Maze& maze = RuleManager::Instance().MazeRuleSet()->GetMazes()[random.Range(0, 9)];
        const auto drawCell = [&] {
            const int x = random.Range(0, 6);
            return &maze.GetCell(x, random.Range(0, 6));
        };
        const MazeCell *start = drawCell(), *goal = drawCell();
        while (std::max(std::abs(goal->X - start->X), std::abs(goal->Y - start->Y)) < 2) goal = drawCell();
        EXPECT_EQ(module.CurrentCell(), start);
        EXPECT_EQ(module.GoalCell(), goal);
        EXPECT_EQ(engine::Random::Logic().Draws(), random.Draws());

        std::vector<MazePoint> rings;
        for (int x = 0; x < 6; ++x)
            for (int y = 0; y < 6; ++y)
                if (module.Cells[x][y]->Identifier1 || module.Cells[x][y]->Identifier2) rings.push_back({x, y});
        EXPECT_THAT(rings, testing::UnorderedElementsAreArray(maze.Identifiers()));
    }
}

TEST_F(MazeTest, WithoutRulesItStaysEmptyAndIgnoresMoves) {
    RuleManager::Instance().CurrentRules = nullptr;
    auto& module = *Make(R"({"use": "modules/Maze"})").GetComponent<InvisibleWallsComponent>();
    RunFrames();
    module.Activate();
    for (const auto& button : module.Buttons) Press(button->Owner());
    EXPECT_THAT(module.Cells, testing::IsEmpty());
    EXPECT_EQ(Strikes, 0);
}

TEST_F(MazeTest, UnderTouchOnlyTheTouchLayoutIsLeftAndFillsTheGrid) {
    MakeTestInput(ControlType::Touch);
    Build({ComponentTypeEnum::Maze});
    EXPECT_FALSE(Maze().DefaultLayout);
    const Selectable* left = Maze().GetComponent<Selectable>()->GetChild(0, 1);
    EXPECT_TRUE(left->Owner().IsInside(Maze().TouchLayout->Owner()));
    EXPECT_EQ(left->GetSelectable(Direction::Right), Maze().Buttons[2]->GetComponent<Selectable>());
}

}  // namespace
}  // namespace game
