#pragma once

namespace game {

/// The headset, as far as the game needs to know it. These answers are those of a run without one.
class AbstractVRDevice {
public:
    enum class VRDeviceType { Oculus, OpenVR, Morpheus, Null };

    static AbstractVRDevice& Instance() {
        static AbstractVRDevice instance;
        return instance;
    }
    virtual ~AbstractVRDevice() = default;

    virtual VRDeviceType GetVRDeviceType() const { return VRDeviceType::Null; }
    /// Whether the monitor shows what the headset does.
    virtual void SetMirrorDisplay(bool /*shouldMirror*/) {}
};

}  // namespace game
