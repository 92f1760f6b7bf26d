#include <benchmark/benchmark.h>

#include "core/Bomb.h"
#include "core/TimerComponent.h"
#include "core/generation/BombGenerator.h"
#include "core/generation/SampleBomb.h"
#include "engine/Application.h"
#include "engine/Engine.h"

namespace {

using namespace game;
using engine::Application;

const GeneratorSetting ELEVEN_MODULES{
    .TimeLimit = 3600,
    .ComponentPools = {{.Count = 11, .SpecialComponentType = SpecialComponentTypeEnum::ALL_SOLVABLE}}};

void Remove(const engine::Component& component) {
    engine::Destroy(&component.Owner());
    Application::RunFrame();
}

void BuildBombOf11Modules(benchmark::State& state) {
    BombGenerator& generator = SampleBomb::CreateGenerator();
    int seed = 0;
    for (auto _ : state) {
        const Bomb& bomb = SampleBomb::Build(generator, ELEVEN_MODULES, ++seed);
        state.PauseTiming();
        Remove(bomb);
        state.ResumeTiming();
    }
    Remove(generator);
}
BENCHMARK(BuildBombOf11Modules)->Unit(benchmark::kMillisecond);

void HeadlessFrameOfRunningBombOf11Modules(benchmark::State& state) {
    const auto& sample = engine::GameObject::Create("Sample").AddComponent<SampleBomb>([](SampleBomb& wanted) {
        wanted.Setting = ELEVEN_MODULES;
        wanted.StartsTimer = true;
    });
    TimerComponent& timer = *sample.Bomb->GetTimer();
    for (auto _ : state) {
        if (timer.TimeRemaining < 1) timer.SetTimeRemaing(ELEVEN_MODULES.TimeLimit);
        Application::RunFrame();
    }
    Remove(sample);
}
BENCHMARK(HeadlessFrameOfRunningBombOf11Modules)->Unit(benchmark::kMicrosecond);

}  // namespace
