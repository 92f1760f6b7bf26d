#include "modules/prototypes/PrototypeBench.h"

#include "core/BombComponent.h"
#include "core/generation/BombGenerator.h"
#include "engine/Engine.h"
#include "flow/states/GameplayState.h"

namespace game {

ENGINE_REGISTER(PrototypeBench);

void PrototypeBench::OnCreated() {
    BombGenerator& generator = NeedComponent<BombGenerator>();
    for (BombComponent* module : Modules) {
        generator.AddTemplate(module->Name(), module);
        Mission.GeneratorSetting.ComponentPools.push_back({.Count = 1, .ModTypes = {module->Name()}});
    }
    Mission.ID = GameplayState::CUSTOM_MISSION_ID;
    GameplayState::ChooseCustomMission(Mission, GameplayState::BombSeedToUse);
}

}  // namespace game
