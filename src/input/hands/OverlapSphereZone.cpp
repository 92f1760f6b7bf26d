#include "input/hands/OverlapSphereZone.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace game {

ENGINE_REGISTER(OverlapSphereZone);

engine::GameObject* OverlapSphereZone::GetFloatingHoldableGO() const {
    const Selectable* found = Nearest([](const SelectableArea& area) {
        const auto* holdable = area.Selectable->GetComponent<FloatingHoldable>();
        return holdable && !holdable->IgnoreMotionControls;
    });
    return found ? &found->Owner() : nullptr;
}

Selectable* OverlapSphereZone::GetSelectable() const {
    return Nearest([](const SelectableArea& area) {
        return area.IsActive() && area.IsActiveAndEnabled() && !area.Selectable->GetComponent<FloatingHoldable>();
    });
}

Selectable* OverlapSphereZone::Nearest(bool (*counts)(const SelectableArea&)) const {
    const engine::Vec3 center = Owner().Position();
    Selectable* nearest = nullptr;
    std::pair<float, float> shortest;
    engine::Physics::OverlapSphere(center, Radius, engine::MaskOf(layers::INTERACTIVE), hitColliders);
    for (const engine::Collider* collider : hitColliders) {
        const auto* area = collider->GetComponent<SelectableArea>();
        if (!area || !area->Selectable || !counts(*area)) continue;
        // Between two areas that it is inside of, their middles decide.
        const std::pair distance(
            area->Core ? area->DistanceToCore(center) : glm::distance(collider->ClosestPoint(center), center),
            glm::distance(collider->WorldBounds().Center, center));
        if (nearest && distance >= shortest) continue;
        nearest = area->Selectable;
        shortest = distance;
    }
    return nearest;
}

}  // namespace game
