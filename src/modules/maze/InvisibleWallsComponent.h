#pragma once

#include "core/BombComponent.h"
#include "modules/parts/IButtonParent.h"
#include "rules/Direction.h"
#include "rules/maze/Maze.h"

namespace game {

class InvisibleMazeCell;
class InvisibleWallsLayout;
class KeypadButton;

/// The maze module. It shows one of the manual's mazes without its walls: two marks by which the expert finds it, a
/// light, and the goal to which four arrows steer the light. Running into a wall is a strike, and shows that wall.
class InvisibleWallsComponent : public BombComponent, public IButtonParent {
public:
    /// The cells are laid out over its box collider.
    engine::Ptr<engine::GameObject> Background;
    engine::Ptr<InvisibleMazeCell> CellProto;
    engine::Ptr<InvisibleWallsLayout> TouchLayout;
    engine::Ptr<InvisibleWallsLayout> DefaultLayout;
    bool useHidden = false;  ///< as for `MazeCell::WallBetween`

    engine::Ptr<InvisibleWallsLayout> CurrentLayout;
    /// Up, left, right, down.
    std::array<engine::Ptr<KeypadButton>, 4> Buttons;
    /// Columns of views, each from the top down.
    std::vector<std::vector<engine::Ptr<InvisibleMazeCell>>> Cells;

    /// None, like both cells, where the game has no rules; the module then stays empty and ignores every move.
    const game::Maze* Maze() const { return maze.get(); }
    const MazeCell* CurrentCell() const { return currentCell; }
    const MazeCell* GoalCell() const { return goalCell; }

    void Activate() override;
    void HandleDirection(Direction direction);

    bool ButtonDown(int index) override;
    bool IsLocked() const override { return HasBombDetonated(); }

    std::string DescribePuzzle() const override;

private:
    void OnCreated() override;
    void OnStarted() override;

    void InitButtons();
    void InitState();
    const MazeCell& GetRandomCell() const;
    void InitCells(engine::Vec3 field);
    void ShowScreen(bool on);
    InvisibleMazeCell& CurrentView() const;

    std::shared_ptr<const game::Maze> maze;
    const MazeCell* currentCell = nullptr;
    const MazeCell* goalCell = nullptr;

    BOOST_DESCRIBE_CLASS(InvisibleWallsComponent, (BombComponent),
                         (Background, CellProto, TouchLayout, DefaultLayout, useHidden), (), ())
};

}  // namespace game
