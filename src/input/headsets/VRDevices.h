#pragma once

#include "input/AbstractVRDevice.h"

namespace game {

class QvOculusCameraRig;
class QvSteamVRCameraRig;

/// Stands in where there are no headset services, also in the headsets that do their own recentring.
class NullVRDevice : public AbstractVRDevice {
public:
    bool IsHMDPresent() const override { return false; }
    void RecenterGameCamera() override {}
    /// A Quest has the hands of its rig.
    Hands GetTrackedControllers() const override;
};

/// A phone in a Daydream viewer.
class AndroidVRDevice : public AbstractVRDevice {
public:
    bool IsHMDPresent() const override { return true; }
    void RecenterGameCamera() override {}
    bool IsMirrorDisplay() const override;
};

/// A PC's headset of the Oculus family.
class QvOculusDevice : public AbstractVRDevice {
public:
    static QvOculusCameraRig* GetCameraRig();

    bool IsHMDPresent() const override;
    void RecenterGameCamera() override;
    bool IsMirrorDisplay() const override;
    void SetMirrorDisplay(bool shouldMirror) override;
    Hands GetTrackedControllers() const override;
};

/// A PC's headset of the SteamVR family.
class QvSteamVRDevice : public AbstractVRDevice {
public:
    static QvSteamVRCameraRig* GetCameraRig();

    bool IsHMDPresent() const override { return true; }
    void RecenterGameCamera() override;
    bool IsMirrorDisplay() const override;
    void SetMirrorDisplay(bool shouldMirror) override;
    Hands GetTrackedControllers() const override;
};

}  // namespace game
