#include "platform/DesktopVRPlatformUtil.h"

#include "engine/headset/Headset.h"
#include "engine/time/Time.h"
#include "input/QvInputManager.h"

namespace game {

DesktopVRPlatformUtil::DesktopVRPlatformUtil(bool verifiesManual) : DesktopPlatformUtil(verifiesManual) {
    const bool isSteamVR = engine::Headset::Current()->Info().Runtime.find("SteamVR") != std::string::npos;
    PlatformSubtype = isSteamVR ? PlatformSubtypeEnum::SteamVR : PlatformSubtypeEnum::Oculus;
}

void DesktopVRPlatformUtil::Initialize() {
    engine::Time::PhysicsStep = 1 / engine::Headset::Current()->Info().RefreshRate;
    DesktopPlatformUtil::Initialize();
}

bool DesktopVRPlatformUtil::IsElevatorSupported() const {
    return QvInputManager::IsMotionControlMode();
}

std::string DesktopVRPlatformUtil::CameraRigTemplate() const {
    return PlatformSubtype == PlatformSubtypeEnum::SteamVR ? "input/rigs/QvSteamVRCameraRig"
                                                           : "input/rigs/QvOculusCameraRig";
}

}  // namespace game
