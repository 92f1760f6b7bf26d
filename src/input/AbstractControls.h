#pragma once

#include "engine/input/InputDevice.h"
#include "engine/scene/Component.h"
#include "input/AbstractHapticUtil.h"

namespace game {

class PlayerController;

/// Base of the control schemes. Each reads its own device in its frame step; only the active one (see
/// `QvInputManager::IsActiveController`) turns that into selections and rotations.
class AbstractControls : public engine::Component {
public:
    enum class ControlsMode { Normal, Menu };

    bool IsInteractionAllowed = false;

    virtual void ResetRotation() = 0;
    virtual bool ShouldPushFloatingHoldablesBackFromCamera() const = 0;
    /// True when the selection is highlighted; other schemes highlight what they point at themselves.
    virtual bool HighlightOnInteraction() const = 0;
    virtual void ClearSelection() {}
    virtual void SetControlsMode(ControlsMode) {}
    virtual void DisableInteraction() { IsInteractionAllowed = false; }
    virtual void EnableInteraction() { IsInteractionAllowed = true; }
    virtual bool MenuActionPressed() const { return false; }

    /// Called when it becomes the active scheme, after `Disable` on all but the gamepad's and the touch scheme. An
    /// inactive scheme still takes its frame steps, to notice when its device is used.
    virtual void Enable() {}
    virtual void Disable() {}

    // What the input manager tells a scheme, active or not.
    /// Mounts the scheme on the player, at the centre of the eyes.
    virtual void AttachTo(PlayerController& player);
    /// A gamepad has become the primary device.
    virtual void SetDevice(const engine::SharedDevice&) {}
    /// The selection starts over at the root: forget what was looked at.
    virtual void ClearGazeTracker() {}
    virtual void SetMaxLaserDistance(float) {}
    virtual void ClearMaxLaserDistance() {}

    // For a scheme with hands.
    virtual void ReleaseObjects() {}
    virtual void AddHapticEvent(HapticType, float /*intensity*/) {}

    BOOST_DESCRIBE_CLASS(AbstractControls, (engine::Component), (), (), ())
};

}  // namespace game
