#include "engine/render/ShadowFocus.h"

#include "engine/data/TypeOf.h"

namespace engine {

ENGINE_REGISTER(ShadowFocus);

}  // namespace engine
