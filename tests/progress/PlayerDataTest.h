/*
 * Drives the singleton managers through the steps of a real run, so that a test can play, save,
 * start again and look at both memory and files. Start wipes each manager by assigning an empty
 * one and then lets it read its files, which imitates a restart within one process. Play goes
 * through a whole round, and Read and Write reach the raw bytes in the data folder.
 */
#pragma once

#include <fstream>

#include "engine/Application.h"
#include "engine/data/Resources.h"
#include "platform/files/SaveProblems.h"
#include "progress/DemoManager.h"
#include "progress/ModSettingsManager.h"
#include "progress/PlayerData.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/ProgressionManager.h"
#include "progress/RecordManager.h"
#include "progress/StatsManager.h"
#include "progress/missions/MissionManager.h"
#include "support/GameTest.h"

/// Base of the tests of what a player keeps: starts the managers as the game does, and plays rounds without a bomb.
class PlayerDataTest : public GameTest {
protected:
    PlayerDataTest() {
        game::SaveProblems::OnProblem.Add([this](const game::SaveProblem& problem) { problems.push_back(problem); });
    }

    /// Forgets everything but the files, and reads those.
    void Start() {
        (settings = {}).Initialize();
        (progression = {}).Initialize();
        (demo = {}).Initialize();
        (modSettings = {}).Initialize();
        (stats = {}).Initialize();
        (missions = {}).Initialize();
        (records = {}).Initialize();
    }

    static void Save() { game::PlayerData::Save(); }

    // Both clocks get the same seconds, and the seed is 1. The mission must be in the table that
    // Start fills, since the lookup's result is dereferenced.
    std::shared_ptr<game::GameRecord> Play(const std::string& missionID, float seconds = 100,
                                           game::GameResultEnum result = game::GameResultEnum::Defused) {
        records.StartNewRound(*missions.GetMission(missionID), 1, {game::ComponentTypeEnum::Timer}, std::nullopt);
        records.SetResult(result, seconds, seconds);
        records.FinalizeRound();
        return records.GetCurrentRecord();
    }

    static std::filesystem::path PathOf(const std::string& name) {
        return engine::Application::PersistentDataPath / name;
    }
    // A missing file gives an empty optional, while an empty file gives an empty text.
    static std::optional<std::string> Read(const std::string& name) { return engine::ReadFile(PathOf(name)); }
    // The stream is a temporary, so the file is flushed and closed before the next statement.
    static void Write(const std::string& name, std::string_view bytes) { std::ofstream(PathOf(name)) << bytes; }

    game::PlayerSettingsManager& settings = game::PlayerSettingsManager::Instance();
    game::ProgressionManager& progression = game::ProgressionManager::Instance();
    game::DemoManager& demo = game::DemoManager::Instance();
    game::ModSettingsManager& modSettings = game::ModSettingsManager::Instance();
    game::StatsManager& stats = game::StatsManager::Instance();
    game::MissionManager& missions = game::MissionManager::Instance();
    game::RecordManager& records = game::RecordManager::Instance();
    std::vector<game::SaveProblem> problems;
};
