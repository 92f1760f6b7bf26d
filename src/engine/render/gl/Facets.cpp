/*
 * Sorts out triangles on the processor: first whole groups by their boxes, then single triangles
 * by which side of their plane the eye is on. The constructor prepares planes and boxes once, and
 * both queries only read them.
 */
#include "engine/render/gl/Facets.h"

#include <algorithm>

#include "engine/render/Sight.h"

namespace engine::gl {
namespace {

constexpr std::size_t GROUP_SIZE = 32;

}  // namespace

Facets::Facets(std::span<const Vec3> positions, std::span<const std::uint32_t> corners) {
    triangles.reserve(corners.size() / 3);
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
        const Vec3 a = positions[corners[i]];
        // The normal keeps its length, since only the sign of the plane test counts. A triangle
        // without area has no normal and is dropped.
        const Vec3 normal = glm::cross(positions[corners[i + 1]] - a, positions[corners[i + 2]] - a);
        if (normal != Vec3(0))
            triangles.push_back({Vec4(normal, -glm::dot(normal, a)), {corners[i], corners[i + 1], corners[i + 2]}});
    }

    for (std::size_t group = 0; group * GROUP_SIZE < triangles.size(); ++group) {
        Vec3 min = positions[Group(group).front().Corners.x], max = min;
        for (const Triangle& triangle : Group(group)) {
            for (int i = 0; i < 3; ++i) {
                min = glm::min(min, positions[triangle.Corners[i]]);
                max = glm::max(max, positions[triangle.Corners[i]]);
            }
        }
        groupBoxes.push_back(Bounds::Between(min, max));
        box = group == 0 ? groupBoxes.back() : box.With(groupBoxes.back());
    }
}

std::optional<Bounds> Facets::BoxSeenBy(const Sight& sight) const {
    const auto facesEye = [&](const Triangle& triangle) { return glm::dot(triangle.Plane, sight.Eye()) >= 0; };
    std::optional<Bounds> seen;
    // One triangle that faces the eye is enough for the box of its whole group to count.
    for (std::size_t group = 0; group < groupBoxes.size(); ++group)
        if (sight.Sees(groupBoxes[group]) && std::ranges::any_of(Group(group), facesEye))
            seen = seen ? seen->With(groupBoxes[group]) : groupBoxes[group];
    return seen;
}

std::uint32_t* Facets::Write(const Sight& sight, Sides sides, std::uint32_t firstVertex, std::uint32_t* corners) const {
    // Turning the eye's sign round selects the far sides. A zero eye makes every product 0, which
    // passes the test below, so both sides are kept.
    const Vec4 eye = sides == Sides::Near ? sight.Eye() : sides == Sides::Far ? -sight.Eye() : Vec4(0);
    for (std::size_t group = 0; group < groupBoxes.size(); ++group) {
        if (!sight.Sees(groupBoxes[group])) continue;
        // Without a branch: which way a triangle faces cannot be foreseen.
        for (const Triangle& triangle : Group(group)) {
            for (int i = 0; i < 3; ++i) corners[i] = firstVertex + triangle.Corners[i];
            // The corners are written in any case, but the end moves on by 3 or by 0, so the next
            // triangle overwrites one that faces away.
            corners += 3 * (glm::dot(triangle.Plane, eye) >= 0);
        }
    }
    return corners;
}

std::span<const Facets::Triangle> Facets::Group(std::size_t index) const {
    const std::size_t first = index * GROUP_SIZE;
    // The last group may be short: 70 triangles make 32, 32 and 6.
    return std::span(triangles).subspan(first, std::min(GROUP_SIZE, triangles.size() - first));
}

}  // namespace engine::gl
