#include "core/StatusLightParent.h"

#include "core/StatusLight.h"
#include "engine/Engine.h"
#include "platform/objects/SceneTemplates.h"

namespace game {

ENGINE_REGISTER(StatusLightParent);

void StatusLightParent::OnCreated() {
    const engine::GameObject& lamp = engine::Instantiate(*SceneTemplates::Instance->StatusLightTemplate, &Owner());
    StatusLight = &lamp.NeedComponent<game::StatusLight>();
}

}  // namespace game
