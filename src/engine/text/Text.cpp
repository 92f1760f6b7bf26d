#include "engine/text/Text.h"

#include "engine/data/TypeOf.h"

namespace engine {

ENGINE_REGISTER(Text);

}  // namespace engine
