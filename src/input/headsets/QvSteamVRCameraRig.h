#pragma once

#include "input/headsets/HeadsetCameraRig.h"

namespace game {

class QvSteamVRControllerList;

/// The rig of the SteamVR family. Its origin is always on the floor, and it recentres by moving the play area.
class QvSteamVRCameraRig : public HeadsetCameraRig {
public:
    engine::Ptr<QvSteamVRControllerList> ControllerList;

    void Initialize() override;
    void LateInitialize() override;
    void PositionUpdated(bool isMenu) override { Owner().SetLocalPosition(engine::UP * FloorHeight(isMenu)); }

    /// Makes the floor below the head the player's position, and the head's heading straight ahead.
    void ResetOrigin();

    BOOST_DESCRIBE_CLASS(QvSteamVRCameraRig, (HeadsetCameraRig), (ControllerList), (), ())
};

}  // namespace game
