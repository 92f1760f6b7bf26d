#pragma once

#include "input/AbstractCameraRig.h"

namespace game {

class TutorialController;

/// The player's body in the world, for the whole run. Its rig carries the camera.
class PlayerController : public engine::Component {
public:
    /// Where a holdable floats that has no target of its own.
    engine::Ptr<HoldableTarget> FloatingHoldableTargetTransform;
    engine::Quat InspectRotation = engine::NO_ROTATION;
    bool IsInspectRotationReady = true;
    engine::Ptr<AbstractCameraRig> CameraRig;
    /// None on a device without a remote.
    engine::Ptr<game::TutorialController> TutorialController;

    /// The scene manager's, else the platform's; none before there is a player.
    static PlayerController* Current();

    void SetCameraRig(AbstractCameraRig& rig);
    engine::Vec3 GetForward() const { return CameraRig->GetForward(); }
    engine::GameObject& GetActiveCenterTransform() const { return CameraRig->GetActiveCenterTransform(); }
    engine::Camera& GetMainCamera() const { return CameraRig->GetMainCamera(); }

    void SetPosition(engine::Vec3 position, bool isMenu);
    /// Back to the position that was last set.
    void ResetView();
    void RotateCamera(float horizontalValue, float verticalValue);
    void MoveCameraToHoldableTarget(const HoldableTarget* target);
    void MoveCameraToDefault();
    engine::Quat ResetInspectRotation();

    /// In a PC's headset: makes straight ahead where the player looks now, behind a short fade.
    void FadeAndRecenterCamera();
    /// In a headset: stays black for as long as the device needs to settle.
    void FadeInAfterDeviceInitialization();

private:
    static constexpr float RESET_ORIENTATION_FADE_TIME = 0.3f;

    engine::Task FadeInAfter(float seconds);

    engine::Vec3 startPosition{0};
    bool isResettingOrientation = false;

    BOOST_DESCRIBE_CLASS(PlayerController, (engine::Component), (FloatingHoldableTargetTransform, InspectRotation), (),
                         ())
};

}  // namespace game
