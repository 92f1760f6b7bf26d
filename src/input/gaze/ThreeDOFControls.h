#pragma once

#include "input/gaze/GazeControls.h"

namespace game {

class LaserPointer;

/// The gaze scheme with its ray in a remote, which draws a laser. A press of the remote makes it the active scheme.
class ThreeDOFControls : public GazeControls {
public:
    engine::Ptr<engine::GameObject> Anchor;  ///< has the remote's pose, and carries tracker, laser and model
    engine::Ptr<game::TouchpadControls> TouchpadControls;
    engine::Ptr<engine::GameObject> ControllerLaser;
    /// Off until the title is ready for a press.
    bool AllowRenderLaserPointer = false;

    void Enable() override;
    void Disable() override;
    void SetMaxLaserDistance(float newMaxLaserDistance) override;
    void ClearMaxLaserDistance() override { SetMaxLaserDistance(defaultMaxLaserDistance); }

private:
    void OnCreated() override;
    void TakeOver() override { SwitchTo(ControlType::ThreeDOF); }
    /// None unless the crosshair is a remote's.
    LaserPointer* Laser() const;

    float defaultMaxLaserDistance = 0;

    BOOST_DESCRIBE_CLASS(ThreeDOFControls, (GazeControls), (Anchor, TouchpadControls, ControllerLaser), (), ())
};

/// For Gear VR and Go. It moves to whichever hand holds the remote, and takes over from the gaze as that is picked up.
class GearVRThreeDOFControls : public ThreeDOFControls {
public:
    /// The rig gives them.
    engine::Ptr<engine::GameObject> LeftHandParent, RightHandParent;
    engine::Ptr<engine::GameObject> GearVRControllerModel, OculusGoControllerModel;

private:
    void OnStep() override;

    bool isInHand = false;

    BOOST_DESCRIBE_CLASS(GearVRThreeDOFControls, (ThreeDOFControls), (GearVRControllerModel, OculusGoControllerModel),
                         (), ())
};

/// For Daydream. It stays on the rig, and its anchor follows the remote.
class DaydreamThreeDOFControls : public ThreeDOFControls {
public:
    engine::Ptr<engine::GameObject> ControllerVisual;

private:
    void OnStep() override;

    BOOST_DESCRIBE_CLASS(DaydreamThreeDOFControls, (ThreeDOFControls), (ControllerVisual), (), ())
};

}  // namespace game
