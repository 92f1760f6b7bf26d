#include "menus/tutorials/ControlsTutorialScreen.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableTarget.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/time/Tween.h"
#include "flow/SceneManager.h"
#include "flow/lighting/ShadowInfo.h"
#include "flow/states/UnlockState.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/VisualPing.h"
#include "menus/diagrams/ControllerCallouts.h"
#include "menus/diagrams/ControlsDiagram.h"
#include "menus/diagrams/TutorialController.h"
#include "menus/tutorials/ControlsTutorialText.h"
#include "menus/tutorials/MenuManagerControlsTutorialDossier.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Util.h"

namespace game {
namespace {

/// The first sentence is there for so many seconds before the diagram joins it.
constexpr float DIAGRAM_DELAY = 1;
/// Metres by which a parked bomb sinks, to be out of the dossier's way.
constexpr float PARKING_DROP = 0.12f;

}  // namespace

ENGINE_REGISTER(ControlsTutorialScreen);

ControlsTutorialScreen::ControlsTutorialScreen()
    : TutorialSteps({.AfterSecondPickUp = State::PressButton,
                     .AfterButton = State::Rotate,
                     .AfterTurn = State::DeselectAndFinish}) {}

void ControlsTutorialScreen::EnterScreenComplete() {
    TutorialSteps::EnterScreenComplete();
    const TutorialController* controller = PlayerController::Current()->TutorialController;
    callouts = controller ? controller->GetComponent<ControllerCallouts>() : nullptr;
    if (callouts) callouts->SetScreen(this);
}

void ControlsTutorialScreen::StartTutorial() {
    DiagramFront->Pause();
    DiagramRotated->Disabled = true;
    TutorialSteps::StartTutorial();
    StartTask(Util::PerformDelegateAfterDelayRoutine(DIAGRAM_DELAY, [this] {
        if (!paused) DiagramFront->Resume();
    }));
}

void ControlsTutorialScreen::ShowClosingScreen() {
    if (callouts) callouts->SetScreen(nullptr);
    TutorialSteps::ShowClosingScreen();
}

void ControlsTutorialScreen::OnStateEntered(State state) {
    const bool pings =
        state >= State::CutWire && state != State::PlacingNewBomb && state != State::PressButtonDeselectWires;
    if (pings && TutorialText->Owner().IsActiveInHierarchy()) TutorialText->VisualPing->Ping(FirstPingDelay);
    if (state != State::CutWire) return;
    DiagramRotated->Disabled = false;
    DiagramFront->Disabled = true;
}

void ControlsTutorialScreen::Pause() {
    TutorialSteps::Pause();
    for (ControlsTutorialText* text : {TutorialText, TutorialTextNonVR}) text->Pause();
    for (ControlsDiagram* diagram : {DiagramFront, DiagramRotated}) diagram->Pause();
    if (callouts) callouts->Pause();
}

void ControlsTutorialScreen::Resume() {
    for (ControlsTutorialText* text : {TutorialText, TutorialTextNonVR}) text->Resume();
    for (ControlsDiagram* diagram : {DiagramFront, DiagramRotated}) diagram->Resume();
    if (callouts) callouts->Resume();
    TutorialSteps::Resume();
}

void ControlsTutorialScreen::OnStep() {
    TutorialSteps::OnStep();
    if (!selectionActive || !AbstractPlatformUtil::Instance().AllowMenuHotkey()) return;
    if (QvInputManager::Instance->MenuHotkeyDown()) OpenDossier();
}

void ControlsTutorialScreen::OpenDossier() {
    ReleaseSelection();
    Pause();
    auto& manager = engine::GameObject::Create("MenuManagerControlsTutorialDossier")
                        .AddComponent<MenuManagerControlsTutorialDossier>();
    manager.TutorialScreen = this;
    manager.OnScreenExitComplete.Add(this, [this, giveBack = ParkHeldBomb()] {
        giveBack();
        Resume();
        SetupSelection();
    });
    manager.TransitionToScreen(MenuManager::ScreenType::DossierMenuScreen, MenuManager::TransitionType::PushAndReplace);
}

MenuScreen::Action ControlsTutorialScreen::ParkHeldBomb() {
    SelectableManager& selection = *QvInputManager::Instance->SelectableManager;
    const engine::Ptr bomb = selection.GetCurrentFloatingHoldable();
    if (!bomb) return [] { SceneManager::Instance->UnlockState->SetCameraAnimationTarget(0); };

    bomb->Pause();
    selection.TutorialSetHoldable(nullptr);
    const engine::Tween sinking =
        engine::Tween::Move(bomb->Owner(), bomb->Owner().Position() - engine::UP * PARKING_DROP, bomb->FocusTime);
    // The spin says which face is in front, so it must come back with the rotation.
    return [&selection, bomb, sinking, rotation = selection.GetBaseHeldObjectTransform()->Rotation(),
            tilt = selection.GetHeldObjectTiltEulerAngles(), spin = selection.GetZSpin()] {
        sinking.Cancel();
        selection.TutorialSetHoldable(bomb);
        selection.SetBaseHeldObjectTransformRotation(rotation);
        selection.SetHeldObjectTiltEulerAngles(tilt);
        selection.SetZSpin(spin);
        selection.SetControlsRotation(rotation * engine::Euler(tilt));
        bomb->Resume();
    };
}

}  // namespace game
