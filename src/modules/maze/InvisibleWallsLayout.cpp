#include "modules/maze/InvisibleWallsLayout.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "modules/parts/KeypadButton.h"

namespace game {

ENGINE_REGISTER(InvisibleWallsLayout);

void InvisibleWallsLayout::ShowScreen(bool on) const {
    ScreenOn->SetActive(on);
    ScreenOff->SetActive(!on);
}

}  // namespace game
