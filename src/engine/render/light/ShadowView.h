#pragma once

#include "engine/render/Sight.h"

namespace engine {

/// What the key light sees, for one of its shadow maps.
struct ShadowView {
    Sight View;
    float Spread;  ///< its greatest width one metre from the key

    /// A square cone whose rows run along `right` as far as they can, out to the distance `far`.
    static ShadowView Along(Vec3 from, Vec3 direction, Vec3 right, float radians, float far, int layerMask);

    /// The least part of this view that holds as much of a box as the camera frames. The box is given in the space of
    /// `Sight::ToFrustum`.
    ShadowView NarrowedTo(const Bounds& box, const Sight& camera) const;
};

}  // namespace engine
