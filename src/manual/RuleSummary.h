#pragma once

#include <string>

namespace game {

/// All rules of a seed as indented JSON with sorted keys and a final line break. Words and glyphs stand as their
/// numbers, so the text is the same in every language.
std::string RuleSummary(int seed);

}  // namespace game
