#include "engine/render/Occluder.h"

#include "engine/data/TypeOf.h"

namespace engine {

ENGINE_REGISTER(Occluder);

}  // namespace engine
