#pragma once

#include <memory>
#include <optional>

#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

class btCollisionShape;

namespace engine {

/// A shape that rays and spheres can find and, unless it is a trigger, bodies bump into. It has its object's pose,
/// scale and layer, and counts while it is active and enabled. Moving it costs nothing: the pose is read when asked.
/// What moves with others lying on it needs a `Rigidbody`, too, or they may sleep on.
class Collider : public Component {
public:
    bool IsTrigger = false;

    /// Where a ray enters a shape, in the shape's own space.
    struct Entry {
        float Along;  ///< in lengths of the ray's direction
        Vec3 Normal;
    };

    /// The box around it in its object's space.
    virtual Bounds LocalBounds() const = 0;
    Bounds WorldBounds() const { return LocalBounds().Transformed(Owner().WorldMatrix()); }
    /// Whether bodies bump into it. What is no trigger may still be too large for that, or too far away.
    virtual bool IsSolid() const;
    /// The point of it that is nearest to this one, both in the world; a point inside is its own answer.
    Vec3 ClosestPoint(Vec3 point) const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Physics;
    friend class Simulation;

    // These work in a space that has the object's position and rotation but the world's scale.
    /// None for a ray that misses or begins inside.
    virtual std::optional<Entry> Enter(const Ray& ray, Vec3 scale) const = 0;
    virtual Vec3 Nearest(Vec3 point, Vec3 scale) const = 0;
    /// The shape for the simulation, around the centre of `LocalBounds`.
    virtual std::shared_ptr<btCollisionShape> MakeShape(Vec3 scale, bool movesFreely) const = 0;

    BOOST_DESCRIBE_CLASS(Collider, (Component), (IsTrigger), (), ())
};

class BoxCollider : public Collider {
public:
    Vec3 Center{0};
    Vec3 Size{1};

    Bounds LocalBounds() const override { return {Center, Size}; }

private:
    std::optional<Entry> Enter(const Ray& ray, Vec3 scale) const override;
    Vec3 Nearest(Vec3 point, Vec3 scale) const override;
    std::shared_ptr<btCollisionShape> MakeShape(Vec3 scale, bool movesFreely) const override;

    BOOST_DESCRIBE_CLASS(BoxCollider, (Collider), (Center, Size), (), ())
};

/// Stays round: it grows with the largest of its object's scales.
class SphereCollider : public Collider {
public:
    Vec3 Center{0};
    float Radius = 0.5f;

    Bounds LocalBounds() const override { return {Center, Vec3(2 * Radius)}; }

private:
    std::optional<Entry> Enter(const Ray& ray, Vec3 scale) const override;
    Vec3 Nearest(Vec3 point, Vec3 scale) const override;
    std::shared_ptr<btCollisionShape> MakeShape(Vec3 scale, bool movesFreely) const override;

    BOOST_DESCRIBE_CLASS(SphereCollider, (Collider), (Center, Radius), (), ())
};

/// Stands along its object's y.
class CapsuleCollider : public Collider {
public:
    Vec3 Center{0};
    float Radius = 0.5f;
    float Height = 2;  ///< from tip to tip

    Bounds LocalBounds() const override { return {Center, {2 * Radius, std::max(Height, 2 * Radius), 2 * Radius}}; }

private:
    std::optional<Entry> Enter(const Ray& ray, Vec3 scale) const override;
    Vec3 Nearest(Vec3 point, Vec3 scale) const override;
    std::shared_ptr<btCollisionShape> MakeShape(Vec3 scale, bool movesFreely) const override;

    float ScaledRadius(Vec3 scale) const;
    /// From the centre to where a cap begins.
    float ScaledReach(Vec3 scale) const;

    BOOST_DESCRIBE_CLASS(CapsuleCollider, (Collider), (Center, Radius, Height), (), ())
};

}  // namespace engine
