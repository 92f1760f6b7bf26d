#include "flow/lighting/ShadowInfo.h"

#include "engine/data/TypeOf.h"
#include "engine/render/Light.h"

namespace game {

ENGINE_REGISTER(ShadowInfo);

}  // namespace game
