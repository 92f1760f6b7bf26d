#include "rules/maze/MazeCell.h"

#include <array>

namespace game {
namespace {

/// From the lowest bit up.
constexpr std::array FLAGS = {&MazeCell::HideBelow, &MazeCell::HideAbove,    &MazeCell::HideRight,
                              &MazeCell::HideLeft,  &MazeCell::IsIdentifier, &MazeCell::WallBelow,
                              &MazeCell::WallAbove, &MazeCell::WallRight,    &MazeCell::WallLeft};

}  // namespace

int MazeCell::ToInt() const {
    int bits = 0;
    for (std::size_t bit = 0; bit < FLAGS.size(); ++bit) bits |= (this->*FLAGS[bit] ? 1 : 0) << bit;
    return bits;
}

void MazeCell::FromInt(int bits) {
    for (std::size_t bit = 0; bit < FLAGS.size(); ++bit) this->*FLAGS[bit] = (bits >> bit) & 1;
}

void MazeCell::RemoveWalls(MazeCell& m1, MazeCell& m2) {
    if (m1.X == m2.X + 1) m1.WallLeft = m2.WallRight = false;
    if (m2.X == m1.X + 1) m1.WallRight = m2.WallLeft = false;
    if (m1.Y == m2.Y + 1) m1.WallAbove = m2.WallBelow = false;
    if (m2.Y == m1.Y + 1) m1.WallBelow = m2.WallAbove = false;
}

bool MazeCell::WallBetween(const MazeCell& m1, const MazeCell& m2, bool useHidden) {
    if (m1.X == m2.X + 1) return m1.WallLeft && (useHidden || !m1.HideLeft);
    if (m2.X == m1.X + 1) return m1.WallRight && (useHidden || !m1.HideRight);
    if (m2.Y == m1.Y + 1) return m1.WallBelow && (useHidden || !m1.HideBelow);
    if (m1.Y == m2.Y + 1) return m1.WallAbove && (useHidden || !m1.HideAbove);
    return false;
}

}  // namespace game
