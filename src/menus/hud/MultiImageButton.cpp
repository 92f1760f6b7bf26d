#include "menus/hud/MultiImageButton.h"

#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(MultiImageButton);

}  // namespace game
