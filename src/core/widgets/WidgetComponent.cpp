#include "core/widgets/WidgetComponent.h"

#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(WidgetComponent);

}  // namespace game
