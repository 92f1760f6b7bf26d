#include "engine/text/DistanceField.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

/// In texels. Much further from its origin, floats cannot tell a shape's texels apart.
constexpr float FARTHEST_CORNER = 1e6f;

/// What the edges seen so far say of a texel.
struct Sample {
    float SquaredDistance;
    int WindingChange = 0;  ///< against its left neighbour
};

/// Texel (x, y) is sampled at the point (x, y).
struct Samples {
    int Width, Height;
    std::vector<Sample> All;

    void NoteDistances(Vec2 from, Vec2 to, float reach) {
        const glm::ivec2 low = glm::max(glm::ceil(glm::min(from, to) - reach), 0.0f);
        const glm::ivec2 high = glm::min(glm::max(from, to) + reach, Vec2(Width - 1, Height - 1));
        const Vec2 along = to - from;
        const Vec2 sharePerTexel = along / std::max(glm::dot(along, along), 1e-12f);
        for (int y = low.y; y <= high.y; ++y) {
            for (int x = low.x; x <= high.x; ++x) {
                const Vec2 point = Vec2(x, y) - from;
                const Vec2 away = point - along * Clamp01(glm::dot(point, sharePerTexel));
                float& nearest = All[y * Width + x].SquaredDistance;
                nearest = std::min(nearest, glm::dot(away, away));
            }
        }
    }

    void NoteCrossings(Vec2 from, Vec2 to) {
        for (int y = std::ceil(std::min(from.y, to.y)); y < std::max(from.y, to.y); ++y) {
            const int x = std::ceil(Lerp(from.x, to.x, (y - from.y) / (to.y - from.y)));
            All[y * Width + x].WindingChange += to.y > from.y ? 1 : -1;
        }
    }
};

}  // namespace

DistanceField DistanceField::Of(std::span<const Typeface::Edge> outline, float thickening, Vec2 room) {
    if (outline.empty()) return {};
    Vec2 low = outline[0].From, high = low;
    for (const Typeface::Edge& edge : outline) {
        low = glm::min(low, edge.To);
        high = glm::max(high, edge.To);
    }

    const float reach = SPREAD + std::abs(thickening);
    const Vec2 corner = glm::floor(low - reach), extent = glm::ceil(high + reach) - corner;
    const bool isNear = glm::all(glm::lessThan(glm::abs(corner), Vec2(FARTHEST_CORNER)));
    if (!isNear || glm::any(glm::greaterThan(extent, room))) return {};

    const glm::ivec2 size = extent;
    Samples samples{size.x, size.y, std::vector<Sample>(size.x * size.y, {reach * reach})};
    const Vec2 firstSample = corner + 0.5f;
    for (const Typeface::Edge& edge : outline) {
        samples.NoteDistances(edge.From - firstSample, edge.To - firstSample, reach);
        samples.NoteCrossings(edge.From - firstSample, edge.To - firstSample);
    }

    DistanceField field{size.x, size.y, corner};
    field.Texels.reserve(samples.All.size());
    int winding = 0;  // outlines are closed, so every row ends at 0
    for (const Sample& sample : samples.All) {
        winding += sample.WindingChange;
        const float depth = std::sqrt(sample.SquaredDistance) * (winding != 0 ? 1 : -1) + thickening;
        field.Texels.push_back(Clamp01(0.5f + depth / (2 * SPREAD)) * 255 + 0.5f);
    }
    return field;
}

}  // namespace engine
