#include "app/FirstScene.h"

#include "app/ChosenRound.h"
#include "app/LaunchOptions.h"
#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/scene/Scenes.h"
#include "flow/SceneManager.h"
#include "flow/loading/Preloader.h"
#include "flow/loading/ShortCut.h"
#include "flow/states/GameplayState.h"
#include "platform/localization/LocalizationManager.h"

namespace game {
namespace {

constexpr const char* LOADING_SCENE_NAME = "gameplayLoadingScene";

bool IsTitle(const std::string& scene) {
    return scene == Preloader::SCENE_NAME || scene == Preloader::TITLE_SCENE_NAME;
}

bool WaitsForPlayer(const std::string& scene) {
    const auto* manager = engine::Templates::GetScene(scene).GetComponentInChildren<SceneManager>();
    return manager && (manager->SetupStateTemplate || manager->ModManagerStateTemplate);
}

bool IsRoundScene(const std::string& scene) {
    return !IsTitle(scene) && !WaitsForPlayer(scene);
}

/// Without a window nobody could press on, so a round is played then too.
bool AsksForRound(const LaunchOptions& options) {
    if (!options.Mission.empty() || options.AsksForCustomRound() || options.Headless) return true;
    return options.Scene.empty() ? options.Seed.has_value() : IsRoundScene(options.Scene);
}

}  // namespace

bool FirstScene::IsTheGame(const LaunchOptions& options) {
    if (options.Scene.empty()) return true;
    if (!engine::Resources::Find("scenes/" + options.Scene + ".json"))
        throw UsageError(fmt::format("There is no scene \"{}\".", options.Scene));
    return IsTitle(options.Scene) || options.Scene == LOADING_SCENE_NAME ||
           engine::Templates::GetScene(options.Scene).GetComponentInChildren<SceneManager>();
}

void FirstScene::Load(const LaunchOptions& options) {
    const bool isOfMod =
        options.Mission.starts_with("mod_") && !options.Headless;  // somebody has to accept the warning
    if (!options.Mission.empty() && !isOfMod)
        ChosenRound::Find(options);  // refuses a wrong name now, before a window opens
    engine::Scenes::Load(IsTheGame(options) ? Preloader::SCENE_NAME : options.Scene);
    LocalizationManager::Create();
    if (options.RunTests) return;
    if (isOfMod) {
        ShortCut::SkipsScreens = true;
        ShortCut::Scene = "modManagerScene";
        ShortCut::ChooseRoundOfMod = [options] {
            GameplayState::ChooseMission(options.Mission, options.Seed.value_or(GameplayState::RANDOM_SEED));
        };
    } else if (AsksForRound(options)) {
        ShortCut::ChooseRound = [options] { ChosenRound::Choose(options); };
        if (!options.Scene.empty() && IsRoundScene(options.Scene)) ShortCut::Scene = options.Scene;
    } else if (!options.Scene.empty() && !IsTitle(options.Scene)) {
        ShortCut::SkipsScreens = true;
        ShortCut::Scene = options.Scene;
    }
}

}  // namespace game
