#include "platform/objects/SceneTemplates.h"

#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(SceneTemplates);

void SceneTemplates::OnCreated() {
    Instance = this;
}

}  // namespace game
