#include "modules/parts/ModuleLayout.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/scene/PrototypeCheck.h"
#include "input/QvInputManager.h"

namespace game {

const bool CHECKS_MODULE_LAYOUT = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    if (const auto* layout = object.GetComponent<ModuleLayout>())
        engine::RequireReference(!layout->SelectableAssignments.empty(), "ModuleLayout", "SelectableAssignments");
});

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
