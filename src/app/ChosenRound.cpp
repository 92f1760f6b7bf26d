#include "app/ChosenRound.h"

#include <fmt/format.h>

#include "app/LaunchOptions.h"
#include "engine/Application.h"
#include "engine/log/Console.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"
#include "mods/loading/ModManager.h"
#include "progress/ProgressionManager.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

Mission MeasuredMission(const LaunchOptions& options) {
    return {.ID = GameplayState::CUSTOM_MISSION_ID,
            .DisplayNameTerm = "Missions/freeplay_DisplayName",
            .GeneratorSetting = options.CustomSetting(),
            .PacingEventsEnabled = true};
}

/// The missions that have a bomb, in the order of the table of contents.
std::vector<std::string> PlayableMissions() {
    MissionManager& missions = MissionManager::Instance();
    missions.Initialize();
    std::vector<std::string> ids;
    for (const SectionMetaData& section : missions.MissionDB.TableOfContents.Sections)
        for (const std::string& id : section.MissionIDs)
            if (!missions.GetMission(id)->IsTutorial()) ids.push_back(id);
    return ids;
}

}  // namespace

Mission ChosenRound::Find(const LaunchOptions& options) {
    if (options.AsksForCustomRound()) return MeasuredMission(options);
    const std::vector<std::string> ids = PlayableMissions();
    // A seed brings the same bomb again, also once it has been defused.
    const bool isRepeated = options.Seed.value_or(GameplayState::RANDOM_SEED) != GameplayState::RANDOM_SEED;
    const auto chosen = std::ranges::find_if(ids, [&](const std::string& id) {
        if (!options.Mission.empty()) return id == options.Mission;
        return isRepeated || !ProgressionManager::Instance().HasBeatenMission(id);
    });
    if (chosen != ids.end()) return *MissionManager::Instance().GetMission(*chosen);
    if (options.Mission.empty()) return MeasuredMission(options);
    throw UsageError(fmt::format("There is no mission \"{}\". There are: {}.", options.Mission, fmt::join(ids, ", ")));
}

void ChosenRound::Choose(const LaunchOptions& options) {
    const int seed = options.Seed.value_or(GameplayState::RANDOM_SEED);
    if (options.AsksForMissionOfMod()) {
        if (!MissionManager::Instance().GetMission(options.Mission))
            engine::Console::Error(fmt::format("No mod that is loaded has the mission \"{}\".", options.Mission));
        return GameplayState::ChooseMission(options.Mission, seed);
    }
    const Mission mission = Find(options);
    if (mission.ID == GameplayState::CUSTOM_MISSION_ID)
        GameplayState::ChooseCustomMission(mission, seed);
    else
        GameplayState::ChooseMission(mission.ID, seed);
}

void ChosenRound::CheckWayThere() {
    const SceneManager* scene = SceneManager::Instance;
    if (scene && scene->SetupStateTemplate)
        throw std::runtime_error("The round could not be played. With --development the log tells why.");
    if (scene && scene->ModManagerStateTemplate && !ModManager::Instance->AreModsEnabled())
        throw std::runtime_error(
            "Nobody is here to accept the warning about mods: set UseModsAlways in playerSettings.xml.");
}

void ChosenRound::BeginThatOfMod() {
    const auto hasBegun = [] {
        const GameplayState* round = GameplayState::Current();
        return round && round->RoundStarted();
    };
    while (!hasBegun() && !engine::Application::IsQuitting()) {
        engine::Application::RunFrame();
        CheckWayThere();
    }
}

}  // namespace game
