/*
 * Steps the application one frame per benchmark iteration and keeps the worst values seen, so that
 * a single slow frame is not lost in an average.
 */
#include "Frames.h"

#include <sys/resource.h>

#include <chrono>
#include <ctime>

#include "engine/Application.h"
#include "engine/render/Graphics.h"

using namespace engine;

void MeasureFrames(benchmark::State& state, const std::function<void(int frame)>& change) {
    const auto keepMost = [&](const char* counter, double value) {
        // A counter that does not exist yet starts at 0, so the first frame's value is kept.
        state.counters[counter] = std::max<double>(state.counters[counter], value);
    };
    int frame = 0;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        change(frame++);
        Application::RunFrame();
        const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
        keepMost("longest_ms", passed.count());
        keepMost("calls", Graphics::Statistics().DrawCalls);
        keepMost("triangles", Graphics::Statistics().Triangles);
    }
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    // Linux gives the peak in KiB: 250000 becomes 256 MB. It covers the whole process, with all
    // that was set up before the first iteration.
    state.counters["MB"] = usage.ru_maxrss * 1024 / 1e6;
}

double MillisecondsOfThisThread() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

void AsFrames(benchmark::internal::Benchmark* run) {
    run->Iterations(120)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
}
