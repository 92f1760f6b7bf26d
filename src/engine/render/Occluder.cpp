#include "engine/render/Occluder.h"

#include "engine/data/TypeOf.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(Occluder);

}  // namespace engine
