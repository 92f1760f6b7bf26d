#pragma once

#include <map>

#include "mods/api/JxSoundOverride.h"

namespace game {

struct ModSoundMap {
    /// The game's sound group for each effect that mods know.
    static const std::map<JxSoundOverride::SoundEffect, std::string>& GroupNameMap();
    /// Empty for a number that is no effect.
    static std::string GroupOf(JxSoundOverride::SoundEffect effect);
};

}  // namespace game
