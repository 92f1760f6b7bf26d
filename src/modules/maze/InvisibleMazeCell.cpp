#include "modules/maze/InvisibleMazeCell.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "rules/maze/MazeCell.h"

namespace game {
namespace {

/// From cell to cell, in a view's own measure: the length of a wall.
constexpr float WALLS_DIM = 1.0f / 60;

void ShowOrDestroy(engine::GameObject& mark, bool isNeeded) {
    if (isNeeded)
        mark.SetActive(true);
    else
        engine::Destroy(&mark);
}

/// Where a wall of this size goes, in lengths of a wall.
engine::Vec3 WallOffset(Direction side, engine::Vec3 size) {
    switch (side) {
        case Direction::Up: return {0, 0, 0.5f - size.z / 2};
        case Direction::Down: return {0, 0, size.z / 2 - 0.5f};
        case Direction::Left: return {size.x / 2 - 0.5f, 0, 0};
        default: return {size.x / 2 + 0.5f, 0, 0};
    }
}

}  // namespace

ENGINE_REGISTER(InvisibleMazeCell);

void InvisibleMazeCell::Init(const MazeCell& cell, int identifiersBefore) {
    Goal->SetActive(false);
    ShowOrDestroy(*Identifier1, cell.IsIdentifier && identifiersBefore == 0);
    ShowOrDestroy(*Identifier2, cell.IsIdentifier && identifiersBefore > 0);
}

void InvisibleMazeCell::SetGoal(bool isGoal) {
    if (isGoal) ShowDot(false);
    ShowOrDestroy(*Goal, isGoal);
}

void InvisibleMazeCell::ShowPlayer(bool isHere) {
    PlayerIndicator->SetActive(isHere);
    ShowDot(!isHere);
}

void InvisibleMazeCell::ShowDot(bool shown) {
    NeedComponent<engine::Renderer>().SetEnabled(shown);
}

void InvisibleMazeCell::CreateWall(Direction side) {
    if (side == Direction::None) return;
    engine::GameObject& stretcher = engine::Instantiate(*WallTemplate, &Owner());
    engine::Vec3 size = stretcher.LocalScale();
    (side == Direction::Up || side == Direction::Down ? size.x : size.z) = WALLS_DIM;
    stretcher.SetLocalScale(size);
    stretcher.SetLocalPosition(WALLS_DIM * WallOffset(side, size));
    stretcher.SetActive(true);
    stretcher.Children().at(0)->SetParent(&Owner());
    engine::Destroy(&stretcher);
}

}  // namespace game
