#pragma once

#include "input/headsets/HeadsetCameraRig.h"

namespace game {

class QvOculusTouchDevice;

/// The rig of the Oculus family, with a remote or two Touch controllers. Its origin is at the eyes until the player
/// has chosen the hands, and on the floor from then on.
class QvOculusCameraRig : public HeadsetCameraRig {
public:
    /// Left and right, once there are hands.
    std::vector<engine::Ptr<QvOculusTouchDevice>> TouchDevices;

    /// Creates the hands, where the platform has them.
    void LateInitialize() override;
    engine::Vec3 GetForward() const override { return GetActiveCenterTransform().Forward(); }
    engine::Vec3 GetOffset() const override;
    void PositionUpdated(bool isMenu) override;
    void AddThreeDOFControls(AbstractControls& threeDOFControls) override;

private:
    void CreateHands();

    bool controllersInitialized = false;

    BOOST_DESCRIBE_CLASS(QvOculusCameraRig, (HeadsetCameraRig), (), (), ())
};

}  // namespace game
