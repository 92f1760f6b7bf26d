#include "input/gaze/GazeTracker.h"

#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "engine/physics/Physics.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/gaze/Crosshair.h"
#include "input/gaze/GazeControls.h"

namespace game {
namespace {

/// Metres by which a thing may lie before the crosshair and still be what that rests on.
constexpr float MOST_BEFORE = 0.3f;
/// In degrees. Keys lie closer together than the lines of a page, and modules farther apart.
constexpr float LEEWAY_ON_KEYS = 0.5f, LEEWAY_ON_PAGES = 2.5f, LEEWAY_ON_MODULES = 4;

}  // namespace

ENGINE_REGISTER(GazeTracker);

// A remote at the hip sees a bomb from below. So what counts is what the eyes see under its crosshair.
Selectable* GazeTracker::SelectableAlong(const engine::Ray& ray) {
    const PlayerController* player = PlayerController::Current();
    const auto surface = Crosshair::SurfaceAlong(ray);
    if (!surface || !player || !player->CameraRig) return nullptr;
    const engine::Vec3 eye = player->GetActiveCenterTransform().Position();
    const engine::Ray sight{eye, glm::normalize(surface->Point - eye)};
    const auto seen = engine::Physics::RaycastAll(sight, RAY_LENGTH, engine::MaskOf(layers::INTERACTIVE));
    // Past a held bomb, the crosshair ends on the wall behind, and a part of the bomb may hide it.
    if (!seen.empty() && seen.front().Distance < glm::distance(eye, surface->Point) - MOST_BEFORE) return nullptr;
    const SelectableArea* area = SelectableArea::AimedAt(sight, seen);
    return area ? area->Selectable.Get() : nullptr;
}

DoubleClick::Aim GazeTracker::Aim() const {
    const engine::Vec3 inDegrees = Owner().Forward() * glm::degrees(1.0f);
    return {inDegrees, LEEWAY_ON_KEYS, [](engine::Vec3 travel, bool isOnModule) {
                return glm::length(travel) >= (isOnModule ? LEEWAY_ON_MODULES : LEEWAY_ON_PAGES);
            }};
}

void GazeTracker::ClearSelection() {
    GazeControls->Deselect();
}

void GazeTracker::OnStep() {
    Selectable* hovered = DoubleClick::Meant(SelectableAlong(Ray()), Aim());
    if (!hovered || DoubleClick::IsIgnored(hovered, Aim())) return ClearSelection();
    if (hovered == GazeControls->CurrentSelectable() || StaysOnCurrent()) return;
    if (QvInputManager::Instance->IsBelowRoot(hovered)) GazeControls->Select(*hovered);
}

bool GazeTracker::StaysOnCurrent() const {
    const Selectable* current = GazeControls->CurrentSelectable();
    if (!current || !current->StickyGaze) return false;
    return std::ranges::any_of(
        std::array{-engine::UP, -engine::RIGHT, engine::RIGHT, engine::UP}, [&](engine::Vec3 aside) {
            return SelectableAlong({Owner().Position() + aside * RayRadius, Owner().Forward()}) == current;
        });
}

}  // namespace game
