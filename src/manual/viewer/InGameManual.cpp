#include "manual/viewer/InGameManual.h"

#include "engine/Engine.h"
#include "manual/viewer/InteractiveManual.h"

namespace game {

ENGINE_REGISTER(InGameManual);

void InGameManual::OnCreated() {
    InteractiveManual = &engine::Instantiate(*InteractiveManualTemplate, &Owner());
}

}  // namespace game
