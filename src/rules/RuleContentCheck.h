#pragma once

#include <string>
#include <vector>

namespace game {

/// What keeps the puzzles' words of that language from being played, a line for each fault.
std::vector<std::string> FaultsOfWordLists(const std::string& languageCode);

}  // namespace game
