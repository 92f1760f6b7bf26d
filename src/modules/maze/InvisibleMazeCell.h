#pragma once

#include "engine/scene/Component.h"
#include "rules/Direction.h"

namespace game {

struct MazeCell;

/// One place on the maze's screen. Its own renderer is the dot of an empty cell; the light and the goal show in place
/// of the dot, a ring round it. It keeps only the marks that it will need.
class InvisibleMazeCell : public engine::Component {
public:
    /// Its first child is the wall, one unit long and wide. Its own scale gives the wall's thickness.
    engine::Ptr<engine::GameObject> WallTemplate;
    engine::Ptr<engine::GameObject> PlayerIndicator;
    engine::Ptr<engine::GameObject> Identifier1;
    engine::Ptr<engine::GameObject> Identifier2;
    engine::Ptr<engine::GameObject> Goal;

    /// The first marked cell of a maze gets the first ring, the other the second.
    void Init(const MazeCell& cell, int identifiersBefore);
    void SetGoal(bool isGoal);
    void Select() { ShowPlayer(true); }
    void Deselect() { ShowPlayer(false); }
    /// Shows a wall on that side, for good.
    void CreateWall(Direction side);

private:
    void ShowPlayer(bool isHere);
    void ShowDot(bool shown);

    BOOST_DESCRIBE_CLASS(InvisibleMazeCell, (engine::Component),
                         (WallTemplate, PlayerIndicator, Identifier1, Identifier2, Goal), (), ())
};

}  // namespace game
