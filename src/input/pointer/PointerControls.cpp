#include "input/pointer/PointerControls.h"

#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "input/CrosshairOccluder.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

constexpr float REACH = 1000;

bool IsBelowRoot(const Selectable* node) {
    const Selectable* root = QvInputManager::Instance->RootSelectable();
    while (node && node != root && node->Parent.Get() != node) node = node->Parent;
    return node && node == root;
}

}  // namespace

SelectableManager& PointerControls::Selection() {
    return *QvInputManager::Instance->SelectableManager;
}

bool PointerControls::IsActive() const {
    return QvInputManager::Instance->IsActiveController(this);
}

bool PointerControls::IsDrag(engine::Vec2 travel) {
    return std::max(std::abs(travel.x), std::abs(travel.y)) > LONGEST_CLICK_TRAVEL;
}

PointerControls::Pick PointerControls::PickAt(engine::Vec2 pixel) {
    const PlayerController* player = PlayerController::Current();
    if (!player || !player->CameraRig) return {};
    const engine::Ray ray = player->GetMainCamera().ScreenPointToRay(pixel);
    const auto hit = engine::Physics::Raycast(ray, REACH, engine::MaskOf(layers::INTERACTIVE));
    if (!hit) return {};

    engine::GameObject& object = hit->Collider->Owner();
    if (object.GetComponent<CrosshairOccluder>()) return {.Occluder = &object};
    const auto* area = object.GetComponent<SelectableArea>();
    Selectable* node = area ? area->Selectable.Get() : nullptr;
    return {.Node = IsBelowRoot(node) && node->IsEnabled() ? node : nullptr};
}

void PointerControls::Hover(Selectable* node) {
    if (node == currentSelectable) {
        // A move of the selection may have switched it off under the pointer.
        if (node && node->Highlight && !node->Highlight->IsOn()) node->SetHighlight(true);
        return;
    }
    if (Selectable* old = std::exchange(currentSelectable, node)) old->SetHighlight(false);
    if (node) node->HandleSelect(/*playSound=*/true);
}

void PointerControls::Interact() {
    if (!currentSelectable || !QvInputManager::Instance->RootSelectable()) return;
    // The second half of a double click on a module would hit whichever of its parts is gliding by.
    if (Selection().IsRotatingToFocus() && currentSelectable->IsLeafNode()) return;
    isButtonHeld = true;
    QvInputManager::Instance->Select(currentSelectable);
    Selection().HandleInteract();
}

void PointerControls::InteractEnded() {
    isButtonHeld = false;
    if (Selectable* selected = Selection().GetCurrentSelectable()) selected->OnInteractEnded();
}

void PointerControls::HandleBackButtonPress() {
    if (!IsActive()) return;
    isButtonHeld = false;
    Selection().HandleCancel();
}

TurnLimits PointerControls::CurrentLimits() const {
    constexpr float LEEWAY = 70;
    TurnLimits limits{.MaxPitch = TiltLimitDegrees, .ReversePitch = Selection().StartedOnBackFace()};
    const float yaw = Selection().GetZSpin();
    const bool isRear = Selection().GetActiveFace() == FaceEnum::Rear;
    if (!isButtonHeld || (!isRear && yaw >= 100 && yaw <= 270)) return limits;

    const float face = isRear ? 180 : yaw > 270 ? 360 : 0;
    limits.MinYaw = face - LEEWAY;
    limits.MaxYaw = face + LEEWAY;
    return limits;
}

}  // namespace game
