#include "flow/rooms/PostGameRoom.h"

#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/states/GameplayState.h"
#include "menus/panels/ResultPanel.h"
#include "progress/RecordManager.h"

namespace game {

ENGINE_REGISTER(PostGameRoom);

void PostGameRoom::ShowResult(OnDismissEvent onDismiss) {
    const GameRecord& record = *RecordManager::Instance().GetCurrentRecord();
    const engine::Ptr lights = GetComponent<LightmapRoom>();
    if (record.Result == GameResultEnum::Defused)
        lights->SetConfig(lights->DefaultLightingConfig);
    else
        lights->SetConfig(LIGHTS_EXPLODED_NAME, /*isOverride=*/false);
    ResultPanel->Show(record, *SceneManager::Instance->GameplayState->Mission, std::move(onDismiss));
}

}  // namespace game
