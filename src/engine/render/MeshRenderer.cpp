#include "engine/render/MeshRenderer.h"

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

void MeshRenderer::Submit(DrawList& list) {
    if (Mesh) SubmitMesh(list, *Mesh);
}

}  // namespace engine
