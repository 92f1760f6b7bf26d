#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Keeps a rectangle of a canvas over a place in the world, as the main camera sees it.
class UIFollowWorldSpace : public engine::Component {
public:
    engine::OptionalPtr<engine::GameObject> TransformToFollow;  ///< without one, it stays where it is

private:
    void OnLateStep() override;

    BOOST_DESCRIBE_CLASS(UIFollowWorldSpace, (engine::Component), (TransformToFollow), (), ())
};

}  // namespace game
