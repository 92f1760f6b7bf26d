#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/math/Color.h"
#include "engine/math/Shapes.h"
#include "engine/math/TriangleTree.h"
#include "engine/render/Revision.h"

namespace engine {

struct Vertex {
    Vec3 Position{0};
    Vec3 Normal = -FORWARD;
    Vec2 Uv{0};      ///< from the texture's upper left corner; 0 to 1, but in texels for a distance field
    Color Colour;    ///< multiplies the material's
    float Open = 1;  ///< how much of the room's light arrives here
    float Edge = 0;  ///< how exposed it is: paint wears off towards 1
};

/// Triangles in submeshes, of which each takes one material. A triangle is seen from the side on which its corners
/// run clockwise.
class Mesh {
public:
    /// Three vertex numbers for each triangle.
    using Indices = std::vector<std::uint32_t>;

    Mesh() = default;
    Mesh(std::vector<Vertex> vertices, Indices indices);

    const std::vector<Vertex>& Vertices() const { return vertices; }
    const std::vector<Indices>& Submeshes() const { return submeshes; }
    /// Counts as a change: ask anew for each edit.
    std::vector<Vertex>& EditVertices();
    std::vector<Indices>& EditSubmeshes();

    /// Adds a quad to the last submesh; its corners run clockwise.
    void AddQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d);
    void Clear();
    /// Gives every vertex this colour.
    void Paint(Color colour);

    const engine::Bounds& Bounds() const;
    int TriangleCount() const;
    /// Where a ray in the mesh's own space first meets a submesh from a side on which it is seen.
    std::optional<TriangleTree::Hit> Raycast(const Ray& ray, std::size_t submesh, bool isTwoSided = false) const;
    const engine::Revision& Revision() const { return revision; }

private:
    void MarkChanged();

    std::vector<Vertex> vertices;
    std::vector<Indices> submeshes;
    mutable std::optional<engine::Bounds> bounds;
    mutable std::vector<TriangleTree> trees;  ///< one for each submesh, made for the first ray
    engine::Revision revision;
};

}  // namespace engine
