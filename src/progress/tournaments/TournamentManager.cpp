#include "progress/tournaments/TournamentManager.h"

#include <fmt/ranges.h>

#include "engine/Application.h"
#include "engine/log/Console.h"
#include "engine/log/Logger.h"
#include "manual/secondscreen/MirroredDisplayOverlay.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "mods/loading/ModManager.h"
#include "platform/files/AbstractFileUtility.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

const engine::Logger tournamentManagerLog("Assets.Scripts.Tournaments.TournamentManager");

/// Empty when the round can be played.
std::string ObstacleTo(const std::string& missionId) {
    const MissionManager& missions = MissionManager::Instance();
    const auto mission = missions.GetMission(missionId);
    if (!mission) return "there is no such mission";
    if (mission->IsTutorial()) return "it is a lesson";
    if (const auto missing = missions.GetMissingModuleNames(*mission); !missing.empty())
        return fmt::format("it lacks modules of mods ({})", fmt::join(missing, ", "));
    const bool fits = mission->GeneratorSetting.GetComponentCount() <= ModManager::LargestBomb(/*frontFaceOnly=*/false);
    return fits ? "" : "it needs a larger bomb";
}

}  // namespace

TournamentManager& TournamentManager::Instance() {
    static TournamentManager instance;
    return instance;
}

TournamentSettings TournamentManager::CreateDefaultSettings() {
    return {.Name = "Test Tournament",
            .Teams = std::vector<std::string>{"Team A", "Team B"},
            .MissionIDs = {"firsttime", "somethingoldsomethingnew", "onestepup"},
            .TieBreakerMissionID = "firsttime",
            .TurnOrder = TournamentSettings::TurnOrderEnum::Snake};
}

void TournamentManager::Initialize() {
    if (initialized)
        tournamentManagerLog.Debug(
            "Already initialized, but loading TournamentSettings again as the user may have changed.");
    LoadTournamentSettings();
}

void TournamentManager::LoadTournamentSettings() {
    // By its whole path, or the store would take it for one of the game's own and set it aside over a typing error.
    const std::string path = engine::Application::PersistentDataPath / TOURNAMENT_SETTINGS_PATH;
    AbstractFileUtility::Instance().LoadFile<TournamentSettings>(path, false, [this](auto loaded) {
        if (!loaded) return LoadFromWorkingFolder();
        TakeSettings(std::move(*loaded));
    });
}

void TournamentManager::LoadFromWorkingFolder() {
    tournamentManagerLog.Info("Failed to load tournament settings from user path, looking for {0} next to executable.",
                              TOURNAMENT_SETTINGS_PATH);
    AbstractFileUtility::Instance().LoadFile<TournamentSettings>(TOURNAMENT_SETTINGS_PATH, false, [this](auto loaded) {
        if (!loaded)
            tournamentManagerLog.Info(
                "Failed to load tournament settings from executable path. Creating default tournament settings.");
        TakeSettings(loaded.value_or(CreateDefaultSettings()));
    });
}

void TournamentManager::TakeSettings(TournamentSettings settings) {
    initialized = true;
    if (!AreSettingsValid(settings)) {
        // To the console, since the organiser's run has the log switched off.
        engine::Console::Warning(
            fmt::format("No tournament is started from \"{0}\": {1}.", TOURNAMENT_SETTINGS_PATH, settings.FindFault()));
        tournamentManagerLog.Info("Invalid tournament settings. Using default values...");
        settings = CreateDefaultSettings();
    }
    tournamentManagerLog.Info("Tournament settings: {0}", settings.ToString());
    if (!settings.Enabled || !StartsWithGame) return;

    IsActive = isCheckDue = true;
    StartTournament(std::make_unique<Tournament>(std::move(settings)));
}

void TournamentManager::StartTournament(std::unique_ptr<Tournament> tournament) {
    if (CurrentTournament)
        tournamentManagerLog.Error("CurrentTournament (\"{0}\")is still in progress! Abandoning!",
                                   CurrentTournament->Name());
    CurrentTournament = std::move(tournament);
    CurrentTournament->Start();
    if (SecondScreenManager::Instance) SecondScreenManager::Instance->MirroredDisplayOverlay->EnableScoreboard();
}

void TournamentManager::CheckMissions() {
    if (!std::exchange(isCheckDue, false)) return;
    const auto tell = [](const std::string& problem) {
        engine::Console::Warning(fmt::format("\"{}\": {}", TOURNAMENT_SETTINGS_PATH, problem));
    };
    const TournamentSettings& settings = CurrentTournament->Settings;
    for (std::size_t i = Tournament::MAX_NUM_TEAMS; i < settings.Teams->size(); ++i)
        tell(fmt::format("\"{}\" is left out, since only {} teams can play.", settings.Teams->at(i),
                         Tournament::MAX_NUM_TEAMS));
    std::vector<std::string> ids = settings.MissionIDs;
    for (; ids.size() > Tournament::MAX_NUM_ROUNDS; ids.pop_back())
        tell(fmt::format("Round {} (\"{}\") is left out, since there can be only {}.", ids.size(), ids.back(),
                         Tournament::MAX_NUM_ROUNDS));
    ids.push_back(settings.TieBreakerMissionID);
    for (const std::string& id : ids)
        if (const std::string obstacle = ObstacleTo(id); !obstacle.empty())
            tell(fmt::format("The round of \"{}\" cannot be played: {}.", id, obstacle));
}

void TournamentManager::RecordGameResult(std::shared_ptr<const GameRecord> record) const {
    if (CurrentTournament) CurrentTournament->RecordGameResult(std::move(record));
}

std::string TournamentManager::ToString() const {
    if (!CurrentTournament) return "TournamentManager: CurrentTournament [None]";
    return fmt::format("TournamentManager: CurrentTournament [{0}]\n{1}", CurrentTournament->Name(),
                       CurrentTournament->ToString());
}

}  // namespace game
