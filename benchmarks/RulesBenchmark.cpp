#include <benchmark/benchmark.h>

#include "rules/BombRules.h"
#include "rules/RuleManager.h"

namespace {

using namespace game;

/// Aim: 2 ms.
void AllRulesOfASeed(benchmark::State& state) {
    int seed = 0;
    for (auto _ : state) benchmark::DoNotOptimize(RuleManager::GenerateBombRules({.Seed = ++seed}));
}
BENCHMARK(AllRulesOfASeed)->Unit(benchmark::kMillisecond);

/// Aim: 10 ms.
void MillionSeededDraws(benchmark::State& state) {
    SeededRandom random(1);
    for (auto _ : state) {
        for (int i = 0; i < 1'000'000; ++i) benchmark::DoNotOptimize(random.Next(100));
    }
}
BENCHMARK(MillionSeededDraws)->Unit(benchmark::kMillisecond);

}  // namespace
