#pragma once

#include <boost/describe/enum.hpp>

namespace game {

BOOST_DEFINE_ENUM_CLASS(ControlType, Gamepad, Gaze, Mouse, Motion, Touch, ThreeDOF)

}  // namespace game
