#include "app/FirstScene.h"

#include "app/ChosenRound.h"
#include "app/LaunchOptions.h"
#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/scene/Scenes.h"
#include "flow/SceneManager.h"
#include "flow/loading/Preloader.h"
#include "flow/states/SetupState.h"
#include "platform/localization/LocalizationManager.h"

namespace game {

bool FirstScene::IsTheGame(const LaunchOptions& options) {
    if (options.Scene.empty()) return true;
    if (!engine::Resources::Find("scenes/" + options.Scene + ".json"))
        throw UsageError(fmt::format("There is no scene \"{}\".", options.Scene));
    const engine::GameObject& scene = engine::Templates::GetScene(options.Scene);
    return scene.GetComponentInChildren<SceneManager>() || scene.GetComponentInChildren<Preloader>();
}

void FirstScene::Load(const LaunchOptions& options) {
    if (!options.Mission.empty()) ChosenRound::Find(options);  // refuses a wrong name now, not in the setup state
    engine::Scenes::Load(IsTheGame(options) ? Preloader::SCENE_NAME : options.Scene);
    LocalizationManager::Create();
    if (options.RunTests || options.Scene == "mainScene") return;
    SetupState::StartChosenRound = [next = options]() mutable {
        ChosenRound::Start(next);
        // Whoever continues from the results wants something new.
        next.Mission.clear();
        next.Seed.reset();
    };
}

}  // namespace game
