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
#include "input/pointer/DoubleClick.h"

namespace game {
namespace {

/// Metres by which a thing may lie before the crosshair and still be what that rests on.
constexpr float MOST_BEFORE = 0.3f;

bool IsUnderRoot(const Selectable* node) {
    while (node && node != QvInputManager::Instance->RootSelectable()) node = node->Parent;
    return node;
}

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

void GazeTracker::ClearSelection() {
    GazeControls->Deselect();
    currentSelectable = nullptr;
}

void GazeTracker::NotePress(Selectable& node) {
    // Else a slow ray that keeps tapping would never get away from the key.
    if (&node != lastPressed || !RestsAtLastPress()) pressDirection = Owner().Forward();
    lastPressed = &node;
    pressedUntil = engine::Time::RealNow() + DoubleClick::LONGEST_SECONDS;
}

bool GazeTracker::RestsAtLastPress() const {
    if (!lastPressed || engine::Time::RealNow() >= pressedUntil) return false;
    // A hand that trembles must not get at what a module brings. But from one key to the next it is not far.
    const float tremor = lastPressed->FocusOnInteraction ? 4 : 0.5f;  // degrees
    return engine::Angle(pressDirection, Owner().Forward()) < tremor;
}

void GazeTracker::OnStep() {
    // A second tap on a module works nothing that the first has brought, nor the module beside it.
    if (RestsAtLastPress() && lastPressed->FocusOnInteraction) return ClearSelection();
    Selectable* hovered = SelectableAlong(Ray());
    if (hovered && RestsAtLastPress()) {
        // A part of what the tap has brought.
        if (hovered->Parent == lastPressed && !hovered->FocusOnInteraction) return ClearSelection();
        // A key that sinks shows its neighbour, and a wire that is cut the one behind it.
        if (hovered->Parent == lastPressed->Parent && lastPressed->IsSelectableAreaActive()) hovered = lastPressed;
    }
    if (!hovered) return ClearSelection();
    if (hovered == currentSelectable || StaysOnCurrent() || !IsUnderRoot(hovered)) return;
    currentSelectable = hovered;
    GazeControls->Select(*hovered);
}

bool GazeTracker::StaysOnCurrent() const {
    if (!currentSelectable || !currentSelectable->StickyGaze) return false;
    return std::ranges::any_of(
        std::array{-engine::UP, -engine::RIGHT, engine::RIGHT, engine::UP}, [this](engine::Vec3 aside) {
            return SelectableAlong({Owner().Position() + aside * RayRadius, Owner().Forward()}) == currentSelectable;
        });
}

}  // namespace game
