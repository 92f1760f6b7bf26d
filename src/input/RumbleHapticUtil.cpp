#include "input/RumbleHapticUtil.h"

#include "engine/time/Time.h"
#include "input/QvInputManager.h"
#include "progress/PlayerSettingsManager.h"

namespace game {

void RumbleHapticUtil::Vibrate(HapticType type, float intensityModifier) {
    const Rumble rumble = RumbleFor(type, intensityModifier);
    vibrateDuration = std::max(vibrateDuration, rumble.Seconds);
    vibrateIntensity = rumble.Intensity;
}

void RumbleHapticUtil::StopVibrate() {
    lastSentVibrateIntensity = 0;
    if (std::exchange(isVibrationStopped, true)) return;
    vibrateDuration = 0;
    QvInputManager::CurrentDevice->Vibrate(0);
}

void RumbleHapticUtil::HandleVibrate() {
    vibrateDuration -= engine::Time::RealDelta();  // or a pause would keep it rumbling
    if (QvInputManager::CurrentControlType() != ControlType::Gamepad || vibrateDuration <= 0) return StopVibrate();
    if (vibrateIntensity == lastSentVibrateIntensity) return;
    if (!PlayerSettingsManager::Instance().PlayerSettings().RumbleEnabled) return;
    QvInputManager::CurrentDevice->Vibrate(vibrateIntensity);
    lastSentVibrateIntensity = vibrateIntensity;
    isVibrationStopped = false;
}

RumbleHapticUtil::Rumble GeneralHapticUtil::RumbleFor(HapticType type, float intensityModifier) const {
    return type == HapticType::Explosion ? Rumble{0.7f, 1} : Rumble{0.15f, engine::Clamp01(intensityModifier)};
}

RumbleHapticUtil::Rumble SwitchHapticUtil::RumbleFor(HapticType type, float) const {
    return type == HapticType::Explosion ? Rumble{1, 1} : Rumble{0.13f, 0.25f};
}

}  // namespace game
