#include "input/pointer/PointerControls.h"

#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "input/CrosshairOccluder.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/pointer/DoubleClick.h"

namespace game {
namespace {

constexpr float REACH = 1000;

}  // namespace

SelectableManager& PointerControls::Selection() {
    return *QvInputManager::Instance->SelectableManager;
}

bool PointerControls::IsActive() const {
    return QvInputManager::Instance->IsActiveController(this);
}

PointerControls::Pick PointerControls::PickAt(engine::Vec2 pixel) {
    const PlayerController* player = PlayerController::Current();
    if (!player || !player->CameraRig) return {};
    const engine::Ray ray = player->GetMainCamera().ScreenPointToRay(pixel);
    const auto hits = engine::Physics::RaycastAll(ray, REACH, engine::MaskOf(layers::INTERACTIVE));
    if (hits.empty()) return {};

    engine::GameObject& object = hits.front().Collider->Owner();
    if (object.GetComponent<CrosshairOccluder>()) return {.Occluder = &object};
    const SelectableArea* area = SelectableArea::AimedAt(ray, hits);
    Selectable* node = area ? area->Selectable.Get() : nullptr;
    return {.Node = QvInputManager::Instance->IsBelowRoot(node) && node->IsEnabled() ? node : nullptr};
}

void PointerControls::Hover(Selectable* node) {
    node = DoubleClick::Meant(node);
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
    const bool isPart = currentSelectable->IsLeafNode() && !currentSelectable->FocusOnInteraction;
    if ((isPart && Selection().IsRotatingToFocus()) || DoubleClick::IsIgnored(currentSelectable)) return;
    DoubleClick::NotePress(currentSelectable);
    isButtonHeld = true;
    QvInputManager::Instance->Select(currentSelectable);
    if (currentSelectable) Selection().HandleInteract();  // its module may just have gone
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
    TurnLimits limits{.MaxPitch = TiltLimitDegrees, .ReversePitch = Selection().StartedOnBackFace()};
    if (isButtonHeld) limits.KeepFaceInSight(Selection());
    return limits;
}

}  // namespace game
