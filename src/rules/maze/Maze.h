#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "rules/maze/MazeCell.h"

namespace game {

class SeededRandom;

struct MazePoint {
    int X = 0;
    int Y = 0;

    bool operator==(const MazePoint&) const = default;
};

/// A square maze. The manual shows its walls; the module shows only its two marked cells.
class Maze {
public:
    /// Columns of cells.
    std::vector<std::vector<MazeCell>> CellGrid;
    int Size = 0;

    Maze() = default;
    /// With all of its walls.
    explicit Maze(int size);

    MazeCell& GetCell(int x, int y) { return CellGrid.at(x).at(y); }
    const MazeCell& GetCell(int x, int y) const { return CellGrid.at(x).at(y); }
    /// Marks two cells.
    void SetIndicators(int x1, int y1, int x2, int y2);
    /// The marked cells, in the order in which they were marked or read.
    const std::vector<MazePoint>& Identifiers() const { return identifiers; }
    /// Draws one of the neighbours that are not yet visited; none when there is none.
    MazeCell* GetNextNeighbour(const MazeCell& cell, SeededRandom& random);

    /// The size and then each cell's number, column by column, with commas between.
    std::string ToString() const;
    /// Throws `std::invalid_argument`, and stays as it was, when the text is not of that form.
    void FromString(std::string_view text);

private:
    std::vector<MazePoint> identifiers;
};

}  // namespace game
