#pragma once

#include <boost/describe/class.hpp>

#include "engine/math/Math.h"

namespace engine {

struct Ray {
    Vec3 Origin{0};
    Vec3 Direction = FORWARD;  ///< of length 1 in the world

    Vec3 At(float distance) const { return Origin + Direction * distance; }
};

/// A box along the axes.
struct Bounds {
    Vec3 Center{0};
    Vec3 Size{0};

    static Bounds Between(Vec3 min, Vec3 max) { return {(min + max) * 0.5f, max - min}; }

    Vec3 Min() const { return Center - Size * 0.5f; }
    Vec3 Max() const { return Center + Size * 0.5f; }
    /// Whether the ray may go through it; only `false` is certain.
    bool IsMetBy(const Ray& ray) const;
    /// The smallest box around both.
    Bounds With(const Bounds& other) const {
        return Between(glm::min(Min(), other.Min()), glm::max(Max(), other.Max()));
    }
    /// The smallest box around this one as the matrix moves it.
    Bounds Transformed(const Mat4& matrix) const {
        const glm::mat3 reach(glm::abs(Vec3(matrix[0])), glm::abs(Vec3(matrix[1])), glm::abs(Vec3(matrix[2])));
        return {Vec3(matrix * Vec4(Center, 1)), reach * Size};
    }
};
BOOST_DESCRIBE_STRUCT(Bounds, (), (Center, Size))

/// A rectangle from its lower left corner.
struct Rect {
    Vec2 Position{0};
    Vec2 Size{0};

    Vec2 Center() const { return Position + Size * 0.5f; }
    Vec2 Max() const { return Position + Size; }
    bool Contains(Vec2 point) const {
        return point.x >= Position.x && point.y >= Position.y && point.x < Max().x && point.y < Max().y;
    }
};
BOOST_DESCRIBE_STRUCT(Rect, (), (Position, Size))

}  // namespace engine
