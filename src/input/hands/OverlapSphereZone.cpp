#include "input/hands/OverlapSphereZone.h"

#include <set>

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace game {
namespace {

/// Metres that a hand may go through a page, and from which on it is seen to come.
constexpr float THROUGH = 0.02f, IN_SIGHT = 0.04f;
/// Metres behind a hit area at which the ball is still on it.
constexpr float ON_AREA = 0.002f;

/// What has only one side to read, and shows it along its own y.
FloatingHoldable* PagesAround(const SelectableArea& area) {
    auto* holdable = area.Selectable->GetComponentInParent<FloatingHoldable>();
    return holdable && holdable->RestrictRotation ? holdable : nullptr;
}

}  // namespace

ENGINE_REGISTER(OverlapSphereZone);

engine::GameObject* OverlapSphereZone::GetFloatingHoldableGO() const {
    auto touches = FindTouches(Radius);
    std::erase_if(touches, [](const Touch& touch) {
        const auto* holdable = touch.Area->Selectable->GetComponent<FloatingHoldable>();
        return !holdable || holdable->IgnoreMotionControls;
    });
    const Selectable* found = Nearest(touches);
    return found ? &found->Owner() : nullptr;
}

Selectable* OverlapSphereZone::GetSelectable() const {
    // A hand may have gone round to the back since it was last asked.
    const std::int64_t frame = engine::Time::FrameCount();
    if (frame > std::exchange(lastFrameAsked, frame) + 1) reachedFromFront.clear();
    auto touches = FindTouches(Radius + IN_SIGHT);
    LiftToPages(touches);
    std::erase_if(touches, [this](const Touch& touch) {
        return !touch.Area->IsActive() || !touch.Area->IsActiveAndEnabled() ||
               touch.Area->Selectable->GetComponent<FloatingHoldable>() ||
               glm::distance(touch.Collider->ClosestPoint(touch.Point), touch.Point) > Radius;
    });
    return Nearest(touches);
}

std::vector<OverlapSphereZone::Touch> OverlapSphereZone::FindTouches(float reach) const {
    const engine::Vec3 center = Owner().Position();
    std::vector<Touch> touches;
    engine::Physics::OverlapSphere(center, reach, engine::MaskOf(layers::INTERACTIVE), hitColliders);
    for (const engine::Collider* collider : hitColliders) {
        const auto* area = collider->GetComponent<SelectableArea>();
        if (area && area->Selectable) touches.push_back({area, collider, center});
    }
    return touches;
}

void OverlapSphereZone::LiftToPages(std::vector<Touch>& touches) const {
    const auto depthBehind = [](engine::Vec3 place, const Touch& touch, const FloatingHoldable& pages) {
        return glm::dot(place - touch.Point, pages.Owner().Up());
    };
    const auto isInFront = [&](const Touch& touch, const FloatingHoldable& pages) {
        const engine::Vec3 behind = touch.Collider->WorldBounds().Center - pages.Owner().Up();
        return depthBehind(touch.Collider->ClosestPoint(behind), touch, pages) < ON_AREA;
    };
    std::set<FloatingHoldable*> near, reached;
    for (const Touch& touch : touches) {
        FloatingHoldable* pages = PagesAround(*touch.Area);
        if (!pages) continue;
        near.insert(pages);
        const bool isPart = &touch.Area->Selectable->Owner() != &pages->Owner();
        if (isPart && isInFront(touch, *pages)) reached.insert(pages);
    }
    for (FloatingHoldable* pages : reachedFromFront)
        if (near.contains(pages)) reached.insert(pages);
    reachedFromFront.assign(reached.begin(), reached.end());

    std::erase_if(touches, [&](Touch& touch) {
        FloatingHoldable* pages = PagesAround(*touch.Area);
        if (!pages) return false;
        const float depth = depthBehind(touch.Collider->WorldBounds().Center, touch, *pages);
        touch.Point += pages->Owner().Up() * std::clamp(depth, 0.0f, THROUGH);
        return !reached.contains(pages);
    });
}

Selectable* OverlapSphereZone::Nearest(const std::vector<Touch>& touches) const {
    Selectable* nearest = nullptr;
    std::pair<float, float> shortest;
    for (const auto& [area, collider, point] : touches) {
        // Between two areas that it is inside of, their middles decide.
        const std::pair distance(
            area->Core ? area->DistanceToCore(point) : glm::distance(collider->ClosestPoint(point), point),
            glm::distance(collider->WorldBounds().Center, point));
        if (nearest && distance >= shortest) continue;
        nearest = area->Selectable;
        shortest = distance;
    }
    return nearest;
}

}  // namespace game
