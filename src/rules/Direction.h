/*
 * Lists four directions from Up at 0, with None last.
 */
#pragma once

#include <boost/describe/enum.hpp>

namespace game {

BOOST_DEFINE_ENUM_CLASS(Direction, Up, Down, Left, Right, None)

}  // namespace game
