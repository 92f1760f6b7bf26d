#pragma once

#include <boost/describe/enum.hpp>

namespace game {

BOOST_DEFINE_ENUM_CLASS(ModSourceEnum, Invalid, Local, SteamWorkshop)

}  // namespace game
