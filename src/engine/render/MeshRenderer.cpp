#include "engine/render/MeshRenderer.h"

#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(MeshRenderer);

Mesh& MeshRenderer::OwnMesh() {
    if (!Mesh || Mesh != ownMesh)
        Mesh = ownMesh = Mesh ? std::make_shared<engine::Mesh>(*Mesh) : std::make_shared<engine::Mesh>();
    return *Mesh;
}

Bounds MeshRenderer::LocalBounds() const {
    return Mesh ? Mesh->Bounds() : engine::Bounds{};
}

std::optional<float> MeshRenderer::DistanceAlong(const Ray& ray) const {
    if (!Mesh || !Bounds().IsMetBy(ray)) return std::nullopt;
    const Mat4 inwards = glm::inverse(Owner().WorldMatrix());
    const Ray local{Vec3(inwards * Vec4(ray.Origin, 1)), Vec3(inwards * Vec4(ray.Direction, 0))};
    std::optional<float> nearest;
    for (std::size_t submesh = 0; submesh < Mesh->Submeshes().size(); ++submesh) {
        const MaterialPtr material = SharedMaterial(std::min(submesh, Materials.size() - 1));
        if (material && material->Blend != Blending::Opaque) continue;
        const auto hit = Mesh->Raycast(local, submesh, material && material->IsTwoSided);
        if (hit && (!nearest || hit->Along < *nearest)) nearest = hit->Along;
    }
    return nearest;
}

void MeshRenderer::Submit(DrawList& list) {
    if (Mesh) SubmitMesh(list, *Mesh);
}

}  // namespace engine
