#pragma once

#include "input/AbstractHapticUtil.h"

namespace game {

/// A short rumble of the current gamepad. Of requests that overlap, the longest sets the time and the latest the
/// strength.
class RumbleHapticUtil : public AbstractHapticUtil {
public:
    void Vibrate(HapticType type, float intensityModifier) override;
    void StopVibrate() override;
    void HandleVibrate() override;

protected:
    struct Rumble {
        float Seconds;
        float Intensity;
    };

private:
    virtual Rumble RumbleFor(HapticType type, float intensityModifier) const = 0;

    float vibrateDuration = 0;
    float lastSentVibrateIntensity = 0;
    float vibrateIntensity = 0;
    bool isVibrationStopped = false;
};

/// For any gamepad.
class GeneralHapticUtil : public RumbleHapticUtil {
    Rumble RumbleFor(HapticType type, float intensityModifier) const override;
};

/// For a controller whose strong motors want fixed, lower strengths.
class SwitchHapticUtil : public RumbleHapticUtil {
    Rumble RumbleFor(HapticType type, float intensityModifier) const override;
};

}  // namespace game
