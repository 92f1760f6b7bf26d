// The setup state's switch into the in-game manual and back.

#include "core/GameEvents.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/states/SetupState.h"
#include "input/AbstractCameraRig.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "manual/viewer/InGameManual.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/viewer/InteractiveManualControls.h"
#include "manual/web/ManualHoldable.h"
#include "manual/web/WebManual.h"
#include "menus/hud/BackUI.h"
#include "menus/widgets/TypewrittenText.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

const engine::Logger setupManualLog("State");

using ManualKind = AbstractPlatformUtil::InGameManualTypeEnum;

}  // namespace

void SetupState::CreateWebManual() {
    const AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    if (platform.GetInGameManualType() == ManualKind::Webview && !platform.IsVRMode())
        WebManual = &engine::Instantiate(*WebManualTemplate);
}

bool SetupState::SwitchInGameManual(bool open) {
    if (ScreenFaderUtil::StateChangeFader().IsFading()) {
        setupManualLog.Debug(
            "Blocking request to {0} the in-game manual because we're already in the middle of a screen fade.",
            open ? "enter" : "exit");
        return false;
    }
    switch (AbstractPlatformUtil::Instance().GetInGameManualType()) {
        case ManualKind::Engine: FadeToPageViewer(open); break;
        case ManualKind::Webview: ShowWebManual(open); break;
        case ManualKind::None:
            throw std::logic_error(
                "The in-game manual is declared supported, but the platform sets no kind of it. Should it be the web "
                "view or the page grid?");
    }
    return true;
}

void SetupState::FadeToPageViewer(bool open) {
    QvInputManager::Instance->SetRootSelectable(nullptr);
    ScreenFaderUtil::StateChangeFader().FadeToBlack(FadeQuickTime, /*hold=*/false, [state = engine::Ptr(this), open] {
        // A fade that takes the game elsewhere may have cut in.
        if (!state || !state->isReady) return;
        state->ShowPageViewer(open);
        QvInputManager::Instance->EnableInteraction();
        ScreenFaderUtil::StateChangeFader().FadeIn(engine::BLACK, state->FadeQuickTime, /*hold=*/false);
    });
}

void SetupState::ShowPageViewer(bool open) {
    QvInputManager& input = *QvInputManager::Instance;
    if (!InGameManual) {
        InGameManual = &engine::Instantiate(*InGameManualTemplate, &Owner());
        InGameManual->InteractiveManual->SelectableManager = input.ManualSelectableManager;
        input.InGameManualControls->SetInteractiveManual(*InGameManual->InteractiveManual);
    }
    InGameManual->Owner().SetActive(open);
    PlayerController::Current()->CameraRig->Owner().SetActive(!open);

    const ManualHoldable* booklet = Room->ManualHoldable;
    const bool isInHand = booklet && booklet->IsHeld();
    Selectable& root = Room->NeedComponent<Selectable>();
    input.SetManualMode(open, &root, isInHand ? &booklet->ShownViewButton() : &root);
    GameEvents::OnViewManual(open);
    if (open && isInHand) booklet->Title->ImmediatelyShowText();
}

void SetupState::ShowWebManual(bool open) {
    if (open) WebManual->EnterInGameManualMode();
    if (backUI) backUI->Owner().SetActive(!open);
    if (!open) engine::Screen::TurnToLandscape();
    PlayerController::Current()->GetMainCamera().SetEnabled(!open);
    GameEvents::OnViewManual(open);
}

void SetupState::DropInGameManual() {
    if (InGameManual && InGameManual->IsActiveAndEnabled()) {
        ShowPageViewer(false);
        QvInputManager::Instance->ClearSelection();
    }
    if (!WebManual) return;
    if (WebManual->IsActiveAndEnabled()) ShowWebManual(false);
    engine::Destroy(&WebManual->Owner());
}

}  // namespace game
