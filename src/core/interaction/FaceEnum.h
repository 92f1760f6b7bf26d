#pragma once

#include <boost/describe/enum.hpp>

namespace game {

BOOST_DEFINE_ENUM_CLASS(FaceEnum, Front, Rear)

}  // namespace game
