#pragma once

#include "input/AbstractControls.h"

namespace game {

class QvTrackedController;

/// The scheme of two tracked hands. Each hand acts by itself; this passes the input manager's requests on to both.
class MotionControls : public AbstractControls {
public:
    using Hands = std::vector<engine::Ptr<QvTrackedController>>;

    /// Left and right, as the headset's device listed them last.
    Hands Controllers;
    engine::Event<void()> OnAnyButtonPress;
    /// The hand that has the laser in a menu: the one whose button was pressed last.
    engine::Ptr<QvTrackedController> LaserController;

    /// For the rig, once it has made the hands.
    void UpdateControllerList();
    bool IsActiveController() const;
    void HandleAnyButtonPress(QvTrackedController& controller);

    void ResetRotation() override {}
    bool ShouldPushFloatingHoldablesBackFromCamera() const override { return false; }
    bool HighlightOnInteraction() const override { return false; }
    void Enable() override;
    void Disable() override;
    void ClearSelection() override;
    void SetControlsMode(ControlsMode mode) override;
    /// Into the left hand.
    void ForceGrab(engine::GameObject& objectToHold, bool allowRelease);
    void ReleaseObjects() override;
    void AddHapticEvent(HapticType type, float intensity) override;

private:
    void OnStarted() override { IsInteractionAllowed = true; }
    /// Refreshes `Controllers`. A copy, since what a hand does may come back here.
    Hands CurrentHands();

    BOOST_DESCRIBE_CLASS(MotionControls, (AbstractControls), (), (), ())
};

}  // namespace game
