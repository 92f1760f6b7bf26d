#pragma once

#include <benchmark/benchmark.h>

#include <functional>

/// Runs a frame for each iteration, with a change before it, and notes the longest frame, the most draw calls and
/// triangles, and the most memory that the process has held.
void MeasureFrames(benchmark::State& state, const std::function<void(int frame)>& change);

/// Of the processor's time, so that other programs and waiting do not count.
double MillisecondsOfThisThread();

/// The processor's time is that of all cores together.
void AsFrames(benchmark::internal::Benchmark* run);
