#include "core/widgets/Widget.h"

#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(Widget);

}  // namespace game
