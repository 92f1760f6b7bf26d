#pragma once

#include <boost/describe/enum.hpp>

namespace game {

/// The kind of a bomb component. Save files hold these names.
BOOST_DEFINE_ENUM_CLASS(ComponentTypeEnum, Empty, Timer, Wires, BigButton, Keypad, Simon, WhosOnFirst, Memory, Morse,
                        Venn, WireSequence, Maze, Password, NeedyVentGas, NeedyCapacitor, NeedyKnob, Mod, NeedyMod)

}  // namespace game
