#pragma once

namespace game {

/// A place on a module as the defuser sees it, counted from the upper left.
struct GridPosition {
    int Row = 0;
    int Column = 0;

    bool operator==(const GridPosition&) const = default;
};

/// Equal parts that are numbered like print: from left to right, then from top to bottom.
struct Grid {
    int Rows;
    int Columns;

    constexpr int Count() const { return Rows * Columns; }
    constexpr GridPosition PositionOf(int index) const { return {index / Columns, index % Columns}; }
    constexpr int IndexAt(int row, int column) const { return row * Columns + column; }
};

/// Where the part that a rule names by number is on its module. Modules and manual both go by this table, and the
/// models number their parts the same way.
namespace Positions {

inline constexpr Grid WHOS_ON_FIRST_BUTTONS{.Rows = 3, .Columns = 2};
inline constexpr Grid MEMORY_BUTTONS{.Rows = 1, .Columns = 4};
inline constexpr Grid WIRES{.Rows = 6, .Columns = 1};  ///< the first wire is the uppermost that is there
inline constexpr Grid KNOB_LEDS{.Rows = 2, .Columns = 6};

}  // namespace Positions

}  // namespace game
