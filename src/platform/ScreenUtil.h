#pragma once

#include "engine/render/Screen.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

/// How large the screen really is.
struct ScreenUtil {
    static constexpr float LARGEST_PHONE_INCHES = 6.4f;

    static float GetDPI() { return AbstractPlatformUtil::Instance().GetScreenDensity(); }
    /// The diagonal, in inches.
    static float GetPhysicalScreenSize() { return glm::length(engine::Screen::Size()) / GetDPI(); }
    static bool IsScreenTabletSized() { return GetPhysicalScreenSize() > LARGEST_PHONE_INCHES; }
};

}  // namespace game
