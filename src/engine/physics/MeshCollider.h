#pragma once

#include "engine/physics/Collider.h"
#include "engine/render/assets/Assets.h"

namespace engine {

/// The triangles of a mesh, which rays hit from the front only. It is a surface without an inside; on a free body it
/// bumps as its convex hull.
class MeshCollider : public Collider {
public:
    MeshPtr Mesh;  ///< when none is given, the one that the object's renderer begins with

    Bounds LocalBounds() const override;
    /// A mesh of too many triangles is only found by rays and spheres; the log and the content check name it.
    bool IsSolid() const override;

private:
    void OnCreated() override;

    std::optional<Entry> Enter(const Ray& ray, Vec3 scale) const override;
    Vec3 Nearest(Vec3 point, Vec3 scale) const override;
    std::shared_ptr<btCollisionShape> MakeShape(Vec3 scale, bool movesFreely) const override;

    template <class Visit>
    void ForEachTriangle(Vec3 scale, Visit visit) const;

    BOOST_DESCRIBE_CLASS(MeshCollider, (Collider), (Mesh), (), ())
};

}  // namespace engine
