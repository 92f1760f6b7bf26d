#include "platform/DesktopPlatformUtil.h"

#include "engine/Application.h"
#include "engine/Engine.h"
#include "input/PlayerController.h"

namespace game {

void DesktopPlatformUtil::QuitApplication() {
    engine::Application::Quit();
}

PlayerController& DesktopPlatformUtil::CreatePlayerController() {
    return engine::Instantiate(
        *engine::Templates::Get("input/PlayerController").GetComponent<game::PlayerController>());
}

}  // namespace game
