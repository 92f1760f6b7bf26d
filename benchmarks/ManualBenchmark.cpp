#include <benchmark/benchmark.h>
#include <malloc.h>
#include <unistd.h>

#include <ctime>
#include <fstream>
#include <utility>

#include "Frames.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/render/Graphics.h"
#include "input/QvInputManager.h"
#include "manual/viewer/InGameManual.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/viewer/InteractiveManualLargePageView.h"

using namespace engine;
using namespace game;

namespace {

double ResidentMegabytes() {
    long size = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> size >> resident;
    return resident * sysconf(_SC_PAGESIZE) / 1e6;
}

/// Of the game's thread alone: no worker, and not a software driver's filling of pixels.
double ThreadMilliseconds() {
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return used.tv_sec * 1e3 + used.tv_nsec / 1e6;
}

void RunUntilLoaded(const InteractiveManual& viewer) {
    do Application::RunFrame();
    while (viewer.IsLoading());
    Application::RunFrame();
}

/// With the fade that follows.
void Close(InGameManual& holder) {
    holder.Owner().SetActive(false);
    for (int frame = 0; frame < 32; ++frame) Application::RunFrame();
}

/// Drawn once and closed again, so that the driver's shaders do not count as the viewer's.
InGameManual& ClosedViewer() {
    Graphics::OpenOffScreen();
    InGameManual& holder = *Instantiate(Templates::Get("manual/InGameManual")).GetComponent<InGameManual>();
    holder.InteractiveManual->SelectableManager = QvInputManager::Create().ManualSelectableManager;
    RunUntilLoaded(*holder.InteractiveManual);
    Close(holder);
    return holder;
}

/// From the black screen to the last thumbnail. The fade takes 500 ms.
void ManualGridShows(benchmark::State& state) {
    InGameManual& holder = ClosedViewer();
    for (auto _ : state) {
        holder.Owner().SetActive(true);
        RunUntilLoaded(*holder.InteractiveManual);
        holder.Owner().SetActive(false);
    }
}
BENCHMARK(ManualGridShows)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);

/// Leafs through all spreads and back, one in ten frames. The viewer may take 60 MB, and has to give them back.
void ManualPagesTurn(benchmark::State& state) {
    InGameManual& holder = ClosedViewer();
    InteractiveManual& viewer = *holder.InteractiveManual;
    malloc_trim(0);
    const double before = ResidentMegabytes();
    holder.Owner().SetActive(true);
    viewer.ShowLargeManualPages();
    viewer.LargePageView->ToggleSideBySideView();
    RunUntilLoaded(viewer);

    double most = 0, busiest = 0, unready = 0, used = ThreadMilliseconds();
    MeasureFrames(state, [&](int frame) {
        most = std::max(most, ResidentMegabytes());
        const double usedBefore = std::exchange(used, ThreadMilliseconds());
        busiest = std::max(busiest, used - usedBefore);
        if (frame % 10 != 0) return;
        unready += viewer.IsLoading();
        if (frame / 110 % 2 == 0)
            viewer.LargePageView->NextPage();
        else
            viewer.LargePageView->PreviousPage();
    });
    Close(holder);
    state.counters["busiest_ms"] = busiest;
    state.counters["turns unready"] = unready;
    state.counters["open MB"] = most - before;
    state.counters["closed MB"] = ResidentMegabytes() - before;
}
BENCHMARK(ManualPagesTurn)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(220);

}  // namespace
