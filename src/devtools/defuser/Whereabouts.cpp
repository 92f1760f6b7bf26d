#include "devtools/defuser/Whereabouts.h"

#include "engine/Engine.h"
#include "engine/scene/Scenes.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/loading/LoadingManager.h"
#include "flow/rooms/Room.h"
#include "flow/states/GameplayState.h"
#include "flow/states/SetupState.h"
#include "manual/viewer/InGameManual.h"
#include "manual/web/WebManual.h"
#include "menus/screens/MenuScreen.h"

namespace game {

bool Whereabouts::IsIn(SceneManager::State state) {
    return SceneManager::Instance && SceneManager::Instance->CurrentState() == state;
}

std::string Whereabouts::NameOfState() {
    return SceneManager::Instance ? engine::NameOf(SceneManager::Instance->CurrentState()) : "null";
}

std::string Whereabouts::Describe() {
    const MenuScreen* screen = ScreenWithInput();
    return fmt::format("{}, {}, {}", engine::Scenes::ActiveName(), NameOfState(),
                       screen ? screen->Class()->Name : "no screen");
}

bool Whereabouts::IsFading() {
    return ScreenFaderUtil::StateChangeFader().IsFading();
}

bool Whereabouts::IsTitleListening() {
    const auto* title = SceneManager::Instance ? nullptr : engine::World::FindComponent<LoadingManager>();
    return title && title->IsListeningForContinue();
}

MenuScreen* Whereabouts::ScreenWithInput() {
    if (!IsIn(SceneManager::State::Unlock) && !IsIn(SceneManager::State::ModManager)) return nullptr;
    for (MenuScreen* screen : engine::World::FindComponents<MenuScreen>())
        if (screen->IsSelectionActive()) return screen;
    return nullptr;
}

bool Whereabouts::IsInManual() {
    if (!IsIn(SceneManager::State::Setup)) return false;
    const SetupState& setup = *SceneManager::Instance->SetupState;
    return (setup.InGameManual && setup.InGameManual->IsActiveAndEnabled()) ||
           (setup.WebManual && setup.WebManual->IsActiveAndEnabled());
}

bool Whereabouts::IsAtSetupTable() {
    return IsIn(SceneManager::State::Setup) && SceneManager::Instance->SetupState->IsReady() && !IsFading() &&
           !IsInManual();
}

bool Whereabouts::AreLightsOn() {
    const SceneManager* scene = SceneManager::Instance;
    const Room* room = scene ? scene->CurrentRoom() : nullptr;
    const auto* lighting = room ? room->GetComponent<LightmapRoom>() : nullptr;
    if (lighting) return lighting->LightsOn();
    return room && scene->GameplayState && scene->GameplayState->RoundStarted();  // a mod's room lights itself
}

}  // namespace game
