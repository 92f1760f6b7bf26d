#pragma once

#include "rules/maze/Maze.h"

namespace game {

/// Carves mazes in which exactly one way leads from any cell to any other.
struct MazeBuilder {
    static Maze BuildMaze(int size, SeededRandom& random);
};

}  // namespace game
