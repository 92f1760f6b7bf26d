#include "engine/physics/Collider.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>

#include "engine/data/TypeOf.h"
#include "engine/physics/BulletMath.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Simulation.h"

// Rays are worked out here in closed form: the simulation library's own ray tests are too coarse for small keys.

namespace engine {
namespace {

float Largest(Vec3 scale) {
    return std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}

Vec3 NearestInBall(Vec3 center, float radius, Vec3 point) {
    return MoveTowards(center, point, radius);
}

/// The direction need not have length 1.
std::optional<Collider::Entry> EnterBall(Vec3 center, float radius, Vec3 origin, Vec3 direction) {
    const float speed2 = glm::dot(direction, direction);
    if (speed2 == 0) return std::nullopt;
    const float closest = glm::dot(center - origin, direction) / speed2;
    const Vec3 miss = origin + direction * closest - center;
    const float inside2 = radius * radius - glm::dot(miss, miss);
    if (inside2 < 0) return std::nullopt;
    const float along = closest - std::sqrt(inside2 / speed2);
    if (along < 0) return std::nullopt;
    return Collider::Entry{along, Normalized(origin + direction * along - center)};
}

}  // namespace

ENGINE_REGISTER_FOR_ALL(BoxCollider);
ENGINE_REGISTER_FOR_ALL(SphereCollider);
ENGINE_REGISTER_FOR_ALL(CapsuleCollider);

bool Collider::IsSolid() const {
    if (IsTrigger) return false;
    const Bounds box = WorldBounds();
    return glm::all(glm::lessThan(glm::abs(box.Center) + glm::abs(box.Size), Vec3(FARTHEST)));
}

Vec3 Collider::ClosestPoint(Vec3 point) const {
    const Quat rotation = Owner().Rotation();
    const Vec3 position = Owner().Position();
    return position + rotation * Nearest(glm::conjugate(rotation) * (point - position), Owner().WorldScale());
}

void Collider::OnEnabled() {
    Physics::EnabledColliders().push_back(this);
}

void Collider::OnDisabled() {
    std::erase(Physics::EnabledColliders(), this);
    if (!IsTrigger) Simulation::WakeAll();
}

std::optional<Collider::Entry> BoxCollider::Enter(const Ray& ray, Vec3 scale) const {
    const Vec3 reach = glm::abs(Size * scale) * 0.5f;
    const Vec3 origin = ray.Origin - Center * scale;
    Entry entry{-Physics::ANY_DISTANCE, Vec3(0)};
    float exit = Physics::ANY_DISTANCE;
    for (int axis = 0; axis < 3; ++axis) {
        const float speed = ray.Direction[axis];
        if (speed == 0) {
            if (std::abs(origin[axis]) > reach[axis]) return std::nullopt;
            continue;
        }
        const float nearSide = speed > 0 ? -1.0f : 1.0f;
        const float along = (nearSide * reach[axis] - origin[axis]) / speed;
        exit = std::min(exit, (-nearSide * reach[axis] - origin[axis]) / speed);
        if (along <= entry.Along) continue;
        entry = {along, Vec3(0)};
        entry.Normal[axis] = nearSide;
    }
    return entry.Along >= 0 && entry.Along <= exit ? std::optional(entry) : std::nullopt;
}

Vec3 BoxCollider::Nearest(Vec3 point, Vec3 scale) const {
    const Bounds box{Center * scale, glm::abs(Size * scale)};
    return glm::clamp(point, box.Min(), box.Max());
}

std::shared_ptr<btCollisionShape> BoxCollider::MakeShape(Vec3 scale, bool) const {
    return std::make_shared<btBoxShape>(ToBullet(glm::max(glm::abs(Size * scale) * 0.5f, SHAPE_MARGIN)));
}

std::optional<Collider::Entry> SphereCollider::Enter(const Ray& ray, Vec3 scale) const {
    return EnterBall(Center * scale, Radius * Largest(scale), ray.Origin, ray.Direction);
}

Vec3 SphereCollider::Nearest(Vec3 point, Vec3 scale) const {
    return NearestInBall(Center * scale, Radius * Largest(scale), point);
}

std::shared_ptr<btCollisionShape> SphereCollider::MakeShape(Vec3 scale, bool) const {
    return std::make_shared<btSphereShape>(Radius * Largest(scale));
}

std::optional<Collider::Entry> CapsuleCollider::Enter(const Ray& ray, Vec3 scale) const {
    if (Nearest(ray.Origin, scale) == ray.Origin) return std::nullopt;
    const float radius = ScaledRadius(scale);
    const float reach = ScaledReach(scale);
    const Vec3 origin = ray.Origin - Center * scale;

    const Vec3 flat(1, 0, 1);
    std::optional<Entry> first = EnterBall(Vec3(0), radius, origin * flat, ray.Direction * flat);
    if (first && std::abs(origin.y + ray.Direction.y * first->Along) <= reach) return first;

    first.reset();
    for (const float end : {-reach, reach}) {
        const auto cap = EnterBall(UP * end, radius, origin, ray.Direction);
        if (cap && (!first || cap->Along < first->Along)) first = cap;
    }
    return first;
}

Vec3 CapsuleCollider::Nearest(Vec3 point, Vec3 scale) const {
    const Vec3 center = Center * scale;
    const float reach = ScaledReach(scale);
    return NearestInBall(center + UP * std::clamp(point.y - center.y, -reach, reach), ScaledRadius(scale), point);
}

std::shared_ptr<btCollisionShape> CapsuleCollider::MakeShape(Vec3 scale, bool) const {
    return std::make_shared<btCapsuleShape>(ScaledRadius(scale), 2 * ScaledReach(scale));
}

float CapsuleCollider::ScaledRadius(Vec3 scale) const {
    return Radius * Largest({scale.x, 0, scale.z});
}

float CapsuleCollider::ScaledReach(Vec3 scale) const {
    return std::max(0.0f, Height * std::abs(scale.y) / 2 - ScaledRadius(scale));
}

}  // namespace engine
