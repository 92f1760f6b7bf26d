#include "menus/hud/InvisibleButton.h"

#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(InvisibleButton);

}  // namespace game
