#pragma once

#include "progress/missions/ComponentPool.h"

namespace game {

/// Names module kinds for the player, and spells out the pools of "every solvable" and "every needy" module.
class MissionUtil {
public:
    /// The kind's own name where it has no term.
    static std::string GetTermForModuleName(ComponentTypeEnum type);
    static std::string GetLocalizedModuleName(ComponentTypeEnum type);

    /// The order is fixed: a seed picks by place in these lists.
    static std::vector<ComponentTypeEnum> GetBaseGameSpecialComponentList(SpecialComponentTypeEnum type);
    /// The mods' modules, then the game's own. Those stand in when mods are asked for and there are none.
    static std::vector<std::string> GetSpecialComponentList(SpecialComponentTypeEnum type,
                                                            ComponentPool::ComponentSource allowedSources);
};

}  // namespace game
