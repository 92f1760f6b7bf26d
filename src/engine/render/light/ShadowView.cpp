#include "engine/render/light/ShadowView.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine {
namespace {

/// What is nearer to the key than this, such as its own shade, casts no shadow.
constexpr float NEAR = 0.3f;
/// A view is 2 wide, and narrows in steps of this size, so that a button's press leaves the shadows as they are.
constexpr float NARROWING_STEP = 1.0f / 32;

}  // namespace

ShadowView ShadowView::Along(Vec3 from, Vec3 direction, Vec3 right, float radians, float far, int layerMask) {
    Vec3 up = glm::cross(direction, right);
    if (glm::length(up) < 0.1f) up = LookRotation(direction) * UP;
    const Mat4 toMap =
        glm::perspectiveLH_NO(radians, 1.0f, NEAR, std::max(far, 2 * NEAR)) * glm::lookAtLH(from, from + direction, up);
    return {Sight(toMap, Vec4(from, 1), layerMask), 2 * std::tan(radians / 2)};
}

ShadowView ShadowView::NarrowedTo(const Bounds& box, const Sight& camera) const {
    if (camera.Eye().w == 0) return *this;
    const float depth = box.Max().z;
    const Vec3 near = glm::max(box.Min(), Vec3(-depth, -depth, 0)), far = glm::min(box.Max(), Vec3(depth));
    const Mat4 toMap = View.ToScreen() * glm::inverse(camera.ToFrustum());

    Vec2 min(1), max(-1);
    for (int corner = 0; corner < 8; ++corner) {
        const Vec4 place = toMap * Vec4(glm::mix(near, far, glm::bvec3(corner & 1, corner & 2, corner & 4)), 1);
        if (place.w < NEAR) return *this;
        min = glm::min(min, Vec2(place) / place.w);
        max = glm::max(max, Vec2(place) / place.w);
    }
    min = glm::max(glm::floor(min / NARROWING_STEP - 0.25f) * NARROWING_STEP, -1.0f);
    max = glm::min(glm::ceil(max / NARROWING_STEP + 0.25f) * NARROWING_STEP, 1.0f);
    const Vec2 share = (max - min) / 2.0f;
    if (share.x <= 0 || share.y <= 0) return *this;
    return {Sight(glm::ortho(min.x, max.x, min.y, max.y, 1.0f, -1.0f) * View.ToScreen(), View.Eye(), View.LayerMask()),
            Spread * std::max(share.x, share.y)};
}

}  // namespace engine
