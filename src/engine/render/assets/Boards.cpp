#include "engine/render/assets/Boards.h"

#include <algorithm>
#include <map>
#include <numeric>

#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"

namespace engine {
namespace {

/// How much darker the darkest board is.
constexpr float SHADES = 0.1f;
/// Boards show different places of a grain that repeats.
constexpr Vec2 GRAIN_BETWEEN_BOARDS{1.7f, 0.37f};
constexpr float GOLDEN_RATIO = 0.618034f;  ///< keeps the shades of successive boards far apart

/// A vertex of the same board for each vertex: always the same one.
class Joints {
public:
    Joints(const std::vector<Vertex>& vertices, const Mesh::Indices& corners) : next(vertices.size()) {
        std::iota(next.begin(), next.end(), 0);
        for (std::size_t i = 0; i < corners.size(); i += 3)
            for (const std::size_t other : {i + 1, i + 2}) Join(corners[i], corners[other]);
        // A corner has a vertex for each side that meets there, one after another. Those of a board that touches it
        // come elsewhere.
        for (std::size_t i = 1; i < vertices.size(); ++i)
            if (vertices[i].Position == vertices[i - 1].Position) Join(i, i - 1);
    }

    std::uint32_t Find(std::uint32_t vertex) {
        while (next[vertex] != vertex) vertex = next[vertex] = next[next[vertex]];
        return vertex;
    }

private:
    void Join(std::uint32_t one, std::uint32_t other) { next[Find(one)] = Find(other); }

    Mesh::Indices next;
};

/// How the surface of these triangles is spread round its middle.
glm::mat3 SpreadOf(const std::vector<Vertex>& vertices, const Mesh::Indices& corners) {
    float area = 0;
    Vec3 places{0};
    glm::mat3 squares{0};
    const Vec3 origin = vertices[corners[0]].Position;  // from afar, rounding would count for more than the shape
    for (std::size_t i = 0; i < corners.size(); i += 3) {
        const Vec3 a = vertices[corners[i]].Position - origin, b = vertices[corners[i + 1]].Position - origin,
                   c = vertices[corners[i + 2]].Position - origin, sum = a + b + c;
        const float part = glm::length(glm::cross(b - a, c - a)) / 24;
        area += 12 * part;
        places += 4 * part * sum;
        for (const Vec3 one : {a, b, c, sum}) squares += part * glm::outerProduct(one, one);
    }
    return squares - glm::outerProduct(places, places) / std::max(area, 1e-12f);
}

/// The direction in which it reaches furthest.
Vec3 LongestWay(glm::mat3 spread) {
    constexpr int ENOUGH = 12;  // each time, the longest way outgrows the others
    for (int i = 0; i < ENOUGH; ++i) {
        spread /= std::max(spread[0][0] + spread[1][1] + spread[2][2], 1e-12f);
        spread *= spread;
    }
    Vec3 longest = spread[0];
    for (const int column : {1, 2})
        if (glm::dot(spread[column], spread[column]) > glm::dot(longest, longest)) longest = spread[column];
    return Normalized(longest);
}

void LayGrain(std::vector<Vertex>& vertices, const Mesh::Indices& board, int number) {
    const glm::mat3 spread = SpreadOf(vertices, board);
    const Vec3 along = LongestWay(spread);
    const glm::mat3 flatten = glm::mat3(1) - glm::outerProduct(along, along);
    const Vec3 broad = LongestWay(flatten * spread * flatten);
    const Vec3 across = broad + 0.5f * glm::cross(along, broad);  // goes on round the edge, on the narrow sides
    const Vec2 start = static_cast<float>(number) * GRAIN_BETWEEN_BOARDS;
    const float shade = 1 - SHADES * glm::fract(static_cast<float>(number) * GOLDEN_RATIO);
    for (const std::uint32_t corner : board) {
        Vertex& vertex = vertices[corner];
        vertex.Uv = start + Vec2(glm::dot(vertex.Position, along), glm::dot(vertex.Position, across));
        vertex.Colour = {shade, shade, shade};
    }
}

}  // namespace

MeshPtr WithGrain(MeshPtr mesh, const std::vector<MaterialPtr>& materials) {
    Mesh::Indices wood;
    for (std::size_t i = 0; i < mesh->Submeshes().size() && !materials.empty(); ++i) {
        const MaterialPtr& material = materials[std::min(i, materials.size() - 1)];
        const Mesh::Indices& corners = mesh->Submeshes()[i];
        if (material && material->IsWood && !material->Texture) wood.insert(wood.end(), corners.begin(), corners.end());
    }
    if (wood.empty()) return mesh;

    mesh = std::make_shared<Mesh>(*mesh);
    std::vector<Vertex>& vertices = mesh->EditVertices();
    Joints joints(vertices, wood);
    std::map<std::uint32_t, Mesh::Indices> boards;
    for (const std::uint32_t corner : wood) boards[joints.Find(corner)].push_back(corner);
    int number = 0;
    for (const auto& [joint, board] : boards) LayGrain(vertices, board, number++);
    return mesh;
}

}  // namespace engine
