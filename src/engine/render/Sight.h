#pragma once

#include <array>

#include "engine/math/Shapes.h"

namespace engine {

/// What can be seen from a camera or a light: all inside its frustum but what an `Occluder` hides.
class Sight {
public:
    /// `eye` is a place (w = 1), or without perspective the direction towards the viewer (w = 0).
    Sight(const Mat4& toScreen, Vec4 eye, int layerMask);

    /// The same sight, told in the space that the matrix places; its eye is right but for a positive factor.
    Sight In(const Mat4& matrix) const;
    Sight WithoutOccluders() const;

    const Mat4& ToScreen() const { return toScreen; }
    /// With perspective: to the space in which z is the depth, and x and y are within it for all that is framed.
    Mat4 ToFrustum() const;
    Vec4 Eye() const { return eye; }
    int LayerMask() const { return layerMask; }

    bool SeesLayer(int layer) const { return (static_cast<unsigned>(layerMask) >> layer & 1) != 0; }
    /// Whether any of the box is inside the frustum.
    bool Frames(const Bounds& box) const;
    /// Whether all of it is.
    bool Contains(const Bounds& box) const;
    /// Whether all of it is behind one occluder.
    bool IsHidden(const Bounds& box) const;
    bool Sees(const Bounds& box) const { return Frames(box) && !IsHidden(box); }

private:
    static constexpr int MOST_OCCLUDERS = 4;

    void AddOccluder(const Mat4& matrix, Vec2 size);

    Mat4 toScreen;
    Vec4 eye;
    int layerMask;
    // All planes face inwards.
    std::array<Vec4, 6> frustum;
    std::array<std::array<Vec4, 5>, MOST_OCCLUDERS> hiddenSpaces{};
    int occluderCount = 0;
};

}  // namespace engine
