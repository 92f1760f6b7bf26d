#pragma once

#include <vector>

#include "engine/scene/Event.h"
#include "engine/scene/Ptr.h"

namespace game {

class QvTrackedController;

/// What differs between the makes of headsets. There is one for the whole run, even without a headset.
class AbstractVRDevice {
public:
    enum class VRDeviceType { Oculus, OpenVR, Morpheus, Null };

    using Hands = std::vector<engine::Ptr<QvTrackedController>>;

    engine::Event<void()> OnRecenterGameCamera;

    /// The one that suits the platform's subtype.
    static AbstractVRDevice& Instance();
    /// The make of a PC's headset; `Null` for any other.
    static VRDeviceType GetCurrentDeviceType();

    virtual ~AbstractVRDevice() = default;

    virtual bool IsHMDPresent() const = 0;
    virtual void RecenterGameCamera() = 0;
    /// Seconds until the view has settled after that.
    virtual float GetDeviceResetOrientationTime() const { return 0.1f; }
    /// Whether the monitor shows what the headset does.
    virtual bool IsMirrorDisplay() const { return false; }
    virtual void SetMirrorDisplay(bool /*shouldMirror*/) {}

    /// Left and right, once the rig has made them.
    virtual Hands GetTrackedControllers() const { return {}; }
};

}  // namespace game
