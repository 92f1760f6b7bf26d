#include "menus/tutorials/TwoBombTutorialScreen.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableTarget.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "flow/states/UnlockState.h"
#include "input/QvInputManager.h"
#include "menus/animation/MenuAnimation.h"
#include "menus/screens/Countdown.h"
#include "menus/screens/MenuManager.h"
#include "modules/button/TutorialButtonComponent.h"
#include "platform/Util.h"

namespace game {
namespace {

constexpr float FINISH_DELAY = 0.5f;

SelectableManager& PracticeSelection() {
    return *QvInputManager::Instance->SelectableManager;
}

}  // namespace

FloatingHoldable& TwoBombTutorialScreen::HoldableOf(const Selectable& bomb) {
    return bomb.NeedComponent<FloatingHoldable>();
}

void TwoBombTutorialScreen::Load() {
    Bomb2->Owner().SetActive(true);
    BatchBombs({Bomb1, Bomb2});
    Bomb2->Owner().SetActive(false);
    TutorialScreenBase::Load();
}

void TwoBombTutorialScreen::OnEnabled() {
    TutorialScreenBase::OnEnabled();
    if (!QvInputManager::Instance) return;
    QvInputManager::Instance->ClearMaxLaserDistance();
    PracticeSelection().OnHeldObjectTiltChangedExternally.Add(this, &TwoBombTutorialScreen::OnRotation);
}

void TwoBombTutorialScreen::OnDisabled() {
    TutorialScreenBase::OnDisabled();
    QvInputManager* input = QvInputManager::Instance;
    if (!input || !input->SelectableManager) return;
    input->SetMaxLaserDistance(UnlockState::MaxLaserDistanceOverride);
    input->SelectableManager->OnHeldObjectTiltChangedExternally.Remove(this);
}

void TwoBombTutorialScreen::EnterScreenComplete() {
    TutorialScreenBase::EnterScreenComplete();
    SceneManager::Instance->UnlockState->SetCameraAnimationTarget(0);
}

void TwoBombTutorialScreen::OnStep() {
    FloatingHoldable* held = PracticeSelection().GetCurrentFloatingHoldable();
    if (std::exchange(wasHolding, held != nullptr) && !held) onLetGoOfAllObjects();

    if (finishPlacing && !paused) std::exchange(finishPlacing, {})();

    const bool isBomb = held && held->Owner().IsInside(Owner());
    if (turn && isBomb && held != turn->Holdable) {
        turn->Holdable = held;
        turn->InitialTilt = PracticeSelection().GetHeldObjectTiltEulerAngles();
    }
    TutorialScreenBase::OnStep();
}

void TwoBombTutorialScreen::WhenInteractedWith(Selectable& node, Action action) {
    node.OnInteract.Add(this, [action = std::move(action)] {
        action();
        return true;
    });
}

void TwoBombTutorialScreen::WhenLetGo(Action action) {
    onLetGoOfAllObjects.Add(std::move(action));
}

void TwoBombTutorialScreen::WhenButtonIsReleased(Action action) {
    Bomb2->NeedComponentInChildren<TutorialButtonComponent>().OnReleaseAction.Add(this, std::move(action));
}

void TwoBombTutorialScreen::WhenWireModuleIsLeft(Action action) {
    for (Selectable* wire : Bomb2WireModule->Children) {
        if (!wire) continue;
        wire->OnDeselect.Add(this, [this, action](const Selectable* next) {
            if (!next || next->Parent != Bomb2WireModule) action();
        });
    }
}

void TwoBombTutorialScreen::PlaceSecondBomb(std::function<void(bool)> onPlaced) {
    HoldableOf(*Bomb1).OrigPosition = Bomb1PlacementAnchor->Position();
    HoldableOf(*Bomb1).OrigRotation = Bomb1PlacementAnchor->Rotation();
    Bomb2->Owner().SetActive(true);
    if (Bomb2->SelectableArea) Bomb2->SelectableArea->DeactivateSelectableArea();

    const Action finish = [this, onPlaced = std::move(onPlaced)] {
        Root().Children.assign({Bomb1, Bomb2});
        Bomb2->Parent = &Root();
        Root().Init();
        if (Bomb2->SelectableArea) Bomb2->SelectableArea->ActivateSelectableArea();
        onPlaced(PracticeSelection().GetCurrentParent() == &Root());
    };
    const auto animations = Bomb2->Owner().GetComponents<MenuAnimateInBase>();
    const Action report = Countdown(animations.size(), [this, finish] { finishPlacing = finish; });
    for (MenuAnimateInBase* animation : animations) animation->AnimateIn(report);
}

void TwoBombTutorialScreen::MoveFirstBombsTarget() const {
    HoldableOf(*Bomb1).HoldableTarget = Bomb1HoldableTarget;
}

void TwoBombTutorialScreen::WatchRotation(Action onRotated) {
    const SelectableManager& selection = PracticeSelection();
    turn = {std::move(onRotated), selection.GetCurrentFloatingHoldable(), selection.GetHeldObjectTiltEulerAngles()};
}

void TwoBombTutorialScreen::OnRotation(engine::Vec3 tilt) {
    if (!turn || paused || PracticeSelection().GetCurrentFloatingHoldable() != turn->Holdable) return;
    const engine::Vec3 before = engine::Euler(turn->InitialTilt) * engine::Vec3(1);
    const engine::Vec3 now = engine::Euler(tilt) * engine::Vec3(1);
    if (!engine::Approximately(before.x, now.x)) turn->HasRotatedHorizontal = true;
    if (turn->HasRotatedHorizontal && engine::Angle(before, now) > RotateAngleThreshold)
        std::exchange(turn, std::nullopt)->OnRotated();
}

bool TwoBombTutorialScreen::Finish() {
    if (paused || std::exchange(transitioningAway, true)) return false;
    ReleaseSelection();
    StartTask(Util::PerformDelegateAfterDelayRoutine(FINISH_DELAY, [this] { ShowClosingScreen(); }));
    return true;
}

void TwoBombTutorialScreen::ShowClosingScreen() {
    ShowController(false);
    SceneManager::Instance->UnlockState->SetCameraAnimationTarget(-1);
    ParentMenuManager().TransitionToScreen(MenuManager::ScreenType::ControlsTutorialComplete,
                                           MenuManager::TransitionType::Swap);
}

}  // namespace game
