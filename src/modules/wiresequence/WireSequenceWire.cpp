#include "modules/wiresequence/WireSequenceWire.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(WireSequenceWire);

}  // namespace game
