#pragma once

#include "engine/math/Math.h"

namespace engine {

/// Where something is and how it is turned.
struct TrackedPose {
    Vec3 Position{0};
    Quat Rotation = NO_ROTATION;

    /// A pose that is told relative to this one, in the space that this one is told in.
    TrackedPose operator*(const TrackedPose& inner) const {
        return {Position + Rotation * inner.Position, Rotation * inner.Rotation};
    }
    TrackedPose Inverse() const { return {glm::conjugate(Rotation) * -Position, glm::conjugate(Rotation)}; }
    Vec3 Forward() const { return Rotation * FORWARD; }
    /// The turn about the vertical alone.
    Quat Heading() const { return Euler(0, EulerAngles(Rotation).y, 0); }
};

}  // namespace engine
