#pragma once

// The library that mods are built against. It holds no game logic and knows only the engine. Its components carry
// handler fields: the mod fills some for the game to call, and the game's adapters fill the others, which the mod
// reaches through the component's methods. While no game has filled a field, its method answers with a default: zero,
// false or empty unless the method says otherwise. Names, field order and enumeration numbers must never change.

#include "mods/api/JxAudio.h"
#include "mods/api/JxBomb.h"
#include "mods/api/JxBombInfo.h"
#include "mods/api/JxBombModule.h"
#include "mods/api/JxGameCommands.h"
#include "mods/api/JxGameInfo.h"
#include "mods/api/JxGamepad.h"
#include "mods/api/JxGeneratorSetting.h"
#include "mods/api/JxHoldable.h"
#include "mods/api/JxMaterialInfo.h"
#include "mods/api/JxMission.h"
#include "mods/api/JxModSettings.h"
#include "mods/api/JxNeedyModule.h"
#include "mods/api/JxRoom.h"
#include "mods/api/JxSelectable.h"
#include "mods/api/JxService.h"
#include "mods/api/JxSoundOverride.h"
#include "mods/api/JxWidget.h"

namespace game {

inline constexpr const char* JX_FRAMEWORK_VERSION = "1.0.0.0";

}  // namespace game
