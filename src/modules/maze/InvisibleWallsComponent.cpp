#include "modules/maze/InvisibleWallsComponent.h"

#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "modules/maze/InvisibleMazeCell.h"
#include "modules/maze/InvisibleWallsLayout.h"
#include "modules/parts/KeypadButton.h"
#include "rules/RuleManager.h"
#include "rules/maze/MazeRuleSet.h"

namespace game {
namespace {

constexpr int MAX_CELLS = MazeRuleSet::MAZE_SIZE;
/// The share of the background that stays free round the cells.
constexpr float MARGIN = 0.1f;

struct Move {
    Direction Way;
    int X, Y;
    const char* Name;
};

/// In the order of the buttons.
constexpr std::array<Move, 4> MOVES{{{Direction::Up, 0, -1, "up"},
                                     {Direction::Left, -1, 0, "left"},
                                     {Direction::Right, 1, 0, "right"},
                                     {Direction::Down, 0, 1, "down"}}};

/// None beyond the edge.
const MazeCell* Neighbour(const Maze& maze, const MazeCell& cell, const Move& move) {
    const int x = cell.X + move.X, y = cell.Y + move.Y;
    return x >= 0 && x < MAX_CELLS && y >= 0 && y < MAX_CELLS ? &maze.GetCell(x, y) : nullptr;
}

/// The moves to the goal, each behind a space. A maze has no loops, so it is enough never to turn back.
std::optional<std::string> Route(const Maze& maze, const MazeCell& from, const MazeCell& goal,
                                 const MazeCell* previous = nullptr) {
    if (&from == &goal) return "";
    for (const Move& move : MOVES) {
        const MazeCell* next = Neighbour(maze, from, move);
        if (!next || next == previous || MazeCell::WallBetween(from, *next, false)) continue;
        if (const auto rest = Route(maze, *next, goal, &from)) return fmt::format(" {}{}", move.Name, *rest);
    }
    return std::nullopt;
}

std::string Place(const auto& cell) {
    return fmt::format("column {} row {}", cell.X + 1, cell.Y + 1);
}

}  // namespace

ENGINE_REGISTER(InvisibleWallsComponent);

void InvisibleWallsComponent::OnCreated() {
    BombComponent::OnCreated();
    CurrentLayout = ModuleLayout::KeepOne(*TouchLayout, *DefaultLayout);
    InitButtons();
    const engine::Vec3 screen = Background->NeedComponent<engine::BoxCollider>().Size;
    if (const RuleManager& rules = RuleManager::Instance(); rules.CurrentRules) {
        const auto mazes = rules.MazeRuleSet();
        maze = {mazes, &mazes->GetRandomMaze()};
        InitState();
        InitCells((1 - MARGIN) * screen);
    }
    engine::Destroy(&CellProto->Owner());
}

void InvisibleWallsComponent::InitButtons() {
    for (const auto& [index, button] : CurrentLayout->ButtonAssignments) Buttons.at(index) = button;
    KeypadButton::JoinAll(Buttons, *this);
}

void InvisibleWallsComponent::InitState() {
    currentCell = &GetRandomCell();
    do {
        goalCell = &GetRandomCell();
    } while (std::abs(goalCell->X - currentCell->X) <= 1 && std::abs(goalCell->Y - currentCell->Y) <= 1);
}

const MazeCell& InvisibleWallsComponent::GetRandomCell() const {
    const int x = engine::Random::Logic().Range(0, MAX_CELLS);
    const int y = engine::Random::Logic().Range(0, MAX_CELLS);
    return maze->GetCell(x, y);
}

void InvisibleWallsComponent::InitCells(engine::Vec3 field) {
    const float step = field.x / MAX_CELLS;
    const engine::Vec3 lowerLeft((step - field.x) / 2, 0, (step - field.z) / 2);

    int identifiers = 0;
    Cells.resize(MAX_CELLS);
    for (int x = 0; x < MAX_CELLS; ++x) {
        for (int y = 0; y < MAX_CELLS; ++y) {
            const MazeCell& cell = maze->GetCell(x, y);
            InvisibleMazeCell& view = engine::Instantiate(*CellProto, Background.Get());
            view.Owner().SetLocalPosition(lowerLeft + step * engine::Vec3(x, 0, MAX_CELLS - 1 - y));
            view.Init(cell, identifiers);
            view.SetGoal(&cell == goalCell);
            view.Owner().SetActive(true);
            Cells[x].push_back(&view);
            identifiers += cell.IsIdentifier;
        }
    }
}

void InvisibleWallsComponent::OnStarted() {
    BombComponent::OnStarted();
    ShowScreen(IsActive);
}

void InvisibleWallsComponent::Activate() {
    BombComponent::Activate();
    ShowScreen(true);
    if (maze && !IsSolved) CurrentView().Select();
}

void InvisibleWallsComponent::ShowScreen(bool on) {
    Background->SetActive(on);
    CurrentLayout->ShowScreen(on);
}

InvisibleMazeCell& InvisibleWallsComponent::CurrentView() const {
    return *Cells[currentCell->X][currentCell->Y];
}

bool InvisibleWallsComponent::ButtonDown(int index) {
    if (index >= 0 && index < std::ssize(MOVES)) HandleDirection(MOVES[index].Way);
    return false;
}

void InvisibleWallsComponent::HandleDirection(Direction direction) {
    const auto move = std::ranges::find(MOVES, direction, &Move::Way);
    if (move == MOVES.end() || !maze || IsSolved) return;
    logger.Debug("Attempted move {0},{1} to {2},{3}", currentCell->X, currentCell->Y, currentCell->X + move->X,
                 currentCell->Y + move->Y);
    const MazeCell* target = Neighbour(*maze, *currentCell, *move);
    if (!target) return;

    if (MazeCell::WallBetween(*currentCell, *target, useHidden)) {
        CurrentView().CreateWall(direction);
        logger.Debug("Hit wall");
        return HandleStrike(InteractionTypeEnum::PushButton);
    }
    CurrentView().Deselect();
    currentCell = target;
    if (currentCell == goalCell) return HandlePass();
    CurrentView().Select();
}

std::string InvisibleWallsComponent::DescribePuzzle() const {
    if (!maze) return {};
    const std::vector<MazePoint>& rings = maze->Identifiers();
    return fmt::format("rings: {}, {}\nlight: {}\ngoal: {}\nmove:{}", Place(rings.at(0)), Place(rings.at(1)),
                       Place(*currentCell), Place(*goalCell), Route(*maze, *currentCell, *goalCell).value_or(""));
}

}  // namespace game
