#include "modules/maze/InvisibleWallsLayout.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/scene/PrototypeCheck.h"
#include "modules/parts/KeypadButton.h"

namespace game {

ENGINE_REGISTER(InvisibleWallsLayout);

const bool CHECKS_MAZE_LAYOUT = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    if (const auto* layout = object.GetComponent<InvisibleWallsLayout>())
        engine::RequireReference(!layout->ButtonAssignments.empty(), "InvisibleWallsLayout", "ButtonAssignments");
});

void InvisibleWallsLayout::ShowScreen(bool on) const {
    ScreenOn->SetActive(on);
    ScreenOff->SetActive(!on);
}

}  // namespace game
