#include "engine/render/assets/Mesh.h"

namespace engine {

Mesh::Mesh(std::vector<Vertex> vertices, Indices indices) : vertices(std::move(vertices)) {
    submeshes.push_back(std::move(indices));
}

std::vector<Vertex>& Mesh::EditVertices() {
    MarkChanged();
    return vertices;
}

std::vector<Mesh::Indices>& Mesh::EditSubmeshes() {
    MarkChanged();
    return submeshes;
}

void Mesh::AddQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    if (submeshes.empty()) submeshes.emplace_back();
    const auto first = static_cast<std::uint32_t>(vertices.size());
    vertices.insert(vertices.end(), {a, b, c, d});
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) submeshes.back().push_back(first + corner);
    MarkChanged();
}

void Mesh::Clear() {
    vertices.clear();
    submeshes.clear();
    MarkChanged();
}

void Mesh::Paint(Color colour) {
    for (Vertex& vertex : EditVertices()) vertex.Colour = colour;
}

const Bounds& Mesh::Bounds() const {
    if (bounds) return *bounds;
    Vec3 min = vertices.empty() ? Vec3(0) : vertices.front().Position, max = min;
    for (const Vertex& vertex : vertices) {
        min = glm::min(min, vertex.Position);
        max = glm::max(max, vertex.Position);
    }
    return bounds.emplace(Bounds::Between(min, max));
}

int Mesh::TriangleCount() const {
    std::size_t corners = 0;
    for (const Indices& indices : submeshes) corners += indices.size();
    return static_cast<int>(corners / 3);
}

std::optional<TriangleTree::Hit> Mesh::Raycast(const Ray& ray, std::size_t submesh, bool isTwoSided) const {
    for (std::size_t made = trees.size(); made < submeshes.size(); ++made) {
        const auto place = [&](std::size_t corner) { return vertices[submeshes[made][corner]].Position; };
        std::vector<TriangleTree::Triangle> triangles;
        triangles.reserve(submeshes[made].size() / 3);
        for (std::size_t i = 0; i + 2 < submeshes[made].size(); i += 3)
            triangles.push_back({place(i), place(i + 1), place(i + 2)});
        trees.emplace_back(std::move(triangles));
    }
    return trees[submesh].Raycast(ray, isTwoSided);
}

void Mesh::MarkChanged() {
    bounds.reset();
    trees.clear();
    revision.Advance();
}

}  // namespace engine
