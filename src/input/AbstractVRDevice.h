#pragma once

#include "engine/scene/Event.h"

namespace game {

/// The headset, as far as the game needs to know it. There is one for the whole run, even without a headset.
class AbstractVRDevice {
public:
    enum class VRDeviceType { Oculus, OpenVR, Morpheus, Null };

    engine::Event<void()> OnRecenterGameCamera;

    static AbstractVRDevice& Instance();
    /// Chooses between the pictures of different makers' controllers.
    static VRDeviceType GetCurrentDeviceType() { return VRDeviceType::Null; }

    virtual ~AbstractVRDevice() = default;

    virtual bool IsHMDPresent() const = 0;
    virtual void RecenterGameCamera() = 0;
    /// Seconds until the view has settled after that.
    virtual float GetDeviceResetOrientationTime() const = 0;
    virtual float GetVolumeLevel() const { return 0; }
    /// Whether the monitor shows what the headset does.
    virtual bool IsMirrorDisplay() const { return false; }
    virtual void SetMirrorDisplay(bool /*shouldMirror*/) {}
};

/// Stands in where there are no headset services.
class NullVRDevice : public AbstractVRDevice {
public:
    bool IsHMDPresent() const override { return false; }
    void RecenterGameCamera() override {}
    float GetDeviceResetOrientationTime() const override { return 0.1f; }
};

inline AbstractVRDevice& AbstractVRDevice::Instance() {
    static NullVRDevice instance;
    return instance;
}

}  // namespace game
