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
namespace {

bool HasSetupRoom(const std::string& sceneName) {
    const auto* manager = engine::Templates::GetScene(sceneName).GetComponentInChildren<SceneManager>();
    return manager && manager->SetupStateTemplate;
}

}  // namespace

bool FirstScene::IsTheGame(const LaunchOptions& options) {
    if (options.Scene.empty()) return true;
    if (!engine::Resources::Find("scenes/" + options.Scene + ".json"))
        throw UsageError(fmt::format("There is no scene \"{}\".", options.Scene));
    const engine::GameObject& scene = engine::Templates::GetScene(options.Scene);
    return scene.GetComponentInChildren<SceneManager>() || scene.GetComponentInChildren<Preloader>();
}

void FirstScene::Load(const LaunchOptions& options) {
    if (!options.Mission.empty()) ChosenRound::Find(options);  // refuses a wrong name now, not in the setup state
    const bool isTheGame = IsTheGame(options);
    if (!options.Scene.empty() && HasSetupRoom(options.Scene)) Preloader::ChosenScene = options.Scene;
    engine::Scenes::Load(isTheGame ? Preloader::SCENE_NAME : options.Scene);
    LocalizationManager::Create();
    if (options.RunTests || Preloader::ChosenScene) return;
    SetupState::StartChosenRound = [next = options]() mutable {
        ChosenRound::Start(next);
        // Whoever continues from the results wants something new.
        next.Mission.clear();
        next.Seed.reset();
    };
}

}  // namespace game
