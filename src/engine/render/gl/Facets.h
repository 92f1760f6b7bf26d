#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/math/Shapes.h"

namespace engine {
class Sight;
}

namespace engine::gl {

enum class Sides { Near, Far, Both };

/// Triangles with their planes, in small groups with their boxes. What faces away or is out of sight is left out here,
/// which spares a software driver the work.
class Facets {
public:
    Facets() = default;
    Facets(std::span<const Vec3> positions, std::span<const std::uint32_t> corners);

    const Bounds& Box() const { return box; }
    /// The box round the groups that a sight in their own space sees any near side of.
    std::optional<Bounds> BoxSeenBy(const Sight& sight) const;
    std::size_t CornerCount() const { return 3 * triangles.size(); }

    /// Writes the corners of the triangles that show these sides to a sight in their own space, counted from
    /// `firstVertex`, and answers their end. There must be room for all.
    std::uint32_t* Write(const Sight& sight, Sides sides, std::uint32_t firstVertex, std::uint32_t* corners) const;

private:
    struct Triangle {
        Vec4 Plane;
        glm::uvec3 Corners;
    };

    std::span<const Triangle> Group(std::size_t index) const;

    std::vector<Triangle> triangles;
    std::vector<Bounds> groupBoxes;
    Bounds box;
};

}  // namespace engine::gl
