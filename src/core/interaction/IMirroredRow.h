#pragma once

namespace game {

/// A row of selectables that changes its direction in a language that is written from right to left.
class IMirroredRow {
public:
    /// Mirrors the row, also in the grid of its `Selectable`.
    virtual void SetRTL() = 0;

protected:
    ~IMirroredRow() = default;
};

}  // namespace game
