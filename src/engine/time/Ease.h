#pragma once

#include <boost/describe/enum.hpp>

namespace engine {

/// How a change spreads over its time. `Punch` rises fast to the end value and swings back to the start value.
BOOST_DEFINE_ENUM_CLASS(Ease, Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart,
                        InOutQuart, InQuint, OutQuint, InOutQuint, InSine, OutSine, InOutSine, InExpo, OutExpo,
                        InOutExpo, InCirc, OutCirc, InOutCirc, InBounce, OutBounce, InOutBounce, InBack, OutBack,
                        InOutBack, InElastic, OutElastic, InOutElastic, Punch)

/// How far the change has come at the time t, which is held to 0 ... 1. Exactly 0 at the start and 1 at the end,
/// where `Punch` is back at 0. In between, some curves overshoot.
float Evaluate(Ease ease, float t);

}  // namespace engine
