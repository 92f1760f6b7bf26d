#include "engine/render/StaticBatch.h"

#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"

namespace engine {

void StaticBatch::Combine(const std::vector<GameObject*>& objects) {
    if (!Graphics::IsOpen()) return;
    for (const GameObject* object : objects)
        if (const auto* renderer = object->GetComponent<MeshRenderer>(); renderer && renderer->Mesh)
            Graphics::Prepare(*renderer->Mesh);
}

}  // namespace engine
