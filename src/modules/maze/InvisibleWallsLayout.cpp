#include "modules/maze/InvisibleWallsLayout.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "modules/maze/InvisibleWallsComponent.h"
#include "modules/parts/KeypadButton.h"

namespace game {

ENGINE_REGISTER(InvisibleWallsLayout);

void InvisibleWallsLayout::Init() {
    for (const auto& [index, button] : ButtonAssignments) ParentModule->Buttons.at(index) = button;
    for (const auto& [index, selectable] : SelectableAssignments) {
        ParentModuleSelectable->Children.at(index) = selectable;
        selectable->Parent = ParentModuleSelectable;
    }
    ParentModule->InitButtons();
}

}  // namespace game
