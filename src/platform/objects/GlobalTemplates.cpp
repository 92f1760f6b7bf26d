#include "platform/objects/GlobalTemplates.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(GlobalTemplates);

void GlobalTemplates::OnCreated() {
    Instance = this;
    engine::World::KeepAcrossScenes(Owner());
}

}  // namespace game
