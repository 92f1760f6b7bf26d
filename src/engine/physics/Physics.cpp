#include "engine/physics/Physics.h"

#include "engine/physics/Collider.h"

namespace engine {
namespace {

bool IsOn(LayerMask layers, const Collider& collider) {
    return layers & MaskOf(collider.Owner().Layer);
}

}  // namespace

std::optional<RaycastHit> Physics::Raycast(const Ray& ray, float maxDistance, LayerMask layers) {
    const std::vector<RaycastHit> hits = RaycastAll(ray, maxDistance, layers);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<RaycastHit> Physics::RaycastAll(const Ray& ray, float maxDistance, LayerMask layers) {
    std::vector<RaycastHit> hits;
    for (Collider* collider : EnabledColliders()) {
        if (!IsOn(layers, *collider)) continue;
        const GameObject& object = collider->Owner();
        const Quat rotation = object.Rotation();
        const Quat back = glm::conjugate(rotation);
        const Ray local{back * (ray.Origin - object.Position()), back * ray.Direction};
        const auto entry = collider->Enter(local, object.WorldScale());
        if (entry && entry->Along <= maxDistance)
            hits.push_back({collider, ray.At(entry->Along), rotation * entry->Normal, entry->Along});
    }
    std::ranges::stable_sort(hits, {}, &RaycastHit::Distance);
    return hits;
}

std::vector<Collider*> Physics::OverlapSphere(Vec3 center, float radius, LayerMask layers) {
    std::vector<Collider*> touching;
    OverlapSphere(center, radius, layers, touching);
    return touching;
}

void Physics::OverlapSphere(Vec3 center, float radius, LayerMask layers, std::vector<Collider*>& touching) {
    touching.clear();
    for (Collider* collider : EnabledColliders())
        if (IsOn(layers, *collider) && glm::distance(collider->ClosestPoint(center), center) <= radius)
            touching.push_back(collider);
}

std::vector<Collider*>& Physics::EnabledColliders() {
    static std::vector<Collider*> colliders;
    return colliders;
}

}  // namespace engine
