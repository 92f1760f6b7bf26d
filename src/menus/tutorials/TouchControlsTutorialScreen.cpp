#include "menus/tutorials/TouchControlsTutorialScreen.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableTarget.h"
#include "core/interaction/InteractionHint.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "flow/lighting/ShadowInfo.h"
#include "input/QvInputManager.h"
#include "input/pointer/TouchControls.h"
#include "menus/hud/BackUI.h"
#include "menus/hud/BombRotationUI.h"
#include "menus/tutorials/ControlsTutorialText.h"

namespace game {
namespace {

const engine::Logger touchTutorialLog("MenuScreen");

// Seconds until the arrows come to the second bomb: longer while the first is still on its way to the table.
constexpr float ARROWS_DELAY = 0.2f;
constexpr float ARROWS_DELAY_AFTER_LET_GO = 0.7f;

}  // namespace

ENGINE_REGISTER(TouchControlsTutorialScreen);

TouchControlsTutorialScreen::TouchControlsTutorialScreen()
    : TutorialSteps({.AfterSecondPickUp = State::Rotate,
                     .AfterButton = State::DeselectAndFinish,
                     .AfterTurn = State::PressButton}) {
    RotateAngleThreshold = 90;
}

void TouchControlsTutorialScreen::Load() {
    TutorialSteps::Load();
    if (QvInputManager::CurrentControlType() != ControlType::Touch) return;
    SpawnUI();
    ListenToFloatingHoldables();
}

void TouchControlsTutorialScreen::OnDestroyed() {
    if (rotationUI) engine::Destroy(&rotationUI->Owner());
    if (backUI) engine::Destroy(&backUI->Owner());
}

void TouchControlsTutorialScreen::Pause() {
    TutorialSteps::Pause();
    TutorialTextNonVR->Pause();
}

void TouchControlsTutorialScreen::Resume() {
    TutorialTextNonVR->Resume();
    TutorialSteps::Resume();
}

void TouchControlsTutorialScreen::OnStateEntered(State state) {
    if (state == State::SelectBomb) InteractionHint::Instance().StartHint();
    if (state >= State::SelectNewBombA && state != State::DeselectAndFinish)
        touchTutorialLog.Info("Touch Controls Tutorial changed to state {0}", engine::NameOf(state));
}

bool TouchControlsTutorialScreen::Finish() {
    if (!TutorialSteps::Finish()) return false;
    InteractionHint::Instance().StopHint();
    return true;
}

// The panels are beside the screen rather than below it: its menu animations would fade them too.
void TouchControlsTutorialScreen::SpawnUI() {
    TouchControls& touch = *engine::Ptr(TouchControls::Find());
    rotationUI = &engine::Instantiate(*BombRotationUITemplate, nullptr, engine::Hide);
    rotationUI->ConnectTo(touch);
    RotationButtonPositions positions{.Up = ButtonPosition({77, 228}),
                                      .Down = ButtonPosition({75, -327}),
                                      .Left = ButtonPosition({-365, -94}),
                                      .Right = ButtonPosition({429, -104}),
                                      .RollLeft = ButtonPosition({-382, -81}),
                                      .RollRight = ButtonPosition({479, -94})};
    rotationUI->SetButtonPositions(positions);
    touch.TouchRotation.OnFreeRotate.Add(this, [this](bool) { UpdateBombRotationUIVisibility(); });

    backUI = &engine::Instantiate(*BackUITemplate, nullptr, engine::Hide);
    backUI->OnBack.Add(&touch, &TouchControls::HandleBackButtonPress);
    backUI->OnBack.Add(this, [this] { wasBomb1LetGo = false; });
}

void TouchControlsTutorialScreen::ListenToFloatingHoldables() {
    FloatingHoldable& first = HoldableOf(*Bomb1);
    first.OnFocusSelfComplete.Add(this, [this] { SetBomb1Held(true); });
    first.OnFocusChildComplete.Add(this, [this](engine::GameObject*) { SetBomb1Held(true); });
    first.OnLetGo.Add(this, [this] { SetBomb1Held(false); });

    FloatingHoldable& second = HoldableOf(*Bomb2);
    second.OnFocusSelfComplete.Add(this, [this] {
        delayRotationUI.Stop();
        delayRotationUI = StartTask(DelayShowUI());
    });
    second.OnFocusChild.Add(this, [this](engine::GameObject*) { SetBomb2Focus(/*isHeld=*/true, /*isWhole=*/false); });
    second.OnLetGo.Add(this, [this] { SetBomb2Focus(/*isHeld=*/false, /*isWhole=*/false); });
}

void TouchControlsTutorialScreen::SetBomb1Held(bool isHeld) {
    wasBomb1LetGo = !isHeld;
    backUI->SetShown(isHeld);
}

void TouchControlsTutorialScreen::SetBomb2Focus(bool isHeld, bool isWhole) {
    if (!isWhole) delayRotationUI.Stop();
    focusedOnFullBomb = isWhole;
    UpdateBombRotationUIVisibility();
    backUI->SetShown(isHeld);
}

engine::Task TouchControlsTutorialScreen::DelayShowUI() {
    const float delay = wasBomb1LetGo ? ARROWS_DELAY_AFTER_LET_GO : ARROWS_DELAY;
    co_await engine::Seconds(delay);
    wasBomb1LetGo = false;
    SetBomb2Focus(/*isHeld=*/true, /*isWhole=*/true);
}

void TouchControlsTutorialScreen::UpdateBombRotationUIVisibility() const {
    rotationUI->SetShown(focusedOnFullBomb && !TouchControls::Find()->TouchRotation.FreeRotating());
}

}  // namespace game
