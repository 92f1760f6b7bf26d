#include "modules/parts/ModuleLayout.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "input/QvInputManager.h"

namespace game {

ModuleLayout& ModuleLayout::Choose(ModuleLayout& touchLayout, ModuleLayout& defaultLayout) {
    const bool isTouch = QvInputManager::CurrentControlType() == ControlType::Touch;
    ModuleLayout& kept = isTouch ? touchLayout : defaultLayout;
    engine::Destroy(&(isTouch ? defaultLayout : touchLayout).Owner());
    kept.AssignSelectables();
    return kept;
}

void ModuleLayout::AssignSelectables() const {
    for (const auto& [index, selectable] : SelectableAssignments) {
        ParentModuleSelectable->Children.at(index) = selectable;
        selectable->Parent = ParentModuleSelectable;
    }
}

}  // namespace game
