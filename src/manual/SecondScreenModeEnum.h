#pragma once

#include <boost/describe/enum.hpp>

namespace game {

/// What the monitor shows while a headset is used.
BOOST_DEFINE_ENUM_CLASS(SecondScreenModeEnum, Disabled, MirroredVR, StaticLogo, InteractiveManual)

}  // namespace game
