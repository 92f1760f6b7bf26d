#include "engine/render/gl/Shape.h"

#include "engine/render/Mesh.h"

namespace engine::gl {

Shape::Shape(const Mesh& mesh, int submesh) {
    constexpr std::uint32_t UNUSED = ~0u;
    const std::vector<Vertex>& vertices = mesh.Vertices();
    const Mesh::Indices& indices = mesh.Submeshes()[submesh];
    std::vector<std::uint32_t> numbers(vertices.size(), UNUSED);
    const auto number = [&](std::uint32_t source) {
        if (numbers.at(source) == UNUSED) {
            numbers[source] = static_cast<std::uint32_t>(sources.size());
            sources.push_back(source);
        }
        return numbers[source];
    };

    triangles.reserve(indices.size() / 3);
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const glm::uvec3 corners{number(indices[i]), number(indices[i + 1]), number(indices[i + 2])};
        const Vec3 a = vertices[indices[i]].Position;
        const Vec3 normal = glm::cross(vertices[indices[i + 1]].Position - a, vertices[indices[i + 2]].Position - a);
        if (normal != Vec3(0)) triangles.push_back({Vec4(normal, -glm::dot(normal, a)), corners});
    }

    if (sources.empty()) return;
    Vec3 min = vertices[sources.front()].Position, max = min;
    for (const std::uint32_t source : sources) {
        min = glm::min(min, vertices[source].Position);
        max = glm::max(max, vertices[source].Position);
    }
    box = Bounds::Between(min, max);
}

std::uint32_t* Shape::WriteTriangles(Vec4 eye, Sides sides, std::uint32_t firstVertex, std::uint32_t* corners) const {
    if (sides != Sides::Near) eye = sides == Sides::Far ? -eye : Vec4(0);
    // Without a branch: which way a triangle faces cannot be foreseen.
    for (const Triangle& triangle : triangles) {
        for (int i = 0; i < 3; ++i) corners[i] = firstVertex + triangle.Corners[i];
        corners += 3 * (glm::dot(triangle.Plane, eye) >= 0);
    }
    return corners;
}

}  // namespace engine::gl
