#include "core/ModuleTouchUI.h"

#include "core/interaction/FloatingHoldable.h"
#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "input/AbstractCameraRig.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

bool IsCameraZooming() {
    const PlayerController* player = SceneManager::Instance ? SceneManager::Instance->PlayerController.Get() : nullptr;
    return player && player->CameraRig && player->CameraRig->IsZooming();
}

}  // namespace

ENGINE_REGISTER(ModuleTouchUI);

ModuleTouchUI* ModuleTouchUI::CreateFor(engine::GameObject& module, const engine::GameObject* overlayTemplate) {
    if (!overlayTemplate || QvInputManager::CurrentControlType() != ControlType::Touch) return nullptr;
    engine::GameObject& overlay = engine::Instantiate(*overlayTemplate, &module);
    overlay.SetActive(false);
    return &overlay.NeedComponent<ModuleTouchUI>();
}

void ModuleTouchUI::FollowFocus(FloatingHoldable& bomb, const engine::Component& module, std::function<void()> arrived,
                                std::function<void()> left) {
    const engine::GameObject* own = &module.Owner();
    bomb.OnLetGo.Add(&module, left);
    bomb.OnFocusChild.Add(&module, [own, left](const engine::GameObject* focused) {
        if (focused != own) left();
    });
    bomb.OnFocusChildComplete.Add(&module, [own, arrived](const engine::GameObject* focused) {
        if (focused == own) arrived();
    });
}

void ModuleTouchUI::ShowFor(engine::Component& module) {
    CancelShowing();
    showing = module.StartTask(FadeInOnceCameraRests());
}

void ModuleTouchUI::Hide() {
    CancelShowing();
    if (IsActiveAndEnabled()) FadeOut();
}

void ModuleTouchUI::CancelShowing() {
    if (!showing.IsRunning()) return;
    showing.Stop();
    CancelTweens();
}

engine::Task ModuleTouchUI::FadeInOnceCameraRests() {
    if (IsActiveAndEnabled()) co_return;
    co_await engine::Until([] { return !IsCameraZooming(); });
    co_await engine::Seconds(SHOW_DELAY_FROM_MODULE);
    FadeIn();
}

}  // namespace game
