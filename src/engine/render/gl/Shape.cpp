#include "engine/render/gl/Shape.h"

#include <meshoptimizer.h>

#include <utility>

#include "engine/render/assets/Mesh.h"

namespace engine::gl {
namespace {

/// In metres; less than the shaders' LEAST_LIFT, or surfaces would shade themselves.
constexpr float SHADOW_TOLERANCE = 0.0003f;
constexpr std::size_t FEWEST_CORNERS_TO_SIMPLIFY = 120;

/// Vertices at one place are welded first, or every sharp edge would have to stay.
std::vector<std::uint32_t> Simplified(const std::vector<Vec3>& positions, std::vector<std::uint32_t> corners) {
    std::vector<std::uint32_t> weldedOf(positions.size());
    std::vector<Vec3> welded(meshopt_generateVertexRemap(weldedOf.data(), corners.data(), corners.size(),
                                                         positions.data(), positions.size(), sizeof(Vec3)));
    std::vector<std::uint32_t> originalOf(welded.size());
    for (std::uint32_t& corner : corners) {
        welded[weldedOf[corner]] = positions[corner];
        originalOf[weldedOf[corner]] = corner;
        corner = weldedOf[corner];
    }

    const float* numbers = &welded.front().x;
    const float tolerance = SHADOW_TOLERANCE / meshopt_simplifyScale(numbers, welded.size(), sizeof(Vec3));
    corners.resize(meshopt_simplify(corners.data(), corners.data(), corners.size(), numbers, welded.size(),
                                    sizeof(Vec3), 0, tolerance));
    for (std::uint32_t& corner : corners) corner = originalOf[corner];
    return corners;
}

}  // namespace

Shape::Shape(const Mesh& mesh, int submesh) : corners(mesh.Submeshes()[submesh]) {
    constexpr std::uint32_t UNUSED = ~0u;
    std::vector<std::uint32_t> numbers(mesh.Vertices().size(), UNUSED);
    corners.resize(corners.size() / 3 * 3);
    for (std::uint32_t& corner : corners) {
        if (numbers.at(corner) == UNUSED) {
            numbers[corner] = static_cast<std::uint32_t>(sources.size());
            sources.push_back(corner);
        }
        corner = numbers[corner];
    }
    surface = Facets(PositionsIn(mesh), corners);
}

std::size_t Shape::SimplifyShadow(const Mesh& mesh) {
    if (corners.size() < FEWEST_CORNERS_TO_SIMPLIFY) return 0;
    const std::vector<Vec3> positions = PositionsIn(mesh);
    shadow.emplace(positions, Simplified(positions, corners));
    return std::exchange(corners, {}).size() / 3;
}

std::vector<Vec3> Shape::PositionsIn(const Mesh& mesh) const {
    std::vector<Vec3> positions;
    positions.reserve(sources.size());
    for (const std::uint32_t source : sources) positions.push_back(mesh.Vertices()[source].Position);
    return positions;
}

}  // namespace engine::gl
