#pragma once

#include <algorithm>
#include <array>

#include "progress/missions/ComponentPool.h"

namespace game {

/// Names module kinds for the player, and spells out the pools of "every solvable" and "every needy" module.
class MissionUtil {
public:
    // The game's own kinds. A seed picks by place, so they keep their order.
    static constexpr std::array SOLVABLE_KINDS = {
        ComponentTypeEnum::BigButton, ComponentTypeEnum::Keypad,      ComponentTypeEnum::Maze,
        ComponentTypeEnum::Memory,    ComponentTypeEnum::Morse,       ComponentTypeEnum::Password,
        ComponentTypeEnum::Simon,     ComponentTypeEnum::Venn,        ComponentTypeEnum::WhosOnFirst,
        ComponentTypeEnum::Wires,     ComponentTypeEnum::WireSequence};
    static constexpr std::array NEEDY_KINDS = {ComponentTypeEnum::NeedyCapacitor, ComponentTypeEnum::NeedyKnob,
                                               ComponentTypeEnum::NeedyVentGas};

    static constexpr bool IsOwnSolvable(ComponentTypeEnum type) {
        return std::ranges::find(SOLVABLE_KINDS, type) != SOLVABLE_KINDS.end();
    }

    /// The kind's own name where it has no term.
    static std::string GetTermForModuleName(ComponentTypeEnum type);
    static std::string GetLocalizedModuleName(ComponentTypeEnum type);

    static std::vector<ComponentTypeEnum> GetBaseGameSpecialComponentList(SpecialComponentTypeEnum type);
    /// The mods' modules, then the game's own. Those stand in when mods are asked for and there are none.
    static std::vector<std::string> GetSpecialComponentList(SpecialComponentTypeEnum type,
                                                            ComponentPool::ComponentSource allowedSources);
};

}  // namespace game
