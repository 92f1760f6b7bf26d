#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

namespace game {

/// Some modules, drawn from a choice of kinds.
struct JxComponentPool {
    /// Numbered like the game's own kinds.
    enum class ComponentTypeEnum {
        Empty,
        Timer,
        Wires,
        BigButton,
        Keypad,
        Simon,
        WhosOnFirst,
        Memory,
        Morse,
        Venn,
        WireSequence,
        Maze,
        Password,
        NeedyVentGas,
        NeedyCapacitor,
        NeedyKnob
    };
    BOOST_DESCRIBE_NESTED_ENUM(ComponentTypeEnum, Empty, Timer, Wires, BigButton, Keypad, Simon, WhosOnFirst, Memory,
                               Morse, Venn, WireSequence, Maze, Password, NeedyVentGas, NeedyCapacitor, NeedyKnob)
    /// Flags.
    enum class ComponentSource { Base = 1, Mods = 2, BaseAndMods = 3 };
    BOOST_DESCRIBE_NESTED_ENUM(ComponentSource, Base, Mods, BaseAndMods)
    enum class SpecialComponentTypeEnum { None, ALL_SOLVABLE, ALL_NEEDY };
    BOOST_DESCRIBE_NESTED_ENUM(SpecialComponentTypeEnum, None, ALL_SOLVABLE, ALL_NEEDY)

    int Count = 0;
    ComponentSource AllowedSources = ComponentSource::Base;
    std::vector<ComponentTypeEnum> ComponentTypes;
    SpecialComponentTypeEnum SpecialComponentType = SpecialComponentTypeEnum::None;  ///< stands in for both lists
    std::vector<std::string> ModTypes;

    /// Such as "[Wires, Maze] Count: 3". Takes the empty entries out of `ModTypes` when it lists them.
    std::string ToString();
};
BOOST_DESCRIBE_STRUCT(JxComponentPool, (), (Count, AllowedSources, ComponentTypes, SpecialComponentType, ModTypes))

constexpr JxComponentPool::ComponentSource operator|(JxComponentPool::ComponentSource a,
                                                     JxComponentPool::ComponentSource b) {
    return JxComponentPool::ComponentSource(static_cast<int>(a) | static_cast<int>(b));
}

/// The bomb that a mod's mission asks for.
struct JxGeneratorSetting {
    /// Initial value for the timer when the bomb is activated, in seconds; 1e6 at most.
    float TimeLimit = 300;
    /// The number of strikes at which the bomb explodes
    int NumStrikes = 3;
    /// Time, in seconds, which must elapse before any unactivated Needy modules are automatically activated.
    int TimeBeforeNeedyActivation = 90;
    /// Force modules to be placed only on the front face.
    bool FrontFaceOnly = false;
    /// How many optional widgets should be placed on the bomb
    int OptionalWidgetCount = 5;
    std::vector<JxComponentPool> ComponentPools;

    std::string ToString();
};
BOOST_DESCRIBE_STRUCT(JxGeneratorSetting, (),
                      (TimeLimit, NumStrikes, TimeBeforeNeedyActivation, FrontFaceOnly, OptionalWidgetCount,
                       ComponentPools))

}  // namespace game
