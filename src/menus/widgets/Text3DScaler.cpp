#include "menus/widgets/Text3DScaler.h"

#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(Text3DScaler);

}  // namespace game
