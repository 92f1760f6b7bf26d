#include "engine/render/Camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Screen.h"
#include "engine/render/assets/Texture.h"

namespace engine {

ENGINE_REGISTER_FOR_CODE(Camera);

Camera* Camera::Main() {
    const auto found = std::find_if(All().rbegin(), All().rend(), [](Camera* camera) { return camera->IsMain; });
    return found == All().rend() ? nullptr : *found;
}

Rect Camera::PixelRect() const {
    const Vec2 whole = Target ? Vec2(Target->Width(), Target->Height()) : Screen::Size();
    return {Viewport.Position * whole, Viewport.Size * whole};
}

float Camera::Aspect() const {
    const Vec2 size = PixelRect().Size;
    return size.x / size.y;
}

Mat4 Camera::ViewMatrix() const {
    return glm::translate(glm::mat4_cast(glm::conjugate(Owner().Rotation())), -Owner().Position());
}

Mat4 Camera::ProjectionMatrix(float aspect) const {
    if (OrthographicSize <= 0) return glm::perspectiveLH_NO(glm::radians(FieldOfView), aspect, Near, Far);
    const Vec2 half = OrthographicSize * Vec2(aspect, 1);
    return glm::orthoLH_NO(-half.x, half.x, -half.y, half.y, Near, Far);
}

Ray Camera::ScreenPointToRay(Vec2 pixel) const {
    const Rect rect = PixelRect();
    return ViewportPointToRay((pixel - rect.Position) / rect.Size);
}

Ray Camera::ViewportPointToRay(Vec2 point) const {
    const Vec3 origin = ViewportToWorldPoint(Vec3(point, Near));
    return {origin, Normalized(ViewportToWorldPoint(Vec3(point, Near + 1)) - origin)};
}

Vec3 Camera::WorldToScreenPoint(Vec3 world) const {
    const Rect rect = PixelRect();
    const Vec3 point = WorldToViewportPoint(world);
    return {rect.Position + Vec2(point) * rect.Size, point.z};
}

Vec3 Camera::WorldToViewportPoint(Vec3 world) const {
    const Vec3 seen(ViewMatrix() * Vec4(world, 1));
    const Vec2 half = HalfViewAt(seen.z);
    return {half.y == 0 ? Vec2(0) : Vec2(seen) / half * 0.5f + 0.5f, seen.z};
}

Vec3 Camera::ViewportToWorldPoint(Vec3 point) const {
    return Owner().Position() + Owner().Rotation() * Vec3((Vec2(point) * 2.0f - 1.0f) * HalfViewAt(point.z), point.z);
}

Vec2 Camera::HalfViewAt(float distance) const {
    const float height = OrthographicSize > 0 ? OrthographicSize : distance * std::tan(glm::radians(FieldOfView) / 2);
    return {height * Aspect(), height};
}

}  // namespace engine
