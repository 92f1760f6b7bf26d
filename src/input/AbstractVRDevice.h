#pragma once

#include <vector>

#include "engine/scene/Event.h"
#include "engine/scene/Ptr.h"

namespace game {

class QvTrackedController;

/// The headset, as far as the game needs to know it. There is one for the whole run, even without a headset.
class AbstractVRDevice {
public:
    enum class VRDeviceType { Oculus, OpenVR, Morpheus, Null };

    using Hands = std::vector<engine::Ptr<QvTrackedController>>;

    engine::Event<void()> OnRecenterGameCamera;

    /// The one that suits the platform's subtype.
    static AbstractVRDevice& Instance();
    /// Chooses between the pictures of different makers' controllers.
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
