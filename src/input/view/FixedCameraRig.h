#pragma once

#include "engine/time/Tween.h"
#include "input/AbstractCameraRig.h"

namespace game {

/// On a room's camera anchor, for a view that needs more width than the rig keeps by itself.
class WideView : public engine::Component {
public:
    float NarrowestAspect = 0;

    BOOST_DESCRIBE_CLASS(WideView, (engine::Component), (NarrowestAspect), (), ())
};

/// The eyes on a flat screen. They stand where the room's camera animation puts them; on top of that the player can
/// glance aside, and the touch controls zoom.
class FixedCameraRig : public AbstractCameraRig {
public:
    engine::OptionalPtr<engine::Camera> NonVROrthoCameraTemplate;
    engine::Ptr<engine::Camera> CenterCamera;
    engine::Ptr<engine::GameObject> YawControl, PitchControl, AnimationRotationControl;
    float MaxRotationDegrees = 45;  ///< of a glance
    bool AllowGlance = true;
    float FastZoomSpeed = 8;  ///< metres a second
    float NormalZoomSpeed = 4;
    /// Degrees from bottom to top.
    float FieldOfView = 60;
    /// A window narrower than this sees more above and below, instead of less to the sides.
    float NarrowestAspect = 1.5f;

    void Initialize() override;
    engine::Vec3 GetForward() const override { return GetActiveCenterTransform().Forward(); }
    engine::GameObject& GetActiveCenterTransform() const override;
    engine::Camera& GetMainCamera() const override;
    void Reset() override;

    bool SupportsCameraGlance() const override { return AllowGlance; }
    void Rotate(float horizontalValue, float verticalValue) override;
    void MoveToHoldableTarget(const HoldableTarget& target) override;
    void MoveToDefault() override { SelectPose(0); }

    void SetZoomLevel(float zoom, bool fastZoom) override;
    /// Ends a little before the movement does.
    bool IsZooming() const override;
    float GetZoomLevel() const override { return zoomTarget; }
    void EnableOrthogonalCamera(bool enable) override;

private:
    void OnEnabled() override { SwitchOrthogonalCameraWithRig(true); }
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnLateStep() override;

    void FollowRoom();
    void FitLensToWindow() const;
    void SelectPose(int index) const;
    void SwitchOrthogonalCameraWithRig(bool enable) const;
    void StopZoom();

    engine::Ptr<engine::GameObject> nonVROrthoCamera;
    engine::Tween zoomTween;
    float zoomLevel = 0;
    float zoomTarget = 0;
    double zoomingUntil = 0;

    BOOST_DESCRIBE_CLASS(FixedCameraRig, (AbstractCameraRig),
                         (NonVROrthoCameraTemplate, CenterCamera, YawControl, PitchControl, AnimationRotationControl,
                          MaxRotationDegrees, AllowGlance, FastZoomSpeed, NormalZoomSpeed, FieldOfView,
                          NarrowestAspect),
                         (), ())
};

}  // namespace game
