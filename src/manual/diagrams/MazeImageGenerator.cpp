#include "manual/diagrams/MazeImageGenerator.h"

#include "engine/data/Resources.h"
#include "engine/log/Logger.h"
#include "manual/diagrams/MazePicture.h"
#include "rules/maze/Maze.h"

namespace game {
namespace {

const engine::Logger mazeImageGeneratorLog("Build");

}  // namespace

void MazeImageGenerator::BuildMazeImages(const std::filesystem::path& baseDir, const std::vector<Maze>& mazes) {
    const std::filesystem::path folder = baseDir / MAZE_FOLDER;
    mazeImageGeneratorLog.Debug("Generating maze images for {0}", folder.string());
    std::filesystem::create_directories(folder);
    for (size_t i = 0; i < mazes.size(); ++i) engine::WriteFile(folder / fmt::format("maze{}.svg", i), ToSVG(mazes[i]));
    mazeImageGeneratorLog.Debug("Generated {0} maze images.", mazes.size());
}

}  // namespace game
