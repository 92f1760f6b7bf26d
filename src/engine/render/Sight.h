#pragma once

#include <array>
#include <vector>

#include "engine/math/Shapes.h"

namespace engine {

/// What can be seen from a camera or a light: all inside its frustum but what an `Occluder` hides.
class Sight {
public:
    /// `eye` is a place (w = 1), or without perspective the direction towards the viewer (w = 0).
    Sight(const Mat4& toScreen, Vec4 eye, int layerMask);

    const Mat4& ToScreen() const { return toScreen; }
    Vec4 Eye() const { return eye; }

    bool SeesLayer(int layer) const { return (static_cast<unsigned>(layerMask) >> layer & 1) != 0; }
    /// Whether any of a box, as the matrix places it, is inside the frustum.
    bool Frames(const Bounds& box, const Mat4& matrix) const;
    /// Whether all of it is behind one occluder.
    bool IsHidden(const Bounds& box, const Mat4& matrix) const;

private:
    void AddOccluder(const Mat4& matrix, Vec2 size);

    Mat4 toScreen;
    Vec4 eye;
    int layerMask;
    // All planes face inwards.
    std::array<Vec4, 6> frustum;
    std::vector<std::array<Vec4, 5>> hiddenSpaces;
};

}  // namespace engine
