#pragma once

#include "engine/scene/Component.h"

namespace engine {
class TrackingSpace;
}

namespace game {

class QvTrackedController;

/// Makes the SteamVR rig's two hands. It fades their tops in as they come close, since the real ones are larger than
/// what the player sees, and would knock together.
class QvSteamVRControllerList : public engine::Component {
public:
    engine::Ptr<QvTrackedController> LeftSteamVRControllerTemplate, RightSteamVRControllerTemplate;
    float TopMaxDrawDistance = 0.25f, TopMinDrawDistance = 0.1f;  ///< metres between the tops
    float TopMaxOpacity = 0.1f;

    /// Does nothing a second time.
    void LateInitialize(const engine::TrackingSpace& space);
    /// Left and right, once they exist.
    const std::vector<engine::Ptr<QvTrackedController>>& GetTrackedControllers() const { return trackedControllers; }

private:
    void OnStep() override;

    std::vector<engine::Ptr<QvTrackedController>> trackedControllers;

    BOOST_DESCRIBE_CLASS(QvSteamVRControllerList, (engine::Component),
                         (LeftSteamVRControllerTemplate, RightSteamVRControllerTemplate, TopMaxDrawDistance,
                          TopMinDrawDistance, TopMaxOpacity),
                         (), ())
};

}  // namespace game
