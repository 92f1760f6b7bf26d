#include "rules/maze/MazeRuleSet.h"

#include <fmt/format.h>

#include "rules/maze/MazeBuilder.h"

namespace game {

const Maze& MazeRuleSet::GetRandomMaze() const {
    return mazes.at(engine::Random::Logic().Index(mazes.size()));
}

std::string MazeRuleSet::ToString() const {
    std::string text;
    for (std::size_t i = 0; i < mazes.size(); ++i) text += fmt::format("Maze {0}: {1}\n", i, mazes[i].ToString());
    return text;
}

MazeRuleSet MazeRuleSetGenerator::CreateRules(bool) {
    std::vector<MazePoint> unmarked;
    for (int x = 0; x < MazeRuleSet::MAZE_SIZE; ++x) {
        for (int y = 0; y < MazeRuleSet::MAZE_SIZE; ++y) unmarked.push_back({x, y});
    }

    MazeRuleSet ruleSet;
    for (int i = 0; i < MazeRuleSet::NUM_MAZES; ++i) {
        Maze maze = MazeBuilder::BuildMaze(MazeRuleSet::MAZE_SIZE, rand);
        const MazePoint first = TakeRandom(unmarked);
        const MazePoint second = TakeRandom(unmarked);
        maze.SetIndicators(first.X, first.Y, second.X, second.Y);
        ruleSet.AddMaze(std::move(maze));
    }
    return ruleSet;
}

}  // namespace game
