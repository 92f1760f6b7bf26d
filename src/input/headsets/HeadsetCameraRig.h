#pragma once

#include "engine/headset/TrackingSpace.h"
#include "input/AbstractCameraRig.h"

namespace game {

/// What the rigs of all headsets share: the head alone moves the view.
class HeadsetCameraRig : public AbstractCameraRig {
public:
    /// Its head carries the camera.
    engine::Ptr<engine::TrackingSpace> Space;

    engine::Vec3 GetForward() const override { return engine::FORWARD; }
    engine::GameObject& GetActiveCenterTransform() const override { return *Space->Head; }
    engine::Camera& GetMainCamera() const override;
    MirroredDisplayOverlay* GetMirroredDisplayOverlay() const override;

protected:
    /// Of a headset that does not track its position, whose runtime swings the eyes about a neck this far behind them.
    static constexpr engine::Vec3 NECK_OFFSET{0, 0, -0.088f};

    /// Of a rig whose origin is on the floor. A menu room gives the player's position at the height of the eyes.
    static float FloorHeight(bool isMenu) { return isMenu ? -SEATED_OFFSET : 0; }

    BOOST_DESCRIBE_CLASS(HeadsetCameraRig, (AbstractCameraRig), (Space), (), ())
};

/// The rig of a console's headset. No device of ours chooses it.
class QvMorpheusCameraRig : public HeadsetCameraRig {
    BOOST_DESCRIBE_CLASS(QvMorpheusCameraRig, (HeadsetCameraRig), (), (), ())
};

/// The rig of a phone in a Daydream viewer.
class AndroidVRCameraRig : public HeadsetCameraRig {
public:
    void Initialize() override;
    engine::Vec3 GetOffset() const override;
    void AddGazeControls(AbstractControls& gazeControls) override { Mount(gazeControls, Owner()); }

    BOOST_DESCRIBE_CLASS(AndroidVRCameraRig, (HeadsetCameraRig), (), (), ())
};

}  // namespace game
