#include "app/FirstScene.h"

#include "app/ChosenRound.h"
#include "app/LaunchOptions.h"
#include "devtools/AfterStartUp.h"
#include "devtools/DevCommands.h"
#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/log/Console.h"
#include "engine/scene/Scenes.h"
#include "flow/SceneManager.h"
#include "flow/loading/Preloader.h"
#include "flow/loading/ShortCut.h"
#include "flow/states/GameplayState.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/LocalizationManager.h"
#include "platform/logging/LogMan.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

constexpr const char* LOADING_SCENE_NAME = "gameplayLoadingScene";
constexpr const char* MODS_SCENE_NAME = "modManagerScene";
constexpr const char* QUICK_START_SCENE_NAME = "dev/quickStart";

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
    if (options.NamesRound() || options.Headless) return true;
    return options.Scene.empty() ? options.Seed.has_value() : IsRoundScene(options.Scene);
}

void RefuseUnknownCommands(const LaunchOptions& options) {
    const std::vector<std::string> known = DevCommands::In(options.Scene);
    for (const std::string& command : options.Commands) {
        const std::size_t equals = command.find('=');
        if (std::ranges::count(known, equals == command.npos ? command : command.substr(0, equals + 1)) != 0) continue;
        throw UsageError(fmt::format("There is no command \"{}\" in {}. There are{}{}.", command, options.Scene,
                                     known.empty() ? " none" : ": ", fmt::join(known, ", ")));
    }
}

void PrepareDevScene(const LaunchOptions& options) {
    RefuseUnknownCommands(options);
    DevCommands::Start(options.Scene, options.Commands, options.Wait.value_or(1));
    ShortCut::SkipsScreens = true;
    const bool isQuickStart = options.Scene == QUICK_START_SCENE_NAME;
    if (isQuickStart ? options.NamesRound() : IsRoundScene(options.Scene))
        ShortCut::ChooseRound = [options] { ChosenRound::Choose(options); };
    else if (isQuickStart && options.Seed)  // for the mission that the scene names
        ShortCut::ChooseRound = [seed = *options.Seed] {
            GameplayState::ChooseMission(GameplayState::MissionToLoad, seed);
        };
    if (!FirstScene::IsTheGame(options)) return LogMan::SetupInitialLogging();
    ShortCut::Scene = options.Scene;
}

/// There the warning would stand for ever, since its button can switch nothing on.
void RefuseModsWhereThereAreNone(const LaunchOptions& options) {
    const bool asksForMods = options.AsksForMissionOfMod() || options.Scene == MODS_SCENE_NAME;
    if (asksForMods && !AbstractPlatformUtil::Instance().AreModsSupported())
        throw UsageError(
            fmt::format("--device {} has no mods: only a PC has them, with or without a headset.", options.Device));
}

/// It would be passed over without a word.
void RefuseRoundWhereNoneIsPlayed(const LaunchOptions& options) {
    const bool isPlayed =
        options.OpensDevScene() ? options.Scene == QUICK_START_SCENE_NAME : FirstScene::IsTheGame(options);
    if (options.NamesRound() && !isPlayed)
        throw UsageError(fmt::format("No round can be chosen for the scene \"{}\".", options.Scene));
}

std::vector<std::string> SceneNames() {
    constexpr std::string_view FOLDER = "scenes/", ENDING = ".json";
    std::vector<std::string> names = engine::Resources::List("scenes", ".json");
    for (std::string& name : names) name = name.substr(FOLDER.size(), name.size() - FOLDER.size() - ENDING.size());
    return names;
}

}  // namespace

bool FirstScene::IsTheGame(const LaunchOptions& options) {
    if (options.Scene.empty()) return true;
    if (!engine::Resources::Find("scenes/" + options.Scene + ".json"))
        throw UsageError(
            fmt::format("There is no scene \"{}\". There are: {}.", options.Scene, fmt::join(SceneNames(), ", ")));
    if (IsTitle(options.Scene) || options.Scene == LOADING_SCENE_NAME) return true;
    const engine::GameObject& scene = engine::Templates::GetScene(options.Scene);
    return scene.GetComponentInChildren<SceneManager>() || scene.GetComponentInChildren<AfterStartUp>();
}

void FirstScene::Load(const LaunchOptions& options) {
    RefuseModsWhereThereAreNone(options);
    RefuseRoundWhereNoneIsPlayed(options);
    if (!options.Mission.empty() && !options.AsksForMissionOfMod())
        ChosenRound::Find(options);  // refuses a wrong name now, before a window opens
    engine::Scenes::Load(IsTheGame(options) ? Preloader::SCENE_NAME : options.Scene);
    LocalizationManager::Create();
    if (options.RunTests) return;
    if (options.OpensDevScene()) {
        PrepareDevScene(options);
    } else if (options.AsksForMissionOfMod()) {
        ShortCut::SkipsScreens = true;
        ShortCut::Scene = MODS_SCENE_NAME;
        ShortCut::ChooseRoundOfMod = [options] { ChosenRound::Choose(options); };
    } else if (AsksForRound(options)) {
        ShortCut::ChooseRound = [options] { ChosenRound::Choose(options); };
        if (!options.Scene.empty() && IsRoundScene(options.Scene)) ShortCut::Scene = options.Scene;
    } else if (!options.Scene.empty() && !IsTitle(options.Scene)) {
        ShortCut::SkipsScreens = true;
        ShortCut::Scene = options.Scene;
    }
}

}  // namespace game
