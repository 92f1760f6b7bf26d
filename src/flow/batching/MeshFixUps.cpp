#include "flow/batching/MeshFixUps.h"

#include <fmt/format.h>

#include "engine/data/TypeOf.h"
#include "engine/log/Console.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Mesh.h"

namespace game {
namespace {

engine::Mesh* OwnMeshOf(const engine::Component& component) {
    auto* renderer = component.GetComponent<engine::MeshRenderer>();
    return renderer && renderer->Mesh ? &renderer->OwnMesh() : nullptr;
}

}  // namespace

ENGINE_REGISTER(ForceCenteredUVs);
ENGINE_REGISTER(InvertNormals);

void ForceCenteredUVs::OnCreated() {
    if (engine::Mesh* mesh = OwnMeshOf(*this))
        for (engine::Vertex& vertex : mesh->EditVertices()) vertex.Uv = {0.5f, 0.5f};
}

void ForceCenteredUVs::PrintExistingUVS() {
    engine::Console::Log("Printing existing UVs...");
    if (const engine::Mesh* mesh = OwnMeshOf(*this))
        for (const engine::Vertex& vertex : mesh->Vertices())
            engine::Console::Log(fmt::format("({}, {})", vertex.Uv.x, vertex.Uv.y));
}

void InvertNormals::OnCreated() {
    engine::Mesh* mesh = OwnMeshOf(*this);
    if (!mesh) return;
    for (engine::Vertex& vertex : mesh->EditVertices()) vertex.Normal = -vertex.Normal;
    for (engine::Mesh::Indices& indices : mesh->EditSubmeshes())
        for (std::size_t first = 0; first + 2 < indices.size(); first += 3)
            std::swap(indices[first], indices[first + 1]);
}

}  // namespace game
