#pragma once

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"
#include "rules/maze/Maze.h"

namespace game {

/// The mazes of an edition. No two of their marked cells share a place, so one mark is enough to find a maze.
class MazeRuleSet : public AbstractRuleSet {
public:
    static constexpr int NUM_MAZES = 9;
    static constexpr int MAZE_SIZE = 6;

    void AddMaze(Maze maze) { mazes.push_back(std::move(maze)); }
    const std::vector<Maze>& GetMazes() const { return mazes; }
    /// Draws from the global stream.
    const Maze& GetRandomMaze() const;
    std::string ToString() const override;

private:
    std::vector<Maze> mazes;
};

class MazeRuleSetGenerator : public AbstractRuleSetGenerator<MazeRuleSet> {
    MazeRuleSet CreateRules(bool useDefault) override;
};

}  // namespace game
