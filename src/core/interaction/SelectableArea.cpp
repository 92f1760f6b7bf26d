#include "core/interaction/SelectableArea.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"

namespace game {

ENGINE_REGISTER(SelectableArea);

void SelectableArea::OnCreated() {
    for (engine::Collider* collider : Owner().GetComponents<engine::Collider>())
        if (std::ranges::find(Colliders, collider, &engine::Ptr<engine::Collider>::Get) == Colliders.end())
            Colliders.push_back(collider);
}

void SelectableArea::Switch(bool active) {
    isActive = active;
    if (Selectable) Selectable->ToggleHighlightScanlineActive(active);
    for (engine::Collider* collider : Colliders) {
        if (!collider) continue;
        collider->SetEnabled(active);
        auto* area = collider->GetComponent<SelectableArea>();
        if (area && area->isActive != active) area->Switch(active);
    }
}

}  // namespace game
