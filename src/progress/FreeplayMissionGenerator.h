#pragma once

#include <memory>

#include "progress/FreeplaySettings.h"
#include "progress/missions/Mission.h"

namespace game {

/// Turns the freeplay device's settings into a mission that lasts for one round.
class FreeplayMissionGenerator {
public:
    static constexpr const char* FREEPLAY_MISSION_ID = "freeplay";
    static constexpr std::size_t MAX_VETOS_ALLOWED = 3;

    static std::shared_ptr<Mission> Generate(const FreeplaySettings& settings);
    /// The module kinds that the player has barred from freeplay; an unused slot is `Empty`.
    static std::vector<ComponentTypeEnum> GetFreeplayComponentVetos();
};

}  // namespace game
