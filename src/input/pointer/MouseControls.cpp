#include "input/pointer/MouseControls.h"

#include "core/GameEvents.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/ui/Pointer.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/pointer/QvMouseCursor.h"
#include "menus/hud/NonVRHUD.h"

namespace game {
namespace {

using engine::Input;
using engine::Key;
using engine::Screen;
using engine::Vec2;
using enum engine::MouseButton;

constexpr float LONGEST_CLICK_SECONDS = 0.3f;
/// Tilted to within this many degrees of the limit, the object stays: its top or bottom is being read.
constexpr float STICKY_ANGLE = 25;
/// The hint of an edge begins to show this many band widths from it.
constexpr float HINT_REACH = 2.5f;

float BandWidth() {
    return MouseControls::SCREEN_BOUNDARY_PERCENT * Screen::Size().y;
}

float HintAt(float pixelsFromEdge) {
    return pixelsFromEdge < BandWidth() ? 1 : pixelsFromEdge < HINT_REACH * BandWidth() ? 0.5f : 0;
}

/// From -1 to 1, right and up.
Vec2 PointerFromMiddle() {
    return Input::PointerPosition() / Screen::Size() * 2.0f - 1.0f;
}

}  // namespace

ENGINE_REGISTER(MouseControls);

void MouseControls::OnCreated() {
    nonVRHUD = &engine::Instantiate(*NonVRHUDTemplate);
    engine::World::KeepAcrossScenes(nonVRHUD->Owner());
    GameEvents::OnGameStateChange.Add(
        this, [this](SceneManager::State state) { AllowViewRotation = state != SceneManager::State::ModManager; });
}

void MouseControls::OnDestroyed() {
    if (nonVRHUD) engine::Destroy(&nonVRHUD->Owner());
}

void MouseControls::OnDisabled() {
    ShowEdgeHints(false);
}

void MouseControls::Enable() {
    Cursor->EnableCursor();
}

void MouseControls::Disable() {
    Cursor->DisableCursor();
    Hover(nullptr);
    ShowEdgeHints(false);
    if (std::exchange(grip, std::nullopt)) rotation.Stop(HeldPose::Of(Selection()));
    rotation.Forget();
    viewRotMode = false;
    glance = {};
    if (isButtonHeld) InteractEnded();
}

bool MouseControls::MenuActionPressed() const {
    const AbstractControls* gamepad = QvInputManager::Instance->Scheme(ControlType::Gamepad);
    return gamepad && gamepad->MenuActionPressed();
}

bool MouseControls::IsOnEdge() {
    const Vec2 margin = glm::min(Input::PointerPosition(), Screen::Size() - Input::PointerPosition());
    return Input::IsPointerInside() && std::min(margin.x, margin.y) < BandWidth();
}

void MouseControls::OnStep() {
    if (!IsActive()) {
        if (Input::WentUp(Left) || Input::WentUp(Right)) QvInputManager::Instance->SetControlType(ControlType::Mouse);
        return;
    }
    if (grip && engine::Pointer::IsDrag(Input::PointerPosition() - grip->Origin)) grip->HasTravelled = true;
    Hover(CanPick() ? PickAt(Input::PointerPosition()).Node : nullptr);
    TurnHeldObject();
    Selection().HandleFaceSelection();
    HandleViewRotation();
    HandleButtons();
    ShowCursor();
}

bool MouseControls::CanPick() const {
    if (!Input::IsPointerInside() || engine::Pointer::IsOverInterface()) return false;
    return !viewRotMode && !(AllowViewRotation && IsOnEdge()) && !(grip && grip->HasTravelled);
}

void MouseControls::TurnHeldObject() {
    const HeldPose pose = HeldPose::Of(Selection());
    if (Selection().IsRotatingToFocus()) {
        rotation.Forget();
    } else if (grip && (grip->IsBackWhenShort || grip->HasTravelled)) {
        rotation.Update(Input::PointerPosition(), pose, CurrentLimits()).ApplyTo(Selection());
    } else if (const FloatingHoldable* held = Selection().GetCurrentFloatingHoldable();
               held && held->RestrictRotation) {
        // It has nothing on its back, and swings round to face the player again.
        rotation.Forget();
        rotation.SetRemaining({.Yaw = -std::remainder(pose.Yaw, 360.0f)});
        rotation.Settle(pose, CurrentLimits()).ApplyTo(Selection());
    } else if (std::abs(pose.Pitch) <= TiltLimitDegrees - STICKY_ANGLE) {
        rotation.Settle(pose, CurrentLimits()).ApplyTo(Selection());
    }
}

void MouseControls::HandleButtons() {
    // The control key makes the left button the right one, for those who have no other.
    const bool isControlHeld = Input::IsHeld(Key::LeftControl);
    const bool isLeftForWorld = Input::WentDown(Left) && !engine::Pointer::IsOverInterface();
    if (Input::WentDown(Right) || (isLeftForWorld && isControlHeld))
        TakeGrip(/*isBackWhenShort=*/true);
    else if (isLeftForWorld && !grip && CurrentSelectable())
        Interact();
    else if (isLeftForWorld && !grip && !viewRotMode)
        TakeGrip(/*isBackWhenShort=*/false);  // the first thing that a newcomer tries

    if (Input::WentUp(Left) || (isButtonHeld && !Input::IsHeld(Left))) InteractEnded();
    if (!grip) return;
    const bool isHeld =
        grip->IsBackWhenShort ? Input::IsHeld(Right) || (Input::IsHeld(Left) && isControlHeld) : Input::IsHeld(Left);
    if (isHeld)
        grip->SecondsHeld = engine::Time::RealNow() - grip->Since;
    else
        ReleaseGrip();
}

void MouseControls::TakeGrip(bool isBackWhenShort) {
    grip = {isBackWhenShort, Input::PointerPosition(), engine::Time::RealNow()};
    if (isBackWhenShort) rotation.Start(grip->Origin, HeldPose::Of(Selection()));
}

void MouseControls::ReleaseGrip() {
    const Grip released = *std::exchange(grip, std::nullopt);
    rotation.Stop(HeldPose::Of(Selection()));
    const bool wasShort = !released.HasTravelled && released.SecondsHeld < LONGEST_CLICK_SECONDS;
    if (wasShort && released.IsBackWhenShort) HandleBackButtonPress();
}

void MouseControls::HandleViewRotation() {
    if (IsOnEdge() && Input::WentDown(Left) && !engine::Pointer::IsOverInterface()) viewRotMode = true;
    if (!Input::IsHeld(Left) || grip || !AllowViewRotation) viewRotMode = false;
    ShowEdgeHints(AllowViewRotation && Input::IsPointerInside() && !grip);

    if (!AllowViewRotation) glance = {};
    glance.EaseTowards(viewRotMode ? PointerFromMiddle() * Vec2(1, -1) : Vec2(0), BaseViewRotateSpeed);
    if (PlayerController* player = PlayerController::Current()) player->RotateCamera(glance.Value.x, glance.Value.y);
}

void MouseControls::ShowEdgeHints(bool shown) const {
    if (!nonVRHUD) return;
    const auto show = [&](float& bar, float& arrow, float pixelsFromEdge) {
        bar = shown && !viewRotMode ? HintAt(pixelsFromEdge) : 0;
        arrow = shown && viewRotMode ? 1 : bar;
    };
    const Vec2 pointer = Input::PointerPosition();
    NonVRHUD& hud = *nonVRHUD;
    show(hud.LeftBarValue, hud.LeftArrowValue, pointer.x);
    show(hud.RightBarValue, hud.RightArrowValue, Screen::Size().x - pointer.x);
    show(hud.BottomBarValue, hud.BottomArrowValue, pointer.y);
    show(hud.TopBarValue, hud.TopArrowValue, Screen::Size().y - pointer.y);
}

void MouseControls::ShowCursor() const {
    using enum QvMouseCursor::CursorModeEnum;
    if (viewRotMode) {
        const Vec2 way = PointerFromMiddle();
        Cursor->SetCursor(Arrow, glm::degrees(std::atan2(-way.x, way.y)));
    } else if (grip && grip->HasTravelled && Selection().GetCurrentFloatingHoldable()) {
        Cursor->SetCursor(Turning);
    } else {
        Cursor->SetCursor(CurrentSelectable() ? Hand : Plain);
    }
}

}  // namespace game
