#pragma once

#include <boost/describe/enum.hpp>

namespace game {

// Rule sentences print these by name, so the case of the names matters. Draws depend on their order.
BOOST_DEFINE_ENUM_CLASS(WireColor, black, blue, red, white, yellow)
BOOST_DEFINE_ENUM_CLASS(ButtonColor, red, blue, yellow, white)
BOOST_DEFINE_ENUM_CLASS(ButtonInstruction, Press, Hold, Abort, Detonate)
BOOST_DEFINE_ENUM_CLASS(BigButtonLEDColor, Red, Blue, Yellow, White)
BOOST_DEFINE_ENUM_CLASS(SimonColor, Red, Blue, Green, Yellow)

/// Flags: a complicated wire has one colour or stripes of two.
enum class VennWireColor { None = 0, Red = 1, Blue = 2, RedBlue = 3, White = 4, RedWhite = 5, BlueWhite = 6 };
BOOST_DESCRIBE_ENUM(VennWireColor, None, Red, Blue, RedBlue, White, RedWhite, BlueWhite)

constexpr VennWireColor operator|(VennWireColor a, VennWireColor b) {
    return static_cast<VennWireColor>(static_cast<int>(a) | static_cast<int>(b));
}

constexpr bool HasFlag(VennWireColor color, VennWireColor flag) {
    return (color | flag) == color;
}

}  // namespace game
