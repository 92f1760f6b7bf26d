#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The seat under the player, which swivels after them when they turn far enough.
class Chair : public engine::Component {
public:
    engine::OptionalPtr<engine::GameObject> TransformToFollow;
    float SlerpAmount = 0.1f;  ///< of what is left to turn, in a sixtieth of a second
    float MinAngle = 30;

private:
    void OnStep() override;

    BOOST_DESCRIBE_CLASS(Chair, (engine::Component), (TransformToFollow, SlerpAmount, MinAngle), (), ())
};

}  // namespace game
