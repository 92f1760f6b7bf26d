#include <benchmark/benchmark.h>
#include <malloc.h>
#include <unistd.h>

#include "devtools/testing/TestManager.h"
#include "engine/Application.h"
#include "engine/scene/Scenes.h"
#include "flow/loading/Preloader.h"
#include "platform/DesktopPlatformUtil.h"
#include "platform/localization/LocalizationManager.h"

// The game plays itself without a display, as `vantorel --headless -runTests FIXTURE` does on a fresh save.

namespace {

using namespace game;
using engine::Application;

class SelfPlay {
public:
    SelfPlay(const char* fixture, bool repeats) {
        Application::PersistentDataPath =
            std::filesystem::temp_directory_path() / ("vantorel-bench-" + std::to_string(getpid()));
        AbstractPlatformUtil::SetInstance(std::make_unique<DesktopPlatformUtil>(/*verifiesManual=*/true));
        engine::Scenes::Load(Preloader::SCENE_NAME);
        LocalizationManager::Create();
        TestManager::RunAutomatedTests({fixture}, false, false, false, /*stopAfter=*/repeats ? -1 : 0, /*timeScale=*/6);
    }
    ~SelfPlay() {
        Application::Shutdown();
        std::filesystem::remove_all(Application::PersistentDataPath);
    }

    /// Until so many have ended since the start.
    void PlayCycles(int cycles, benchmark::State& state) const {
        const TestManager& runner = *TestManager::Instance;
        while (runner.CyclesCompleted() < cycles) Application::RunFrame();
        if (runner.HasFailed()) state.SkipWithError("a case has failed");
    }
};

void OneCycle(benchmark::State& state, const char* fixture) {
    std::optional<SelfPlay> game;
    for (auto _ : state) game.emplace(fixture, /*repeats=*/false).PlayCycles(1, state);
}

/// The first cycles fill the caches and the list of records.
void FiftySoakCycles(benchmark::State& state) {
    constexpr int WARM = 5, ALL = 50;
    SelfPlay game("SoakTestFixture", /*repeats=*/true);
    const auto heapAfter = [&](int cycles) {
        game.PlayCycles(cycles, state);
        const struct mallinfo2 heap = mallinfo2();
        return static_cast<double>(heap.uordblks + heap.hblkhd) / 1024;  // large blocks are mapped by themselves
    };
    for (auto _ : state) {
        const double before = heapAfter(WARM);
        state.counters["KiB grown"] = heapAfter(ALL) - before;
    }
    TestManager::Instance->State = TestManager::TestManagerStateEnum::Complete;  // or the end would count as a failure
}

void OnlyOnce(benchmark::internal::Benchmark* run) {
    run->Iterations(1)->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(OneCycle, FreshSaveToResultsAndBack, "FirstBombTestFixture")->Apply(OnlyOnce);
BENCHMARK_CAPTURE(OneCycle, Soak, "SoakTestFixture")->Apply(OnlyOnce);
BENCHMARK(FiftySoakCycles)->Apply(OnlyOnce);

}  // namespace
