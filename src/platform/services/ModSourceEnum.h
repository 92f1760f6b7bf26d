#pragma once

#include <boost/describe/enum.hpp>

namespace game {

/// Where a mod comes from.
BOOST_DEFINE_ENUM_CLASS(ModSourceEnum, Invalid, Local, SteamWorkshop)

}  // namespace game
