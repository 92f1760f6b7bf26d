#include "engine/render/light/ShadowFocus.h"

#include "engine/data/TypeOf.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(ShadowFocus);

}  // namespace engine
