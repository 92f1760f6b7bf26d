#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Shapes.h"

namespace engine {
class Mesh;
}

namespace engine::gl {

enum class Sides { Near, Far, Both };

/// One submesh, made ready to be merged: its own vertices, and the plane of each triangle. A triangle that faces away
/// is left out before the driver sees it, which costs a hundredth of what a software driver would spend on it.
class Shape {
public:
    Shape() = default;
    Shape(const Mesh& mesh, int submesh);

    const Bounds& Box() const { return box; }
    /// The mesh's vertices that it uses, in the order in which its triangles count them.
    const std::vector<std::uint32_t>& Sources() const { return sources; }
    std::size_t CornerCount() const { return 3 * triangles.size(); }

    /// Writes the corners of the triangles that show these sides to an eye in the mesh's own space, counted from
    /// `firstVertex`, and answers their end. There must be room for all.
    std::uint32_t* WriteTriangles(Vec4 eye, Sides sides, std::uint32_t firstVertex, std::uint32_t* corners) const;

private:
    struct Triangle {
        Vec4 Plane;
        glm::uvec3 Corners;
    };

    Bounds box;
    std::vector<std::uint32_t> sources;
    std::vector<Triangle> triangles;
};

}  // namespace engine::gl
