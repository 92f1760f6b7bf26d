#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

#include "progress/missions/ComponentTypeEnum.h"

namespace game {

/// How a pool picks its candidates: from its own lists, or every module of a sort.
BOOST_DEFINE_ENUM_CLASS(SpecialComponentTypeEnum, None, ALL_SOLVABLE, ALL_NEEDY)

/// Candidate modules, and how many of them a bomb gets.
struct ComponentPool {
    /// Flags: where the special lists take their modules from.
    enum class ComponentSource { Base = 1, Mods = 2, BaseAndMods = 3 };
    BOOST_DESCRIBE_NESTED_ENUM(ComponentSource, Base, Mods, BaseAndMods)

    int Count = 0;
    ComponentSource AllowedSources = ComponentSource::Base;
    std::vector<ComponentTypeEnum> ComponentTypes;
    std::optional<std::vector<ComponentTypeEnum>> AllSolvableVetoComponentTypes;
    SpecialComponentTypeEnum SpecialComponentType = SpecialComponentTypeEnum::None;
    std::vector<std::string> ModTypes;

    /// The names by which the bomb generator knows the candidates. Empty entries of `ModTypes` name nothing.
    std::vector<std::string> GetComponentTypeNames() const;
    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(ComponentPool, (),
                         (Count, AllowedSources, ComponentTypes, AllSolvableVetoComponentTypes, SpecialComponentType,
                          ModTypes),
                         (), ())
};

constexpr bool HasFlag(ComponentPool::ComponentSource sources, ComponentPool::ComponentSource flag) {
    return (static_cast<int>(sources) & static_cast<int>(flag)) != 0;
}

}  // namespace game
