#include <benchmark/benchmark.h>

#include "core/Bomb.h"
#include "core/TimerComponent.h"
#include "core/generation/BombGenerator.h"
#include "core/generation/SampleBomb.h"
#include "core/needy/NeedyComponent.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/render/Graphics.h"
#include "engine/render/Occluder.h"
#include "engine/render/light/Studio.h"

namespace {

using namespace game;
using engine::Application;
using engine::GameObject;
using enum ComponentTypeEnum;
using Kinds = std::vector<ComponentTypeEnum>;

/// The bombs of a benchmark. Each kind is named, so that no seed spares it the costly ones.
const std::vector<Kinds> ELEVEN_MODULES = {
    {Wires, BigButton, Keypad, Simon, WhosOnFirst, Memory, Morse, Venn, WireSequence, Maze, Password}};
/// A case has only eleven slots. Two of them, with two timers and two sets of widgets, cost more than one would.
const std::vector<Kinds> ALL_KINDS = {{Wires, BigButton, Keypad, Simon, WhosOnFirst, Memory, Morse},
                                      {Venn, WireSequence, Maze, Password, NeedyVentGas, NeedyCapacitor, NeedyKnob}};

/// Until the needy modules are awake.
constexpr int WAKING_FRAMES = 120;
/// Less than their countdown, so that all of them are at work throughout.
constexpr int RUNNING_FRAMES = 2000;

GeneratorSetting SettingOf(const Kinds& kinds) {
    GeneratorSetting setting{.TimeBeforeNeedyActivation = 0};
    for (const ComponentTypeEnum kind : kinds) setting.ComponentPools.push_back({.Count = 1, .ComponentTypes = {kind}});
    return setting;
}

/// Side by side, under one object.
GameObject& StartBombs(const std::vector<Kinds>& bombs) {
    GameObject& table = GameObject::Create("Table");
    for (const Kinds& kinds : bombs) {
        GameObject& place = GameObject::Create("Sample", &table);
        place.SetLocalPosition(engine::RIGHT * (0.7f * place.SiblingIndex()));
        place.AddComponent<SampleBomb>([&](SampleBomb& wanted) {
            wanted.Setting = SettingOf(kinds);
            wanted.StartsTimer = true;
        });
    }
    for (int frame = 0; frame < WAKING_FRAMES; ++frame) Application::RunFrame();
    return table;
}

void Remove(GameObject& object) {
    engine::Destroy(&object);
    Application::RunFrame();
}

/// With the frame in which its modules start, and their activation: many make their puzzle only then.
void BuildBombOf11Modules(benchmark::State& state) {
    Remove(StartBombs(ELEVEN_MODULES));  // reads the templates
    BombGenerator& generator = SampleBomb::CreateGenerator();
    const GeneratorSetting setting = SettingOf(ELEVEN_MODULES.front());
    int seed = 0;
    for (auto _ : state) {
        Bomb& bomb = SampleBomb::Build(generator, setting, ++seed);
        Application::RunFrame();
        bomb.ActivateComponents();
        state.PauseTiming();
        Remove(bomb.Owner());
        state.ResumeTiming();
    }
    Remove(generator.Owner());
}
BENCHMARK(BuildBombOf11Modules)->Unit(benchmark::kMillisecond);

void HeadlessBombFrame(benchmark::State& state, const std::vector<Kinds>& bombs) {
    GameObject& table = StartBombs(bombs);
    for (auto _ : state) Application::RunFrame();
    for (const NeedyComponent* needy : table.GetComponentsInChildren<NeedyComponent>())
        state.counters["needy_awake"] += needy->State() == NeedyComponent::NeedyStateEnum::Running;
    state.counters["bomb_seconds"] = table.GetComponentInChildren<TimerComponent>()->TimeElapsed();
    Remove(table);
}
BENCHMARK_CAPTURE(HeadlessBombFrame, 11Modules, ELEVEN_MODULES)
    ->Iterations(RUNNING_FRAMES)
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(HeadlessBombFrame, AllKinds, ALL_KINDS)->Iterations(RUNNING_FRAMES)->Unit(benchmark::kMicrosecond);

/// Counts what a picture with a fresh shadow takes. The modules on the far side are drawn too, which play is spared.
/// Its time includes opening the device.
void PictureOfBombsOfAllKinds(benchmark::State& state) {
    GameObject& table = StartBombs(ALL_KINDS);
    for (engine::Occluder* occluder : table.GetComponentsInChildren<engine::Occluder>()) occluder->SetEnabled(false);
    for (auto _ : state) engine::Studio::Portrait(table, 1280, 720);
    state.counters["calls"] = engine::Graphics::Statistics().DrawCalls;
    state.counters["triangles"] = engine::Graphics::Statistics().Triangles;
    Remove(table);
}
BENCHMARK(PictureOfBombsOfAllKinds)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
