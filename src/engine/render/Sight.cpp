#include "engine/render/Sight.h"

#include <algorithm>

#include "engine/render/Occluder.h"

namespace engine {
namespace {

/// How far the box's middle is on the plane's inner side, and how far the box reaches to either side of that.
std::pair<float, float> Measure(Vec4 plane, const Bounds& box, const Mat4& matrix) {
    const Vec4 own = plane * matrix;
    return {glm::dot(own, Vec4(box.Center, 1)), glm::dot(glm::abs(Vec3(own)), box.Size) * 0.5f};
}

Vec4 PlaneThrough(Vec3 point, Vec3 normal, Vec3 inside) {
    if (glm::dot(normal, inside - point) < 0) normal = -normal;
    return {normal, -glm::dot(normal, point)};
}

}  // namespace

Sight::Sight(const Mat4& toScreen, Vec4 eye, int layerMask) : toScreen(toScreen), eye(eye), layerMask(layerMask) {
    const Mat4 rows = glm::transpose(toScreen);
    for (int axis = 0; axis < 3; ++axis) {
        frustum[2 * axis] = rows[3] + rows[axis];
        frustum[2 * axis + 1] = rows[3] - rows[axis];
    }
    for (const Occluder* occluder : Occluder::All())
        if (SeesLayer(occluder->Owner().Layer)) AddOccluder(occluder->Owner().WorldMatrix(), occluder->Size);
}

bool Sight::Frames(const Bounds& box, const Mat4& matrix) const {
    return std::ranges::all_of(frustum, [&](Vec4 plane) {
        const auto [inside, reach] = Measure(plane, box, matrix);
        return inside + reach >= 0;
    });
}

bool Sight::IsHidden(const Bounds& box, const Mat4& matrix) const {
    return std::ranges::any_of(hiddenSpaces, [&](const auto& planes) {
        return std::ranges::all_of(planes, [&](Vec4 plane) {
            const auto [inside, reach] = Measure(plane, box, matrix);
            return inside - reach > 0;
        });
    });
}

void Sight::AddOccluder(const Mat4& matrix, Vec2 size) {
    const Vec3 middle(matrix[3]), x = Vec3(matrix[0]) * (size.x / 2), z = Vec3(matrix[2]) * (size.y / 2);
    const Vec3 corners[] = {middle - x - z, middle - x + z, middle + x + z, middle + x - z};
    if (!Frames({Vec3(0), Vec3(size.x, 0, size.y)}, matrix)) return;
    const auto toEye = [this](Vec3 from) { return Vec3(eye) - from * eye.w; };

    std::array<Vec4, 5>& planes = hiddenSpaces.emplace_back();
    for (int i = 0; i < 4; ++i)
        planes[i] = PlaneThrough(corners[i], glm::cross(corners[(i + 1) % 4] - corners[i], toEye(corners[i])), middle);
    planes[4] = PlaneThrough(middle, glm::cross(x, z), middle - toEye(middle));
}

}  // namespace engine
