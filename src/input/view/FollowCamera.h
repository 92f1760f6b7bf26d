#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Keeps its object floating ahead of the player's head, lazily and upright, wherever they turn.
class FollowCamera : public engine::Component {
public:
    engine::OptionalPtr<engine::GameObject> TransformToFollow;
    float FollowDistance = 2;
    // The shares of the way that it makes in a sixtieth of a second.
    float PositionSlerpAmount = 0.03f;
    float RotationSlerpAmount = 0.1f;

    void SetTransformToFollow(engine::GameObject* followed);
    /// Straight ahead, at once.
    void ResetOrbit();

private:
    void OnLateStep() override;

    engine::Vec3 orbitOrigin{0};

    BOOST_DESCRIBE_CLASS(FollowCamera, (engine::Component),
                         (TransformToFollow, FollowDistance, PositionSlerpAmount, RotationSlerpAmount), (), ())
};

}  // namespace game
