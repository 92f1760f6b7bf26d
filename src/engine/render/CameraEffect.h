#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// Greys and blurs the picture of the camera beside it, below its fades and the screen interface. While it is disabled,
/// or both amounts are 0, it costs nothing.
class CameraEffect : public Component {
public:
    float Greyscale = 0;   ///< from 0 to 1
    float RampOffset = 0;  ///< added to the grey's brightness
    float Blur = 0;        ///< from 0 to 1

    bool IsShowing() const { return IsEnabled() && (Greyscale > 0 || Blur > 0); }

    BOOST_DESCRIBE_CLASS(CameraEffect, (Component), (Greyscale, RampOffset, Blur), (), ())
};

}  // namespace engine
