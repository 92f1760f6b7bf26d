#pragma once

#include <string>

namespace game {

struct BombRules;

/// An edition as one JSON document for translators and other tools: "Records" holds the manual's records, and
/// "BombRules" the rule sets themselves. The lock code is left out.
std::string ExportRules(const BombRules& rules);

}  // namespace game
