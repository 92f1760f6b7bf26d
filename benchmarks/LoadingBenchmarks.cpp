/*
 * Measures how long the main thread is busy in each frame while a scene is read in the background,
 * from the request until the scene is read but not yet activated.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "Frames.h"
#include "engine/Application.h"
#include "engine/scene/Preload.h"
#include "engine/scene/Scenes.h"

namespace {

/// From cold caches, in frames that do nothing else. The longest may take 8 ms.
void SceneReadInBackground(benchmark::State& state, const char* name) {
    engine::Preload::IsEnabled = true;
    engine::Application::RunFrame();
    double longest = 0, frames = 0;
    for (auto _ : state) {
        const auto load = engine::Scenes::Load(name);
        // Holding activation back keeps the switch of scenes out of the figures. IsDone ends the
        // loop too, so that a load which finishes without being read is reported below.
        for (load->AllowActivation = false; !load->IsRead && !load->IsDone; ++frames) {
            const auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(16'667);
            const double before = MillisecondsOfThisThread();
            engine::Application::RunFrame();
            // Thread time leaves out the sleep, which only holds the loop to about 60 frames a
            // second.
            longest = std::max(longest, MillisecondsOfThisThread() - before);
            std::this_thread::sleep_until(next);
        }
        if (!load->IsRead) state.SkipWithError("The scene could not be read");
    }
    state.counters["longest_ms"] = longest;
    state.counters["frames"] = frames;
}
BENCHMARK_CAPTURE(SceneReadInBackground, Main, "mainScene")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(SceneReadInBackground, Gameplay, "gameplayScene")->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
