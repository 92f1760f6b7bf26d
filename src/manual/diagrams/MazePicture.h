#pragma once

#include <string>

namespace game {

class Maze;

/// The maze as the manual prints it: a dot in each cell, rings on the marked ones, thin walls and a thick border.
std::string ToSVG(const Maze& maze);

}  // namespace game
