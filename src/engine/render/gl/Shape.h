#pragma once

#include <optional>

#include "engine/render/gl/Facets.h"

namespace engine {
class Mesh;
}

namespace engine::gl {

/// One submesh, made ready to be merged: its own vertices, its triangles, and fewer of them for its shadow.
class Shape {
public:
    Shape() = default;
    Shape(const Mesh& mesh, int submesh);

    const Bounds& Box() const { return surface.Box(); }
    /// The mesh's vertices that it uses, in the order in which its facets count them.
    const std::vector<std::uint32_t>& Sources() const { return sources; }
    const Facets& Surface() const { return surface; }
    const Facets& Shadow() const { return shadow ? *shadow : surface; }

    /// Does away with what a shadow map cannot show, once. Answers how many triangles it worked through.
    std::size_t SimplifyShadow(const Mesh& mesh);

private:
    std::vector<Vec3> PositionsIn(const Mesh& mesh) const;

    std::vector<std::uint32_t> sources;
    std::vector<std::uint32_t> corners;  ///< until the shadow is simplified
    Facets surface;
    std::optional<Facets> shadow;
};

}  // namespace engine::gl
