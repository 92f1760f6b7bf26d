#include "core/ModuleTouchUI.h"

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
    return overlay.GetComponent<ModuleTouchUI>();
}

engine::Task ModuleTouchUI::FadeInOnceCameraRests() {
    if (IsActiveAndEnabled()) co_return;
    co_await engine::Until([] { return !IsCameraZooming(); });
    co_await engine::Seconds(SHOW_DELAY_FROM_MODULE);
    FadeIn();
}

}  // namespace game
