#include "core/ModuleTouchUI.h"

#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(ModuleTouchUI);

}  // namespace game
