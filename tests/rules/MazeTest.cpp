#include "rules/maze/Maze.h"

#include <gmock/gmock.h>

#include "manual/diagrams/MazePicture.h"

namespace game {
namespace {

/// Open between the upper two cells and down both sides; the wall between the lower two is hidden.
const std::string SMALL = "2,336,420,192,440";

int Count(const std::string& text, const std::string& part) {
    int count = 0;
    for (auto at = text.find(part); at != std::string::npos; at = text.find(part, at + 1)) ++count;
    return count;
}

TEST(Maze, ReadsItsTextForm) {
    Maze maze;
    maze.FromString(SMALL);
    EXPECT_EQ(maze.ToString(), SMALL);
    EXPECT_THAT(maze.Identifiers(), testing::ElementsAre(MazePoint{0, 0}, MazePoint{1, 1}));
    EXPECT_FALSE(MazeCell::WallBetween(maze.GetCell(0, 0), maze.GetCell(1, 0), true));
    EXPECT_TRUE(MazeCell::WallBetween(maze.GetCell(0, 1), maze.GetCell(1, 1), true));
    EXPECT_FALSE(MazeCell::WallBetween(maze.GetCell(0, 1), maze.GetCell(1, 1), false));
}

TEST(Maze, RefusesABrokenTextAndStaysAsItWas) {
    Maze maze;
    maze.FromString(SMALL);
    for (const char* text : {"", "0", "-1,480", "2,1,2,3", "1,480,480", "1,480,", "1,48x", "1,99999999999", "65536"}) {
        EXPECT_THROW(maze.FromString(text), std::invalid_argument) << text;
        EXPECT_EQ(maze.ToString(), SMALL);
    }
}

TEST(Maze, ItsPictureShowsBorderMarksAndOnlyTheWallsThatAreNotHidden) {
    Maze maze;
    maze.FromString(SMALL);
    EXPECT_EQ(Count(ToSVG(maze), "stroke-width=\"10\""), 8);
    EXPECT_EQ(Count(ToSVG(maze), "r=\"15\""), 2);
    EXPECT_EQ(Count(ToSVG(maze), "stroke-width=\"3\""), 0);

    maze.GetCell(1, 1).HideLeft = false;
    EXPECT_EQ(Count(ToSVG(maze), "stroke-width=\"3\""), 1);
    EXPECT_THAT(ToSVG(maze),
                testing::HasSubstr(R"(x1="150" x2="150" y1="150" y2="300" stroke="black" stroke-width="3")"));
}

}  // namespace
}  // namespace game
