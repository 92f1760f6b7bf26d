#pragma once

#include "engine/data/Type.h"

namespace game {

struct BombRules;

/// An edition's rules as the rows and cells that the templates of content/handbook/chapters lay out. The rules must be
/// those of the current language.
engine::Json RuleTables(const BombRules& rules);

}  // namespace game
