#include "menus/dossier/DossierTitleMenuScreen.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableSpawnPoint.h"
#include "core/interaction/HoldableTarget.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "flow/SceneManager.h"
#include "flow/states/UnlockState.h"
#include "input/QvInputManager.h"
#include "menus/animation/MenuAnimateIn.h"
#include "menus/animation/MenuAnimateOut.h"
#include "menus/dossier/MainMenu.h"
#include "menus/screens/MenuManager.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

// Poses of the hall's camera.
constexpr int VIEW_OF_SCREENS = -1;
constexpr int VIEW_OF_DOSSIER = -2;

constexpr float GROW_SECONDS = 0.25f;

}  // namespace

ENGINE_REGISTER(DossierTitleMenuScreen);

void DossierTitleMenuScreen::OnCreated() {
    const engine::GameObject& place = DossierSpawn->Owner();
    MainMenu = &engine::Instantiate(*DossierMenuTemplate, place.Position(), place.Rotation(), BaseTrans.Get());
    MainMenu->PageToShowOnPickup = MainMenu->FirstSetupPage();
    MainMenu->InTitleMenu = true;

    Selectable& node = NeedComponent<Selectable>();
    node.Children = {MainMenu->Selectable};
    MainMenu->Selectable->Parent = &node;

    auto& grow = MainMenu->Owner().AddComponent<MenuAnimateInLocalScaleDefaultEase>();
    grow.TweenType = engine::Ease::InQuad;
    grow.InDuration = GROW_SECONDS;
    grow.WaitForComplete = false;
    auto& shrink = MainMenu->Owner().AddComponent<MenuAnimateOutLocalScaleDefaultEase>();
    shrink.TweenType = engine::Ease::OutQuad;
    shrink.OutDuration = GROW_SECONDS;
}

void DossierTitleMenuScreen::EnterScreen(Action onComplete) {
    MainMenu->ParentMenuManager = &ParentMenuManager();
    if (Mode == DossierMode::ControlsTutorialScreen) {
        BaseTrans->SetLocalPosition(ControlsScreenTransform->LocalPosition());
        BaseTrans->SetLocalRotation(ControlsScreenTransform->LocalRotation());
        BaseTrans->SetLocalScale(ControlsScreenTransform->LocalScale());
    } else {
        DossierSpawn->HoldableTarget->AnimationIndex = VIEW_OF_DOSSIER;
    }
    MainMenu->FloatingHoldable->Initialize();
    MainMenu->FloatingHoldable->HoldableTarget = DossierSpawn->HoldableTarget;
    Light->SetActive(Mode != DossierMode::ControlsTutorialScreen);
    MenuScreen::EnterScreen(std::move(onComplete));
}

void DossierTitleMenuScreen::SetupSelection() {
    MenuScreen::SetupSelection();
    QvInputManager& input = *QvInputManager::Instance;
    input.SetRootSelectable(&NeedComponent<Selectable>());
    input.SelectRootDefault();
    input.SelectableManager->HandleInteract();
}

void DossierTitleMenuScreen::OnStep() {
    MenuScreen::OnStep();
    if (!selectionActive) return;
    QvInputManager& input = *QvInputManager::Instance;
    if (!input.SelectableManager->GetCurrentFloatingHoldable()) {
        justPutDownDossier = true;
        ParentMenuManager().PopScreen();
    } else if (AbstractPlatformUtil::Instance().AllowMenuHotkey() && input.MenuHotkeyDown()) {
        input.HandleCancel();
    }
}

void DossierTitleMenuScreen::ReleaseSelection() {
    MenuScreen::ReleaseSelection();
    QvInputManager::Instance->LetGo();
    QvInputManager::Instance->SetRootSelectable(nullptr);
    if (Mode != DossierMode::ControlsTutorialScreen || !justPutDownDossier)
        SceneManager::Instance->UnlockState->SetCameraAnimationTarget(VIEW_OF_SCREENS);
}

}  // namespace game
