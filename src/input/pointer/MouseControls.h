#pragma once

#include <optional>

#include "input/pointer/PointerControls.h"
#include "input/view/CameraGlance.h"

namespace game {

class NonVRHUD;
class QvMouseCursor;

/// The left button works what the pointer is on, a short right click goes back, a drag with the right button turns the
/// held object, and a press at the edge of the window glances that way.
class MouseControls : public PointerControls {
public:
    /// The width of the band round the window's edge, as a share of its height.
    static constexpr float SCREEN_BOUNDARY_PERCENT = 0.038f;

    float BaseViewRotateSpeed = 5;  ///< of a glance, per second
    engine::Ptr<QvMouseCursor> Cursor;
    engine::Ptr<NonVRHUD> NonVRHUDTemplate;
    bool AllowViewRotation = false;

    void ResetRotation() override { rotation.Forget(); }
    void Enable() override;
    void Disable() override;
    /// A pad's menu button works before the pad has taken over.
    bool MenuActionPressed() const override;
    static bool IsOnEdge();

private:
    /// A press that turns the held object.
    struct Grip {
        bool IsBackWhenShort;
        engine::Vec2 Origin;
        double Since;
        /// Up to the last frame that found the button down. The release may have come at any time after that, so a
        /// slow frame does not make a click long.
        double SecondsHeld = 0;
        bool HasTravelled = false;
    };

    void OnCreated() override;
    void OnDestroyed() override;
    void OnDisabled() override;
    void OnStep() override;

    bool CanPick() const;
    void TurnHeldObject();
    void HandleButtons();
    void TakeGrip(bool isBackWhenShort);
    void ReleaseGrip();
    void HandleViewRotation();
    void ShowEdgeHints(bool shown) const;
    void ShowCursor() const;

    MouseRotation rotation{*this};
    std::optional<Grip> grip;
    engine::Ptr<NonVRHUD> nonVRHUD;
    bool viewRotMode = false;
    CameraGlance glance;

    BOOST_DESCRIBE_CLASS(MouseControls, (PointerControls), (BaseViewRotateSpeed, Cursor, NonVRHUDTemplate), (), ())
};

}  // namespace game
