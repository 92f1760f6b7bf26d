#include "input/headsets/VRDevices.h"

#include "engine/Engine.h"
#include "engine/headset/Headset.h"
#include "input/PlayerController.h"
#include "input/hands/QvSteamVRControllerList.h"
#include "input/hands/QvTouchController.h"
#include "input/hands/QvTrackedController.h"
#include "input/headsets/QvOculusCameraRig.h"
#include "input/headsets/QvSteamVRCameraRig.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

using engine::Headset;

const engine::Logger oculusDeviceLog("QvOculusDevice");

bool IsHeadsetMirrored() {
    return Headset::Current() && Headset::Current()->IsMirrored;
}

void MirrorHeadset(bool shouldMirror) {
    if (Headset* headset = Headset::Current()) headset->IsMirrored = shouldMirror;
}

template <class Rig>
Rig* PlayersRig() {
    const PlayerController* player = PlayerController::Current();
    return player ? dynamic_cast<Rig*>(player->CameraRig.Get()) : nullptr;
}

AbstractVRDevice::Hands HandsOfOculusRig() {
    AbstractVRDevice::Hands hands;
    if (const auto* rig = PlayersRig<QvOculusCameraRig>())
        for (const QvOculusTouchDevice* device : rig->TouchDevices)
            hands.push_back(&device->NeedComponent<QvTrackedController>());
    return hands;
}

template <class Device>
AbstractVRDevice& TheOne() {
    static Device device;
    return device;
}

}  // namespace

AbstractVRDevice& AbstractVRDevice::Instance() {
    if (GetCurrentDeviceType() == VRDeviceType::Oculus) return TheOne<QvOculusDevice>();
    if (GetCurrentDeviceType() == VRDeviceType::OpenVR) return TheOne<QvSteamVRDevice>();
    const auto subtype = AbstractPlatformUtil::Instance().PlatformSubtype;
    if (subtype == AbstractPlatformUtil::PlatformSubtypeEnum::Daydream) return TheOne<AndroidVRDevice>();
    return TheOne<NullVRDevice>();
}

AbstractVRDevice::VRDeviceType AbstractVRDevice::GetCurrentDeviceType() {
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    const auto subtype = AbstractPlatformUtil::Instance().PlatformSubtype;
    if (subtype == SteamVR) return VRDeviceType::OpenVR;
    return subtype == Oculus || subtype == OculusRiftS ? VRDeviceType::Oculus : VRDeviceType::Null;
}

AbstractVRDevice::Hands NullVRDevice::GetTrackedControllers() const {
    return HandsOfOculusRig();
}

bool AndroidVRDevice::IsMirrorDisplay() const {
    return IsHeadsetMirrored();
}

QvOculusCameraRig* QvOculusDevice::GetCameraRig() {
    return PlayersRig<QvOculusCameraRig>();
}

bool QvOculusDevice::IsHMDPresent() const {
    return Headset::Current();
}

void QvOculusDevice::RecenterGameCamera() {
    if (IsHMDPresent() && AbstractPlatformUtil::Instance().IsVRMode()) Headset::Current()->Recenter();
}

bool QvOculusDevice::IsMirrorDisplay() const {
    return IsHeadsetMirrored();
}

void QvOculusDevice::SetMirrorDisplay(bool shouldMirror) {
    oculusDeviceLog.Info("SetMirrorDisplay({0}) [showDeviceView currently {1}]", shouldMirror, IsMirrorDisplay());
    MirrorHeadset(shouldMirror);
}

AbstractVRDevice::Hands QvOculusDevice::GetTrackedControllers() const {
    return HandsOfOculusRig();
}

QvSteamVRCameraRig* QvSteamVRDevice::GetCameraRig() {
    return PlayersRig<QvSteamVRCameraRig>();
}

void QvSteamVRDevice::RecenterGameCamera() {
    if (QvSteamVRCameraRig* rig = GetCameraRig()) rig->ResetOrigin();
}

AbstractVRDevice::Hands QvSteamVRDevice::GetTrackedControllers() const {
    const QvSteamVRCameraRig* rig = GetCameraRig();
    return rig ? rig->ControllerList->GetTrackedControllers() : Hands();
}

bool QvSteamVRDevice::IsMirrorDisplay() const {
    return IsHeadsetMirrored();
}

void QvSteamVRDevice::SetMirrorDisplay(bool shouldMirror) {
    MirrorHeadset(shouldMirror);
}

}  // namespace game
