#include "engine/math/TriangleTree.h"

#include <algorithm>
#include <span>

namespace engine {
namespace {

constexpr std::size_t MOST_UNDIVIDED = 8;

std::optional<TriangleTree::Hit> Meet(const Ray& ray, const TriangleTree::Triangle& triangle, bool isTwoSided) {
    const auto& [a, b, c] = triangle;
    const Vec3 normal = glm::cross(b - a, c - a);
    const float approach = glm::dot(normal, ray.Direction);
    const float along = glm::dot(normal, a - ray.Origin) / approach;
    const auto passesInside = [&](Vec3 from, Vec3 to) {
        return glm::dot(glm::cross(from - ray.Origin, to - from), ray.Direction) * approach >= 0;
    };
    const bool isSeen = approach < 0 || (isTwoSided && approach > 0);
    const bool isMet = isSeen && along >= 0 && passesInside(a, b) && passesInside(b, c) && passesInside(c, a);
    return isMet ? std::optional(TriangleTree::Hit{along, normal}) : std::nullopt;
}

}  // namespace

TriangleTree::TriangleTree(std::vector<Triangle> triangles) : triangles(std::move(triangles)) {
    if (!this->triangles.empty()) AddBox(0, this->triangles.size());
}

std::optional<TriangleTree::Hit> TriangleTree::Raycast(const Ray& ray, bool isTwoSided) {
    std::optional<Hit> nearest;
    if (!boxes.empty()) Search(0, ray, isTwoSided, nearest);
    return nearest;
}

void TriangleTree::Search(std::size_t number, const Ray& ray, bool isTwoSided, std::optional<Hit>& nearest) {
    const auto [bounds, first, last, _] = boxes[number];
    if (!bounds.IsMetBy(ray)) return;
    if (last - first > MOST_UNDIVIDED) {
        if (boxes[number].Halves == 0) Divide(number);
        for (const std::size_t half : {0, 1}) Search(boxes[number].Halves + half, ray, isTwoSided, nearest);
        return;
    }
    for (std::size_t i = first; i < last; ++i)
        if (const auto hit = Meet(ray, triangles[i], isTwoSided); hit && (!nearest || hit->Along < nearest->Along))
            nearest = hit;
}

void TriangleTree::Divide(std::size_t number) {
    const auto [bounds, first, last, _] = boxes[number];
    const std::span part(triangles.begin() + first, triangles.begin() + last);
    const Vec3 size = bounds.Size, middle = bounds.Center;
    const int axis = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
    const auto above =
        std::ranges::partition(part, [&](const Triangle& triangle) { return triangle[0][axis] < middle[axis]; });
    const bool isDivided = !above.empty() && above.size() < part.size();
    const std::size_t cut = isDivided ? last - above.size() : first + part.size() / 2;
    boxes[number].Halves = boxes.size();
    AddBox(first, cut);
    AddBox(cut, last);
}

void TriangleTree::AddBox(std::size_t first, std::size_t last) {
    Vec3 min = triangles[first][0], max = min;
    for (const Triangle& triangle : std::span(triangles.begin() + first, triangles.begin() + last)) {
        for (const Vec3 corner : triangle) {
            min = glm::min(min, corner);
            max = glm::max(max, corner);
        }
    }
    boxes.push_back({Bounds::Between(min, max), first, last});
}

}  // namespace engine
