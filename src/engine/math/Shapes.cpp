#include "engine/math/Shapes.h"

namespace engine {

// Without a division, so that it also holds for a flat box and for a ray along an axis.
bool Bounds::IsMetBy(const Ray& ray) const {
    const Vec3 offset = Center - ray.Origin, reach = Size * 0.5f, way = glm::abs(ray.Direction);
    const Vec3 aside = glm::abs(glm::cross(offset, ray.Direction));
    return aside.x <= reach.y * way.z + reach.z * way.y && aside.y <= reach.z * way.x + reach.x * way.z &&
           aside.z <= reach.x * way.y + reach.y * way.x && glm::dot(offset, ray.Direction) + glm::dot(reach, way) >= 0;
}

}  // namespace engine
