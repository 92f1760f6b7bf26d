#include "flow/states/TouchDisplays.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/needy/NeedyActivationUI.h"
#include "engine/Engine.h"
#include "flow/states/PostGameDefusedOverlayAnimation.h"
#include "input/QvInputManager.h"
#include "input/pointer/TouchControls.h"
#include "menus/hud/BackUI.h"
#include "menus/hud/BombRotationUI.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/DemoManager.h"

namespace game {
namespace {

using engine::GameObject;

constexpr float DEFUSED_OVERLAY_DELAY = 1;

void Show(AbstractUI* panel, bool shown) {
    if (panel) panel->SetShown(shown);
}

}  // namespace

ENGINE_REGISTER(TouchDisplays);

void TouchDisplays::OnCreated() {
    touch = TouchControls::Find();
    rotationUI = &engine::Instantiate(*BombRotationUITemplate, &Owner(), engine::Hide);
    backUI = &engine::Instantiate(*BackUITemplate, &Owner(), engine::Hide);
    if (DemoManager::Instance().Settings.ShowPostGameAnimation)
        defusedUI = &engine::Instantiate(*DefusedUITemplate, &Owner(), engine::Hide);
    needyActivationUI = &engine::Instantiate(*NeedyActivationUITemplate, &Owner());

    backUI->OnBack.Add(touch.Get(), &TouchControls::HandleBackButtonPress);
    rotationUI->ConnectTo(*touch);
    touch->TouchRotation.OnFreeRotate.Add(this, [this](bool) { UpdateRotationPanel(); });
}

void TouchDisplays::OnDisabled() {
    if (std::exchange(hasLockedControls, false) && QvInputManager::Instance)
        QvInputManager::Instance->EnableInteraction();
}

void TouchDisplays::WatchHoldables(const GameObject& room) {
    for (FloatingHoldable* holdable : room.GetComponentsInChildren<FloatingHoldable>()) {
        holdable->OnFocusSelfComplete.Add(this, [this] { Show(backUI, true); });
        holdable->OnLetGo.Add(this, [this] { Show(backUI, false); });
    }
}

void TouchDisplays::WatchBomb(const GameObject& bomb) {
    FloatingHoldable& holdable = bomb.NeedComponent<FloatingHoldable>();
    holdable.OnFocusSelfComplete.Add(this, [this] { SetFocus(/*isHeld=*/true, /*isBombWhole=*/true); });
    holdable.OnFocusChild.Add(this, [this](GameObject*) { SetFocus(/*isHeld=*/true, /*isBombWhole=*/false); });
    holdable.OnLetGo.Add(this, [this] { SetFocus(/*isHeld=*/false, /*isBombWhole=*/false); });
}

void TouchDisplays::SetFocus(bool isHeld, bool isBombWhole) {
    focusedOnFullBomb = isBombWhole;
    Show(backUI, isHeld);
    UpdateRotationPanel();
}

void TouchDisplays::UpdateRotationPanel() const {
    Show(rotationUI, focusedOnFullBomb && !touch->TouchRotation.FreeRotating());
}

void TouchDisplays::Clear() {
    if (rotationUI) engine::Destroy(&rotationUI->Owner());
    if (backUI) engine::Destroy(&backUI->Owner());
    for (AbstractUI* panel : engine::World::FindComponents<AbstractUI>()) panel->FadeOut();
}

void TouchDisplays::ShowDefused() {
    if (!defusedUI || !AbstractPlatformUtil::Instance().PlayAnimationOnDefusedAndLockControls()) return;
    if (!DemoManager::Instance().Settings.ShowPostGameAnimation) return;  // switched off during the round
    QvInputManager::Instance->DisableInteraction();
    hasLockedControls = true;
    defusedUI->Owner().SetActive(true);
    defusedUI->DimScreenAndPlayAnimation(DEFUSED_OVERLAY_DELAY);
}

}  // namespace game
