#include "rules/maze/MazeBuilder.h"

#include "rules/SeededRandom.h"

namespace game {
namespace {

/// No wall is ever hidden, but the draws for it are made, and every printed maze depends on them.
constexpr double HIDDEN_CHANCE = 0.0;

void HideWalls(Maze& maze, SeededRandom& random) {
    for (int x = 0; x < maze.Size; ++x) {
        for (int y = 0; y < maze.Size; ++y) {
            MazeCell& cell = maze.GetCell(x, y);
            if (x > 0 && random.NextDouble() < HIDDEN_CHANCE) cell.HideLeft = maze.GetCell(x - 1, y).HideRight = true;
            if (y > 0 && random.NextDouble() < HIDDEN_CHANCE) cell.HideAbove = maze.GetCell(x, y - 1).HideBelow = true;
        }
    }
}

void Carve(Maze& maze, MazeCell& start, SeededRandom& random) {
    std::vector<MazeCell*> path = {&start};
    while (!path.empty()) {
        MazeCell& current = *path.back();
        current.Visited = true;
        if (MazeCell* next = maze.GetNextNeighbour(current, random)) {
            MazeCell::RemoveWalls(current, *next);
            path.push_back(next);
        } else {
            path.pop_back();
        }
    }
}

}  // namespace

Maze MazeBuilder::BuildMaze(int size, SeededRandom& random) {
    Maze maze(size);
    HideWalls(maze, random);
    const int x = random.Next(0, size);
    const int y = random.Next(0, size);
    Carve(maze, maze.GetCell(x, y), random);
    return maze;
}

}  // namespace game
