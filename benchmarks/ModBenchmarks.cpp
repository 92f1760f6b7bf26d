/*
 * Times what mods add to the start of the game: loading a hundred copies of a sample mod, with or
 * without a code library, and the start when there are none. The manager is made only after the
 * current folder is set, because mods are installed relative to it. Each benchmark shuts the
 * application down at its end.
 */
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <fstream>
#include <thread>

#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/scene/Preload.h"
#include "mods/loading/ModManager.h"
#include "platform/DesktopPlatformUtil.h"
#include "platform/localization/LocalizationManager.h"

namespace {

using namespace game;
namespace fs = std::filesystem;

// The paths are relative, so the current folder must be set before the call. Each copy differs in
// ID and library name: the first is `mods/copy0` with `copy0.so` and the ID `copy0`.
void InstallCopies(int count, bool withCode) {
    const fs::path sample = engine::Resources::ProgramFolder() / "examples/mods/SampleMod";
    for (int i = 0; i < count; ++i) {
        const fs::path folder = fmt::format("mods/copy{}", i);
        fs::create_directories(folder);
        fs::copy(sample / "SampleMod.bundle", folder);
        if (withCode) fs::copy(sample / "SampleMod.so", folder / fmt::format("copy{}.so", i));
        std::ofstream(folder / "modInfo.json") << fmt::format(R"({{ "ID": "copy{}" }})", i);
    }
}

/// Up to the last report, in frames that wait for a display of 60 Hz. The content may take 3 s.
void HundredModsLoaded(benchmark::State& state, bool withCode) {
    // The process number keeps the folders of simultaneous runs apart.
    const fs::path folder = fs::temp_directory_path() / fmt::format("vantorel-bench-{}", getpid());
    fs::create_directories(engine::Application::PersistentDataPath = folder);
    fs::current_path(folder);
    InstallCopies(100, withCode);
    AbstractPlatformUtil::SetInstance(std::make_unique<DesktopPlatformUtil>());
    LocalizationManager::Create();
    engine::Preload::IsEnabled = true;
    ModManager& mods = *engine::Instantiate(engine::Templates::Get("flow/ModManager")).GetComponent<ModManager>();
    mods.EnableMods();
    bool isComplete = false;
    // Added before the task starts, so that no report is missed. It refers to a local variable, so
    // no report may come after this function returns.
    mods.OnLoadingStatusChange.Add([&](const ModManager::LoadingStatus& status) {
        isComplete = status.CurrentState == ModManager::LoadingStatus::State::LoadComplete;
    });

    double frames = 0;
    for (auto _ : state) {
        mods.StartTask(mods.CheckAndLoadMods());
        while (!isComplete) {
            const auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(16'667);
            engine::Application::RunFrame();
            // The wait counts, as the benchmark goes by real time: 120 frames take at least 2 s.
            std::this_thread::sleep_until(next);
            ++frames;
        }
    }
    state.counters["frames"] = frames;
    state.counters["cases"] = static_cast<double>(mods.GetBombs().size());
    // The application goes first, so that it no longer uses the files when they are deleted.
    engine::Application::Shutdown();
    fs::remove_all(folder);
}
// One iteration only: isComplete stays true after the last report, so a second could end without
// running a frame.
BENCHMARK_CAPTURE(HundredModsLoaded, Content, false)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(HundredModsLoaded, WithCode, true)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

/// All that the start does for mods when there are none: it makes the manager, which looks for their folder, and reads
/// the catalogue with the setup room.
void StartWithoutMods(benchmark::State& state) {
    fs::current_path(engine::Resources::ProgramFolder());
    AbstractPlatformUtil::SetInstance(std::make_unique<DesktopPlatformUtil>());
    engine::Templates::Get("screens/Notice");  // the palette and all else that a first template has to wait for
    for (auto _ : state) {
        engine::Instantiate(engine::Templates::Get("flow/ModManager"));
        engine::Templates::Get("mods/Catalogue");
        // Mods found here would be part of the time, so the result is dropped.
        if (ModManager::Instance->ModsFound()) state.SkipWithError("There are mods beside the program.");
    }
    engine::Application::Shutdown();
}
BENCHMARK(StartWithoutMods)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
