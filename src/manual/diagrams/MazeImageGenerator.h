#pragma once

#include <filesystem>
#include <vector>

namespace game {

class Maze;

class MazeImageGenerator {
public:
    static constexpr const char* MAZE_FOLDER = "maze";

    /// Writes maze0.svg, maze1.svg and so on. Throws when a file cannot be written.
    static void BuildMazeImages(const std::filesystem::path& baseDir, const std::vector<Maze>& mazes);
};

}  // namespace game
