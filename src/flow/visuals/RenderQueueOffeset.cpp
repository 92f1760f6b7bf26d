#include "flow/visuals/RenderQueueOffeset.h"

#include "engine/Engine.h"
#include "engine/render/assets/Material.h"

namespace game {
namespace {

const engine::Logger renderQueueOffesetLog("RenderQueueOffeset");

}  // namespace

ENGINE_REGISTER(RenderQueueOffeset);
ENGINE_REGISTER(ExcludeFromRenderQueueOffset);
ENGINE_REGISTER(SortingLayerExposed);

void RenderQueueOffeset::OnCreated() {
    renderer = &NeedComponent<engine::Renderer>();
    if (const std::size_t count = renderer->Materials.size(); count > 1)
        renderQueueOffesetLog.Warn(
            "RenderQueueOffset does not support multiple materials. {0} has {1} sharedMaterials.", Name(), count);
    if (const engine::MaterialPtr material = renderer->SharedMaterial()) baseRenderQueue = material->RenderOrder;
}

// In every frame, since the renderer may have been given another material.
void RenderQueueOffeset::OnLateStep() {
    renderer->OwnMaterial().RenderOrder = baseRenderQueue + Offset + TemporaryOffset;
}

}  // namespace game
