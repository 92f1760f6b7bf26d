#include "input/pointer/TouchControls.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "flow/SceneManager.h"
#include "flow/rooms/Room.h"
#include "flow/states/SetupState.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/pointer/TouchInputCapture.h"
#include "manual/web/WebManual.h"

namespace game {
namespace {

using engine::Input;
using engine::MouseButton;
using engine::Vec2;

bool IsOnScreen(Vec2 pixel) {
    return pixel == glm::clamp(pixel, Vec2(0), engine::Screen::Size());
}

bool IsFocusedOnPartOf(const FloatingHoldable& held, const Selectable* parent) {
    while (parent && parent->IsPassThrough) parent = parent->Parent;
    return parent && &parent->Owner() != &held.Owner();
}

}  // namespace

ENGINE_REGISTER(TouchControls);
ENGINE_REGISTER(TouchInputCapture);

TouchControls* TouchControls::Find() {
    const QvInputManager* input = QvInputManager::Instance;
    return input ? dynamic_cast<TouchControls*>(input->Scheme(ControlType::Touch)) : nullptr;
}

void TouchControls::OnCreated() {
    engine::Application::OnPause.Add(this, [this](bool paused) {
        if (paused && press) press->IsDragging = false;
    });
}

void TouchControls::OnStep() {
    if (!IsActive()) {
        if (Input::WentUp(MouseButton::Left) || Input::WentUp(MouseButton::Right))
            QvInputManager::Instance->SetControlType(ControlType::Mouse);
        return;
    }
    if (!IsInteractionAllowed) {
        press.reset();
        return Hover(nullptr);
    }
    if (isButtonHeld && !press) InteractEnded();

    FollowFinger();
    const bool isPointing =
        Input::Touches().size() == 1 && (press ? !press->IsDragging : inputCapture->IsPointerDown());
    const Pick pick = isPointing ? PickAt(position) : Pick{};
    Hover(pick.Node);
    TurnHeldObject();
    WithZoom([] { Selection().HandleFaceSelection(); });

    if (inputCapture->IsPointerDown()) BeginPress(pick);
    if (inputCapture->IsPointerUp() && press) EndPress();
    if (Input::WentDown(engine::Key::Escape)) HandleSystemBackButton();
}

void TouchControls::FollowFinger() {
    if (IsOnScreen(Input::PointerPosition())) position = Input::PointerPosition();
    if (!press || press->HasTravelled || !engine::Pointer::IsDrag(position - press->Origin)) return;
    press->HasTravelled = true;
    press->IsDragging = !press->StartedOnLeaf && Selection().GetCurrentParent();
}

void TouchControls::TurnHeldObject() {
    SelectableManager& selection = Selection();
    const FloatingHoldable* held = selection.GetCurrentFloatingHoldable();
    const HeldPose pose = HeldPose::Of(selection);
    const bool isFree = held && held->CanBeRotated && !IsFocusedOnPartOf(*held, selection.GetCurrentParent());
    if (!isFree || selection.IsRotatingToFocus()) {
        TouchRotation.Forget();
        if (!selection.IsRotatingToFocus() && !(held && held->CanBeRotated))
            selection.SetControlsRotation(selection.GetBaseHeldObjectTransform()->Rotation());
    } else if (press && press->IsDragging) {
        TouchRotation.Update(position, pose, CurrentLimits()).ApplyTo(selection);
    } else {
        TouchRotation.Settle(pose, CurrentLimits()).ApplyTo(selection);
    }
}

void TouchControls::BeginPress(const Pick& pick) {
    const Selectable* parent = Selection().GetCurrentParent();
    const bool isOnOccluder =
        parent && pick.Occluder &&
        std::ranges::count(parent->TouchOccluders, pick.Occluder, &engine::Ptr<engine::GameObject>::Get);
    const bool isOnLeaf = pick.Node && pick.Node->IsLeafNode();
    press = {position, pick.Node, parent && parent->IsLeafParent() && (isOnLeaf || isOnOccluder)};
    if (pick.Node && pick.Node->HasInteractEnded) Interact();
}

void TouchControls::EndPress() {
    const Press ended = *std::exchange(press, std::nullopt);
    Selectable* node = CurrentSelectable();
    // A swipe across a module must not cut the wire on which it happens to end.
    const bool isTap = node && !node->HasInteractEnded && (!ended.HasTravelled || node == ended.First);
    if (isTap && !isButtonHeld) WithZoom([this] { Interact(); });
    InteractEnded();
}

void TouchControls::HandleSystemBackButton() {
    const SetupState* setup = SceneManager::Instance ? SceneManager::Instance->SetupState.Get() : nullptr;
    if (setup && setup->WebManual && setup->WebManual->IsActiveAndEnabled())
        return setup->WebManual->ExitInGameManualMode();

    const Selectable* parent = Selection().GetCurrentParent();
    Room* room = SceneManager::Instance ? SceneManager::Instance->CurrentRoom() : nullptr;
    if (!room || !room->MainMenu || (parent && parent != QvInputManager::Instance->RootSelectable()))
        HandleBackButtonPress();
    else
        room->ShowMenu();
}

void TouchControls::HandleBackButtonPress() {
    if (!IsActive()) return;
    WithZoom([this] { PointerControls::HandleBackButtonPress(); });
    engine::Audio::PlayAt("selectiontick", Owner().Position());
}

void TouchControls::TiltBy(float degrees) {
    TouchRotation.SetRemaining({.Pitch = Selection().StartedOnBackFace() ? -degrees : degrees});
}

void TouchControls::WithZoom(const std::function<void()>& move) {
    const Selectable* before = Selection().GetCurrentParent();
    move();
    if (const Selectable* after = Selection().GetCurrentParent(); after && after != before)
        SetZoom(after->DefaultZoom, /*zoomHeld=*/false);
}

void TouchControls::SetZoom(float zoomLevel, bool zoomHeld) {
    if (PlayerController* player = PlayerController::Current()) player->CameraRig->SetZoomLevel(zoomLevel, zoomHeld);
}

}  // namespace game
