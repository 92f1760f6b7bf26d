#include "core/interaction/SelectableArea.h"

#include <glm/gtx/closest_point.hpp>

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Mesh.h"

namespace game {
namespace {

using engine::Vec3;

/// Metres from an edge of a core within which a ray is on it: of two that it is on, the one in front counts.
constexpr float ON_CORE = 0.0005f;

float GapBetween(const engine::Ray& ray, const engine::MeshRenderer& core) {
    const auto asSeenAlongRay = [&](std::uint32_t vertex) {
        const Vec3 offset = core.Owner().TransformPoint(core.Mesh->Vertices()[vertex].Position) - ray.Origin;
        return offset - ray.Direction * glm::dot(offset, ray.Direction);
    };
    float gap = engine::Physics::ANY_DISTANCE;
    for (const engine::Mesh::Indices& corners : core.Mesh->Submeshes()) {
        for (std::size_t i = 0; i < corners.size(); ++i) {
            const Vec3 from = asSeenAlongRay(corners[i]), to = asSeenAlongRay(corners[i % 3 == 2 ? i - 2 : i + 1]);
            if (from != to) gap = std::min(gap, glm::length(glm::closestPointOnLine(Vec3(0), from, to)));
        }
    }
    return std::max(gap, ON_CORE);
}

/// Seen from the side, an area reaches over a part of its neighbour. So of these areas, the nearest relative of what
/// shows counts.
SelectableArea* AreaOfWhatShows(const engine::Ray& ray, const std::vector<SelectableArea*>& areas) {
    const engine::Renderer* seen = engine::Renderer::FirstAlong(ray);
    for (const engine::GameObject* object = seen ? &seen->Owner() : nullptr; object; object = object->Parent()) {
        const auto* node = object->GetComponent<Selectable>();
        if (node && !node->Parent) break;  // the room, in which the bomb is a guest
        const auto relative = std::ranges::find_if(
            areas, [object](const SelectableArea* area) { return area->Selectable->Owner().IsInside(*object); });
        if (relative != areas.end()) return *relative;
        if (node && node->IsSelectableAreaActive()) return node->SelectableArea;
        if (object->GetComponent<FloatingHoldable>()) return nullptr;  // it hides what lies behind it
    }
    return areas.front();
}

}  // namespace

ENGINE_REGISTER(SelectableArea);

SelectableArea* SelectableArea::AimedAt(const engine::Ray& ray, const std::vector<engine::RaycastHit>& hits) {
    std::vector<SelectableArea*> areas;
    for (const engine::RaycastHit& hit : hits) {
        auto* area = hit.Collider->GetComponent<SelectableArea>();
        if (!area || !area->Selectable) break;
        areas.push_back(area);
    }
    SelectableArea* aimedAt = areas.empty() ? nullptr : AreaOfWhatShows(ray, areas);
    if (!aimedAt || !aimedAt->Core) return aimedAt;
    return std::ranges::min(areas, {}, [&ray](const SelectableArea* area) {
        return area->Core ? GapBetween(ray, *area->Core) : engine::Physics::ANY_DISTANCE;
    });
}

float SelectableArea::DistanceToCore(Vec3 point) const {
    return GapBetween({point, Vec3(0)}, *Core);  // a ray that goes nowhere flattens nothing
}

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
