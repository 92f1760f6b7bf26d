#include "flow/batching/StaticCombiner.h"

#include "engine/data/TypeOf.h"
#include "engine/render/StaticBatch.h"

namespace game {

ENGINE_REGISTER(ExcludeFromStaticBatch);

void StaticCombiner::CombineStatic(engine::GameObject& root) {
    std::vector<engine::GameObject*> batch;
    AddStaticChildren(root, batch);
    engine::StaticBatch::Combine(batch);
}

void StaticCombiner::AddStaticChildren(const engine::GameObject& go, std::vector<engine::GameObject*>& list) {
    for (engine::GameObject* child : go.Children()) {
        if (child->GetComponent<ExcludeFromStaticBatch>()) continue;
        list.push_back(child);
        AddStaticChildren(*child, list);
    }
}

}  // namespace game
