#include "engine/render/assets/Boards.h"

#include <algorithm>
#include <map>
#include <numeric>

namespace engine {
namespace {

/// How much darker the darkest board is.
constexpr float SHADES = 0.1f;
/// Boards show different places of a grain that repeats.
constexpr Vec2 GRAIN_BETWEEN_BOARDS{1.7f, 0.37f};
constexpr float GOLDEN_RATIO = 0.618034f;  ///< its multiples lie far apart, the next ones most of all

/// A vertex of the same board for each vertex: always the same one.
class Joints {
public:
    Joints(const std::vector<Vertex>& vertices, const Mesh::Indices& corners) : next(vertices.size()) {
        std::iota(next.begin(), next.end(), 0);
        for (std::size_t i = 0; i + 2 < corners.size(); i += 3)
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

/// How a board's surface is spread round its middle.
class Spread {
public:
    void Add(Vec3 a, Vec3 b, Vec3 c) {
        const float part = glm::length(glm::cross(b - a, c - a)) / 24;
        const Vec3 sum = a + b + c;
        area += 12 * part;
        places += 4 * part * sum;
        for (const Vec3 one : {a, b, c, sum}) squares += part * glm::outerProduct(one, one);
    }

    glm::mat3 RoundMiddle() const { return squares - glm::outerProduct(places, places) / std::max(area, 1e-12f); }

private:
    float area = 0;
    Vec3 places{0};
    glm::mat3 squares{0};
};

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

struct Grain {
    Vec3 Along, Across;
    Vec2 Start;
    float Shade;
};

Grain GrainOf(const Spread& board, int number) {
    const glm::mat3 spread = board.RoundMiddle();
    const Vec3 along = LongestWay(spread);
    const glm::mat3 flatten = glm::mat3(1) - glm::outerProduct(along, along);
    const Vec3 broad = LongestWay(flatten * spread * flatten);
    const float chance = glm::fract(static_cast<float>(number) * GOLDEN_RATIO);
    // The narrow sides have grain too, which goes on round the edge.
    return {along, broad + 0.5f * glm::cross(along, broad), static_cast<float>(number) * GRAIN_BETWEEN_BOARDS,
            1 - SHADES * chance};
}

}  // namespace

void LayGrain(std::vector<Vertex>& vertices, const Mesh::Indices& corners) {
    Joints joints(vertices, corners);
    std::map<std::uint32_t, Spread> boards;
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
        const std::uint32_t board = joints.Find(corners[i]);
        const Vec3 origin = vertices[board].Position;
        boards[board].Add(vertices[corners[i]].Position - origin, vertices[corners[i + 1]].Position - origin,
                          vertices[corners[i + 2]].Position - origin);
    }
    std::map<std::uint32_t, Grain> grains;
    int number = 0;
    for (const auto& [board, spread] : boards) grains[board] = GrainOf(spread, number++);
    for (const std::uint32_t corner : corners) {
        const Grain& grain = grains[joints.Find(corner)];
        Vertex& vertex = vertices[corner];
        vertex.Uv = grain.Start + Vec2(glm::dot(vertex.Position, grain.Along), glm::dot(vertex.Position, grain.Across));
        vertex.Colour = {grain.Shade, grain.Shade, grain.Shade};
    }
}

}  // namespace engine
