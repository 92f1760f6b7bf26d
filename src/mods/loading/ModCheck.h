#pragma once

#include "engine/data/ContentCheck.h"

namespace game {

/// Names the mistakes in a mod's folder, with file and place. It loads the mod's libraries, so their code runs.
engine::ContentCheck CheckMod(const std::string& folder);

}  // namespace game
