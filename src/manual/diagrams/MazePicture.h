#pragma once

#include <string>

namespace game {

class Maze;

/// A dot in each cell, rings on the marked ones, thin walls and a thick border.
std::string ToSVG(const Maze& maze);

}  // namespace game
