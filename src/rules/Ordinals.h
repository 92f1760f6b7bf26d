#pragma once

#include <string>

namespace game {

/// "1st", "12th", "23rd".
std::string Ordinal(int number);
/// "First" to "Ninth"; empty for any other number.
std::string OrdinalWord(int number);

}  // namespace game
