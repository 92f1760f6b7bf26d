#pragma once

namespace game {

/// One cell of a maze. X counts columns from the left, Y rows from the top.
struct MazeCell {
    /// Only used while the maze is carved.
    bool Visited = false;
    /// One of the two marked cells by which the maze is found in the manual.
    bool IsIdentifier = false;
    /// A hidden wall is left out of the manual's picture. Generated mazes have none.
    bool HideLeft = false, HideRight = false, HideAbove = false, HideBelow = false;
    bool WallAbove = true, WallBelow = true, WallLeft = true, WallRight = true;
    int X = 0;
    int Y = 0;

    /// Walls, hidden walls and the mark, as nine bits.
    int ToInt() const;
    void FromInt(int bits);

    /// Opens the wall between two neighbours, on both sides.
    static void RemoveWalls(MazeCell& m1, MazeCell& m2);
    /// For neighbours. Only the walls of the first are looked at.
    static bool WallBetween(const MazeCell& m1, const MazeCell& m2, bool useHidden);
};

}  // namespace game
