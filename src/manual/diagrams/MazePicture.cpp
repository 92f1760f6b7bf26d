#include "manual/diagrams/MazePicture.h"

#include "manual/diagrams/SVGGenerator.h"
#include "rules/maze/Maze.h"

namespace game {
namespace {

constexpr int PICTURE_SIZE = 300;
constexpr float DOT_RADIUS = 3;
constexpr float RING_RADIUS = 15;
constexpr const char* BORDER_WIDTH = "10";
constexpr const char* WALL_WIDTH = "3";

/// A cell draws its upper and left walls; its other two are those of its neighbours, or the border.
void DrawCell(SVGGenerator& svg, const MazeCell& cell, int mazeSize) {
    const float side = static_cast<float>(PICTURE_SIZE) / mazeSize;
    const float left = cell.X * side;
    const float top = cell.Y * side;
    const float right = (cell.X + 1) * side;
    const float bottom = (cell.Y + 1) * side;

    svg.DrawCircle(left + side / 2, top + side / 2, DOT_RADIUS, true);
    if (cell.IsIdentifier) svg.DrawCircle(left + side / 2, top + side / 2, RING_RADIUS, false);
    if (cell.WallAbove && (cell.Y == 0 || !cell.HideAbove)) {
        svg.DrawLine(left, top, right, top, cell.Y == 0 ? BORDER_WIDTH : WALL_WIDTH);
    }
    if (cell.WallLeft && (cell.X == 0 || !cell.HideLeft)) {
        svg.DrawLine(left, top, left, bottom, cell.X == 0 ? BORDER_WIDTH : WALL_WIDTH);
    }
    if (cell.X == mazeSize - 1) svg.DrawLine(right, top, right, bottom, BORDER_WIDTH);
    if (cell.Y == mazeSize - 1) svg.DrawLine(left, bottom, right, bottom, BORDER_WIDTH);
}

}  // namespace

std::string ToSVG(const Maze& maze) {
    SVGGenerator svg(PICTURE_SIZE, PICTURE_SIZE);
    for (const auto& column : maze.CellGrid) {
        for (const MazeCell& cell : column) DrawCell(svg, cell, maze.Size);
    }
    return svg.ToString();
}

}  // namespace game
