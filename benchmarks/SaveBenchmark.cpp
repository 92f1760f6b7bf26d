#include <benchmark/benchmark.h>
#include <unistd.h>

#include "engine/Application.h"
#include "engine/log/Logger.h"
#include "platform/logging/LogMan.h"
#include "progress/DemoManager.h"
#include "progress/ModSettingsManager.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/ProgressionManager.h"
#include "progress/RecordManager.h"
#include "progress/StatsManager.h"
#include "progress/missions/MissionManager.h"

using namespace game;

namespace {

void LoadEverything() {
    (PlayerSettingsManager::Instance() = {}).Initialize();
    (ProgressionManager::Instance() = {}).Initialize();
    (DemoManager::Instance() = {}).Initialize();
    (ModSettingsManager::Instance() = {}).Initialize();
    (StatsManager::Instance() = {}).Initialize();
    (RecordManager::Instance() = {}).Initialize();
}

void SaveEverything() {
    ProgressionManager::Instance().RecordStartedAGame();
    RecordManager::Instance().RecordLeaderboardRank(MissionManager::FIRST_MISSION_ID, 1);

    PlayerSettingsManager::Instance().SavePlayerSettings();
    DemoManager::Instance().SaveDemoSettings();
    ModSettingsManager::Instance().SaveModSettings();
    ProgressionManager::Instance().WriteProgressionSaveData();
    RecordManager::Instance().WriteRecordsSaveData();
    StatsManager::Instance().WriteStatsSaveData();
}

void Defuse(const Mission& mission) {
    RecordManager& records = RecordManager::Instance();
    const std::vector components(mission.GeneratorSetting.GetComponentCount() + 1, ComponentTypeEnum::WireSequence);
    records.StartNewRound(mission, 123456789, components, std::nullopt);
    records.RecordStrike({.ComponentType = ComponentTypeEnum::WireSequence, .Time = 12.345f});
    records.SetResult(GameResultEnum::Defused, 45.678f, 43.21f);
    records.FinalizeRound();
}

/// A player with 100 records and a best time for every mission: all seven files read, then written and flushed.
/// The time beyond the processor's is the disk's, and grows with whatever else writes to it.
void LoadAndSaveAPlayer(benchmark::State& state) {
    const auto folder = std::filesystem::temp_directory_path() / ("vantorel-bench-" + std::to_string(getpid()));
    engine::Application::PersistentDataPath = folder;
    LogMan::SetupInitialLogging();
    MissionManager::Instance().Initialize();
    const auto& missions = MissionManager::Instance().MissionDB.Missions;
    LoadEverything();
    for (std::size_t i = 0; i < RecordManager::NUM_RECENT_RECORDS_TO_KEEP; ++i) Defuse(*missions[i % missions.size()]);
    SaveEverything();

    for (auto _ : state) {
        LoadEverything();
        Defuse(*missions.back());
        SaveEverything();
    }
    std::filesystem::remove_all(folder);
}

void DisabledDebugLine(benchmark::State& state) {
    const engine::Logger logger("Benchmark");
    for (auto _ : state) {
        logger.Debug("Frame {0}", 1);
        benchmark::ClobberMemory();
    }
}

}  // namespace

BENCHMARK(LoadAndSaveAPlayer)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(DisabledDebugLine);
