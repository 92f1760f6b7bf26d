#include "engine/render/Sight.h"

#include <algorithm>
#include <span>

#include "engine/render/Occluder.h"

namespace engine {
namespace {

/// How far the box's middle is on the plane's inner side, and how far the box reaches to either side of that.
std::pair<float, float> Measure(Vec4 plane, const Bounds& box) {
    return {glm::dot(plane, Vec4(box.Center, 1)), glm::dot(glm::abs(Vec3(plane)), box.Size) * 0.5f};
}

bool Encloses(std::span<const Vec4> planes, const Bounds& box) {
    return std::ranges::all_of(planes, [&](Vec4 plane) {
        const auto [inside, reach] = Measure(plane, box);
        return inside - reach > 0;
    });
}

/// Without dividing by the matrix's volume, so that it also holds for what is squashed flat.
Vec4 EyeIn(const Mat4& matrix, Vec4 eye) {
    const Vec3 x(matrix[0]), y(matrix[1]), z(matrix[2]), way = Vec3(eye) - Vec3(matrix[3]) * eye.w;
    const glm::mat3 across(glm::cross(y, z), glm::cross(z, x), glm::cross(x, y));
    const float volume = glm::dot(x, across[0]);
    return Vec4(way * across, volume * eye.w) * (volume < 0 ? -1.0f : 1.0f);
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

Sight Sight::In(const Mat4& matrix) const {
    Sight own = *this;
    own.toScreen = toScreen * matrix;
    own.eye = EyeIn(matrix, eye);
    for (Vec4& plane : own.frustum) plane = plane * matrix;
    for (auto& planes : std::span(own.hiddenSpaces).first(occluderCount))
        for (Vec4& plane : planes) plane = plane * matrix;
    return own;
}

Sight Sight::WithoutOccluders() const {
    Sight open = *this;
    open.occluderCount = 0;
    return open;
}

Mat4 Sight::ToFrustum() const {
    const Mat4 rows = glm::transpose(toScreen);
    return glm::transpose(Mat4(rows[0], rows[1], rows[3], Vec4(0, 0, 0, 1)));
}

bool Sight::Frames(const Bounds& box) const {
    return std::ranges::all_of(frustum, [&](Vec4 plane) {
        const auto [inside, reach] = Measure(plane, box);
        return inside + reach >= 0;
    });
}

bool Sight::Contains(const Bounds& box) const {
    return Encloses(frustum, box);
}

bool Sight::IsHidden(const Bounds& box) const {
    return std::ranges::any_of(std::span(hiddenSpaces).first(occluderCount),
                               [&](const auto& planes) { return Encloses(planes, box); });
}

void Sight::AddOccluder(const Mat4& matrix, Vec2 size) {
    const Vec3 middle(matrix[3]), x = Vec3(matrix[0]) * (size.x / 2), z = Vec3(matrix[2]) * (size.y / 2);
    const Vec3 corners[] = {middle - x - z, middle - x + z, middle + x + z, middle + x - z};
    if (occluderCount == MOST_OCCLUDERS || !In(matrix).Frames({Vec3(0), Vec3(size.x, 0, size.y)})) return;
    const auto toEye = [this](Vec3 from) { return Vec3(eye) - from * eye.w; };

    std::array<Vec4, 5>& planes = hiddenSpaces[occluderCount++];
    for (int i = 0; i < 4; ++i)
        planes[i] = PlaneThrough(corners[i], glm::cross(corners[(i + 1) % 4] - corners[i], toEye(corners[i])), middle);
    planes[4] = PlaneThrough(middle, glm::cross(x, z), middle - toEye(middle));
}

}  // namespace engine
