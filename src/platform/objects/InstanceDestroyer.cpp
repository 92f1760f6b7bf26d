#include "platform/objects/InstanceDestroyer.h"

#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(InstanceDestroyer);

InstanceDestroyer& InstanceDestroyer::AddObjectToDestroy(engine::GameObject& go, std::shared_ptr<const void> obj) {
    return AddObjectToDestroy(go, std::vector{std::move(obj)});
}

void InstanceDestroyer::OnDestroyed() {
    for (auto& object : ObjectsToCleanUp) object.reset();
    ObjectsToCleanUp.clear();
}

}  // namespace game
