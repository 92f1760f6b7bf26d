#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Camera;
}

namespace game {

class AbstractControls;
class HoldableTarget;
class MirroredDisplayOverlay;

/// The player's head and eyes on one kind of device.
class AbstractCameraRig : public engine::Component {
public:
    /// Metres from the player's position up to the eyes, outside the menu rooms.
    static constexpr float SEATED_OFFSET = 1.265f;

    /// Once, when it is handed to the player controller.
    virtual void Initialize() {}
    /// Each time the title loads. The input manager exists by then.
    virtual void LateInitialize() {}

    virtual engine::Vec3 GetForward() const = 0;
    /// The point between the eyes.
    virtual engine::GameObject& GetActiveCenterTransform() const = 0;
    virtual engine::Camera& GetMainCamera() const = 0;
    /// None where no monitor can mirror the view.
    virtual MirroredDisplayOverlay* GetMirroredDisplayOverlay() const { return nullptr; }
    /// Where it is mounted on the player.
    virtual engine::Vec3 GetOffset() const { return engine::Vec3(0); }
    virtual void PositionUpdated(bool isMenu) { Owner().SetLocalPosition(engine::UP * (isMenu ? 0 : SEATED_OFFSET)); }
    virtual void Reset() {}

    virtual void AddGazeControls(AbstractControls& gazeControls) { Mount(gazeControls, GetActiveCenterTransform()); }
    virtual void AddThreeDOFControls(AbstractControls& threeDOFControls) { Mount(threeDOFControls, Owner()); }
    /// Puts a scheme's object just where the parent is.
    static void Mount(AbstractControls& scheme, engine::GameObject& parent);

    virtual bool SupportsCameraGlance() const { return false; }
    virtual void Rotate(float /*horizontalValue*/, float /*verticalValue*/) {}
    virtual void MoveToHoldableTarget(const HoldableTarget&) {}
    virtual void MoveToDefault() {}

    virtual void SetZoomLevel(float /*zoom*/, bool /*fastZoom*/) {}
    virtual bool IsZooming() const { return false; }
    /// -1 for a rig that cannot zoom.
    virtual float GetZoomLevel() const { return -1; }
    virtual void EnableOrthogonalCamera(bool) {}

    BOOST_DESCRIBE_CLASS(AbstractCameraRig, (engine::Component), (), (), ())
};

}  // namespace game
