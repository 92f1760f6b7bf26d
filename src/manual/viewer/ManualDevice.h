#pragma once

#include <boost/describe/enum.hpp>

namespace game {

/// What the reader last worked the page viewer with.
BOOST_DEFINE_ENUM_CLASS(ManualDevice, Mouse, Keyboard, Gamepad)

}  // namespace game
