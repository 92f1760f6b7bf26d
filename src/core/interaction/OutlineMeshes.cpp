#include "core/interaction/OutlineMeshes.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>
#include <map>
#include <numbers>
#include <numeric>
#include <set>

#include "engine/scene/GameObject.h"

namespace game {
namespace {

using engine::Mat4;
using engine::Mesh;
using engine::Vec2;
using engine::Vec3;
using engine::Vec4;

/// Across the line, from the shape's edge outwards: a solid core and a glow that fades.
struct Band {
    float Widths;
    float Alpha;
};
constexpr Band BANDS[] = {{0, 1}, {0.85f, 1}, {1.15f, 0.4f}, {2.6f, 0}};

constexpr float CORNER_STEP = 0.35f;     ///< radians
constexpr float EDGE_THICKNESS = 3e-4f;  ///< a point this near to the outline counts as on it
constexpr float SMALLEST_PIECE = 7;      ///< of a shell, in widths of its line

float Cross(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}

/// Its corners run anticlockwise.
std::vector<Vec2> ConvexHull(std::vector<Vec2> points) {
    if (points.empty()) return {};
    std::ranges::sort(points, {}, [](Vec2 point) { return std::pair(point.x, point.y); });
    std::vector<Vec2> hull;
    for (int half = 0; half < 2; ++half) {
        const std::size_t start = hull.size();
        for (const Vec2 point : points) {
            while (hull.size() >= start + 2 && Cross(hull.back() - hull.end()[-2], point - hull.back()) <= 1e-10f)
                hull.pop_back();
            hull.push_back(point);
        }
        hull.pop_back();
        std::ranges::reverse(points);
    }
    return hull;
}

/// The line round a hull that lies in the x and y of `plane`.
Mesh LineAround(const std::vector<Vec2>& hull, const Mat4& plane, float width) {
    std::vector<engine::Vertex> vertices;
    const std::size_t corners = hull.size();
    for (std::size_t i = 0; i < corners && corners >= 3; ++i) {
        const Vec2 in = hull[i] - hull[(i + corners - 1) % corners];
        const Vec2 out = hull[(i + 1) % corners] - hull[i];
        const float first = std::atan2(-in.x, in.y);
        const float turn = std::atan2(Cross(in, out), glm::dot(in, out));
        const int steps = std::max(1, static_cast<int>(std::ceil(turn / CORNER_STEP)));
        for (int step = 0; step <= steps; ++step) {
            const float angle = first + turn * static_cast<float>(step) / static_cast<float>(steps);
            for (const Band& band : BANDS) {
                const Vec2 place = hull[i] + Vec2(std::cos(angle), std::sin(angle)) * (band.Widths * width);
                vertices.push_back(
                    {.Position = plane * Vec4(place, 0, 1), .Colour = engine::WHITE.WithAlpha(band.Alpha)});
            }
        }
    }

    constexpr std::uint32_t ACROSS = std::size(BANDS);
    const auto count = static_cast<std::uint32_t>(vertices.size());
    Mesh::Indices indices;
    for (std::uint32_t a = 0; a < count; ++a) {
        const std::uint32_t b = (a + ACROSS) % count;
        if ((a + 1) % ACROSS != 0) indices.insert(indices.end(), {a, b, b + 1, a, b + 1, a + 1});
    }
    return Mesh(std::move(vertices), std::move(indices));
}

bool IsOnEdge(const std::vector<Vec2>& hull, Vec2 point) {
    for (std::size_t i = 0; i < hull.size(); ++i) {
        const Vec2 edge = hull[(i + 1) % hull.size()] - hull[i];
        if (Cross(edge, point - hull[i]) <= EDGE_THICKNESS * glm::length(edge)) return true;
    }
    return false;
}

/// Keeps the triangles of those connected pieces that reach at least so far along an axis.
void DropSmallPieces(Mesh::Indices& corners, const std::vector<engine::Vertex>& vertices, float least) {
    std::vector<std::uint32_t> joinedTo(vertices.size());
    std::iota(joinedTo.begin(), joinedTo.end(), 0);
    const auto pieceOf = [&](std::uint32_t vertex) {
        while (joinedTo[vertex] != vertex) vertex = joinedTo[vertex] = joinedTo[joinedTo[vertex]];
        return vertex;
    };
    for (std::size_t i = 0; i < corners.size(); ++i) joinedTo[pieceOf(corners[i])] = pieceOf(corners[i - i % 3]);

    std::map<std::uint32_t, engine::Bounds> boxes;
    for (const std::uint32_t corner : corners) {
        const engine::Bounds point{vertices[corner].Position, Vec3(0)};
        engine::Bounds& box = boxes.try_emplace(pieceOf(corner), point).first->second;
        box = box.With(point);
    }
    std::erase_if(corners, [&](std::uint32_t corner) {
        return glm::all(glm::lessThan(boxes.at(pieceOf(corner)).Size, Vec3(least)));
    });
}

Mat4 LocalMatrix(const engine::GameObject& object) {
    const Mat4 turned = glm::translate(Mat4(1), object.LocalPosition()) * glm::mat4_cast(object.LocalRotation());
    return glm::scale(turned, object.LocalScale());
}

}  // namespace

Mat4 PoseWithin(const engine::GameObject& object, const engine::GameObject& space) {
    if (&object == &space) return Mat4(1);
    if (object.IsInside(space)) return PoseWithin(*object.Parent(), space) * LocalMatrix(object);
    const Mat4 outer = space.Parent() ? PoseWithin(object, *space.Parent()) : object.WorldMatrix();
    return glm::inverse(LocalMatrix(space)) * outer;
}

void AddShell(Mesh& shell, const Mesh& mesh, const Mat4& matrix, float width) {
    std::vector<engine::Vertex>& vertices = shell.EditVertices();
    const std::size_t first = vertices.size();
    std::map<std::tuple<float, float, float>, std::uint32_t> numberAt;
    std::vector<std::uint32_t> numberOf;
    for (const engine::Vertex& vertex : mesh.Vertices()) {
        const Vec3 place = vertex.Position;
        const auto [entry, isNew] = numberAt.try_emplace({place.x, place.y, place.z}, vertices.size());
        if (isNew) vertices.push_back({.Position = matrix * Vec4(place, 1), .Normal = Vec3(0)});
        vertices[entry->second].Normal += glm::mat3(matrix) * vertex.Normal;
        numberOf.push_back(entry->second);
    }
    for (std::size_t i = first; i < vertices.size(); ++i) vertices[i].Normal = engine::Normalized(vertices[i].Normal);

    std::vector<Mesh::Indices>& submeshes = shell.EditSubmeshes();
    submeshes.resize(1);
    for (const Mesh::Indices& indices : mesh.Submeshes())
        for (const std::uint32_t index : indices) submeshes[0].push_back(numberOf[index]);
    DropSmallPieces(submeshes[0], vertices, SMALLEST_PIECE * width);
}

Mesh RimAround(const std::vector<Vec3>& points, float width) {
    std::vector<Vec2> flat;
    for (const Vec3 point : points) flat.emplace_back(point.x, point.z);
    const std::vector<Vec2> hull = ConvexHull(flat);

    float height = std::numeric_limits<float>::lowest();
    for (const Vec3 point : points)
        if (point.y > height && IsOnEdge(hull, {point.x, point.z})) height = point.y;
    const Mat4 plane(Vec4(engine::RIGHT, 0), Vec4(engine::FORWARD, 0), Vec4(engine::UP, 0),
                     Vec4(0, height + EDGE_THICKNESS, 0, 1));
    return LineAround(hull, plane, width);
}

Mesh ContourAround(const std::vector<Vec3>& points, Vec3 eye, float width) {
    Vec3 middle(0);
    for (const Vec3 point : points) middle += point / static_cast<float>(points.size());
    const Vec3 ahead = engine::Normalized(middle - eye);
    float nearest = std::numeric_limits<float>::max();
    for (const Vec3 point : points) nearest = std::min(nearest, glm::dot(point - eye, ahead));
    if (nearest <= width) return {};

    const engine::Quat view = engine::LookRotation(ahead, std::abs(ahead.y) < 0.9f ? engine::UP : engine::FORWARD);
    std::vector<Vec2> seen;
    for (const Vec3 point : points) {
        const Vec3 relative = glm::conjugate(view) * (point - eye);
        seen.push_back(Vec2(relative) * (nearest / relative.z));
    }
    return LineAround(ConvexHull(seen), glm::translate(Mat4(1), eye + ahead * nearest) * glm::mat4_cast(view), width);
}

std::vector<Vec3> OutermostOf(const std::vector<Vec3>& points) {
    constexpr int DIRECTIONS = 400;
    if (points.size() <= DIRECTIONS) return points;
    std::set<const Vec3*> outermost;
    for (int i = 0; i < DIRECTIONS; ++i) {
        // A spiral by the golden angle covers the sphere evenly.
        const float y = 1 - (2 * static_cast<float>(i) + 1) / DIRECTIONS;
        const float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / std::numbers::phi_v<float>;
        const float radius = std::sqrt(1 - y * y);
        const Vec3 direction(radius * std::cos(angle), y, radius * std::sin(angle));
        // std::ranges::max_element would reckon the best one's reach anew for each point.
        std::pair<float, const Vec3*> farthest{std::numeric_limits<float>::lowest(), nullptr};
        for (const Vec3& point : points)
            if (const float reach = glm::dot(point, direction); reach > farthest.first) farthest = {reach, &point};
        outermost.insert(farthest.second);
    }
    std::vector<Vec3> kept;
    for (const Vec3* point : outermost) kept.push_back(*point);
    return kept;
}

}  // namespace game
