#include "engine/physics/MeshCollider.h"

#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btConvexHullShape.h>
#include <BulletCollision/CollisionShapes/btEmptyShape.h>
#include <BulletCollision/CollisionShapes/btTriangleMesh.h>
#include <BulletCollision/NarrowPhaseCollision/btVoronoiSimplexSolver.h>

#include "engine/data/ContentError.h"
#include "engine/log/Console.h"
#include "engine/physics/BulletMath.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Mesh.h"
#include "engine/scene/PrototypeCheck.h"

namespace engine {
namespace {

/// The library keeps a triangle's number in 21 bits, and looks beyond its lists for any further one.
constexpr int MOST_TRIANGLES = 1 << 21;
constexpr const char* TOO_FINE = "nothing bumps into it, since its mesh has more than 2,097,152 triangles";

bool IsTooFine(const MeshPtr& mesh) {
    return mesh && mesh->TriangleCount() > MOST_TRIANGLES;
}

const bool CHECKS_MESH_COLLIDER = RegisterPrototypeCheck([](const GameObject& object) {
    const auto* collider = object.GetComponent<MeshCollider>();
    const auto* renderer = object.GetComponent<MeshRenderer>();
    if (collider && IsTooFine(collider->Mesh || !renderer ? collider->Mesh : renderer->Mesh))
        throw ContentError("MeshCollider", TOO_FINE);
});

/// The library's shape only points at its triangles.
struct TriangleShape {
    btTriangleMesh Triangles;
    std::optional<btBvhTriangleMeshShape> Shape;
};

}  // namespace

ENGINE_REGISTER_FOR_ALL(MeshCollider);

void MeshCollider::OnCreated() {
    if (const auto* renderer = GetComponent<MeshRenderer>(); renderer && !Mesh) Mesh = renderer->Mesh;
    if (IsTooFine(Mesh)) Console::Warning(Describe() + ": " + TOO_FINE);
}

Bounds MeshCollider::LocalBounds() const {
    return Mesh ? Mesh->Bounds() : Bounds{};
}

bool MeshCollider::IsSolid() const {
    return Collider::IsSolid() && !IsTooFine(Mesh);
}

template <class Visit>
void MeshCollider::ForEachTriangle(Vec3 scale, Visit visit) const {
    if (!Mesh) return;
    for (const Mesh::Indices& indices : Mesh->Submeshes()) {
        const auto corner = [&](std::size_t i) { return Mesh->Vertices()[indices[i]].Position * scale; };
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3) visit(corner(i), corner(i + 1), corner(i + 2));
    }
}

std::optional<Collider::Entry> MeshCollider::Enter(const Ray& ray, Vec3 scale) const {
    std::optional<Entry> first;
    for (std::size_t submesh = 0; Mesh && submesh < Mesh->Submeshes().size(); ++submesh) {
        const auto hit = Mesh->Raycast({ray.Origin / scale, ray.Direction / scale}, submesh);
        if (hit && (!first || hit->Along < first->Along)) first = {hit->Along, glm::normalize(hit->Normal / scale)};
    }
    return first;
}

Vec3 MeshCollider::Nearest(Vec3 point, Vec3 scale) const {
    btVoronoiSimplexSolver solver;
    std::optional<Vec3> nearest;
    ForEachTriangle(scale, [&](Vec3 a, Vec3 b, Vec3 c) {
        btSubSimplexClosestResult result;
        solver.closestPtPointTriangle(ToBullet(point), ToBullet(a), ToBullet(b), ToBullet(c), result);
        const Vec3 candidate = FromBullet(result.m_closestPointOnSimplex);
        if (!nearest || glm::distance(candidate, point) < glm::distance(*nearest, point)) nearest = candidate;
    });
    return nearest.value_or(Vec3(0));
}

std::shared_ptr<btCollisionShape> MeshCollider::MakeShape(Vec3 scale, bool movesFreely) const {
    if (!Mesh || Mesh->TriangleCount() == 0) return std::make_shared<btEmptyShape>();
    const Vec3 center = LocalBounds().Center * scale;
    if (movesFreely) {
        const auto hull = std::make_shared<btConvexHullShape>();
        for (const Vertex& vertex : Mesh->Vertices()) hull->addPoint(ToBullet(vertex.Position * scale - center), false);
        hull->optimizeConvexHull();
        hull->recalcLocalAabb();
        return hull;
    }
    const auto surface = std::make_shared<TriangleShape>();
    ForEachTriangle(scale, [&](Vec3 a, Vec3 b, Vec3 c) {
        surface->Triangles.addTriangle(ToBullet(a - center), ToBullet(b - center), ToBullet(c - center));
    });
    return {surface, &surface->Shape.emplace(&surface->Triangles, /*useQuantizedAabbCompression=*/true)};
}

}  // namespace engine
