#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/math/Shapes.h"

namespace engine {

/// Triangles in boxes within boxes, so that a ray need only try a few of them. A box is divided when the first ray
/// meets it: to do all of it at once would hold up a frame.
class TriangleTree {
public:
    using Triangle = std::array<Vec3, 3>;
    struct Hit {
        float Along;  ///< in lengths of the ray's direction
        Vec3 Normal;  ///< of any length
    };

    explicit TriangleTree(std::vector<Triangle> triangles);

    /// Where a ray first meets a triangle: from the side on which its corners run clockwise, or from either.
    std::optional<Hit> Raycast(const Ray& ray, bool isTwoSided);

private:
    struct Box {
        engine::Bounds Bounds;
        std::size_t First, Last;  ///< of its triangles, and the one after them
        std::size_t Halves = 0;   ///< the first of its two parts, once it is divided
    };

    void AddBox(std::size_t first, std::size_t last);
    void Divide(std::size_t number);
    void Search(std::size_t number, const Ray& ray, bool isTwoSided, std::optional<Hit>& nearest);

    std::vector<Triangle> triangles;
    std::vector<Box> boxes;
};

}  // namespace engine
