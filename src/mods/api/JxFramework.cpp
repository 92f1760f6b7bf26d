#include "mods/api/JxFramework.h"

#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(JxAudio);
ENGINE_REGISTER(JxBomb);
ENGINE_REGISTER(JxBombFace);
ENGINE_REGISTER(JxBombInfo);
ENGINE_REGISTER(JxBombModule);
ENGINE_REGISTER(JxGameCommands);
ENGINE_REGISTER(JxGameInfo);
ENGINE_REGISTER(JxGamepad);
ENGINE_REGISTER(JxGameplayRoom);
ENGINE_REGISTER(JxHighlightable);
ENGINE_REGISTER(JxHoldable);
ENGINE_REGISTER(JxHoldableSpawnPoint);
ENGINE_REGISTER(JxMaterialInfo);
ENGINE_REGISTER(JxModSettings);
ENGINE_REGISTER(JxModuleBacking);
ENGINE_REGISTER(JxNeedyModule);
ENGINE_REGISTER(JxRoom);
ENGINE_REGISTER(JxSelectable);
ENGINE_REGISTER(JxService);
ENGINE_REGISTER(JxSetupRoom);
ENGINE_REGISTER(JxSoundOverride);
ENGINE_REGISTER(JxStatusLightParent);
ENGINE_REGISTER(JxWidget);

}  // namespace game
