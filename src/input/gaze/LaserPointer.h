#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Draws the `LineRenderer` beside it along its object's z, or to what that points at if it is near enough.
class LaserPointer : public engine::Component {
public:
    float maxLaserDistance = 0.75f;

    void OnIntersectionUpdated(engine::Vec3 intersection, bool intersecting);

private:
    void OnLateStep() override { Draw(); }
    void Draw() const;

    bool isPointerIntersecting = false;
    engine::Vec3 pointerIntersection{0};

    BOOST_DESCRIBE_CLASS(LaserPointer, (engine::Component), (maxLaserDistance), (), ())
};

}  // namespace game
