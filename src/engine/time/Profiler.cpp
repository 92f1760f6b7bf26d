#include "engine/time/Profiler.h"

#include <chrono>
#include <fstream>
#include <optional>

#include "engine/time/Time.h"

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

std::ofstream output;
std::optional<Clock::time_point> lastMark;  ///< none until the first whole frame

}  // namespace

void Profiler::Start(const std::filesystem::path& file) {
    Stop();
    output.open(file);
    if (!output) throw std::runtime_error(file.string() + " cannot be written");
    isRunning = true;
}

void Profiler::Stop() {
    if (lastMark) output << '\n';
    output = {};
    lastMark.reset();
    isRunning = false;
}

void Profiler::WriteFrame() {
    output << (lastMark ? "\n" : "") << "frame=" << Time::FrameCount();
    lastMark = Clock::now();
}

void Profiler::WritePhase(const char* phase) {
    if (!lastMark) return;
    output << ' ' << phase << '=' << (Clock::now() - *lastMark) / std::chrono::microseconds(1);
    lastMark = Clock::now();
}

}  // namespace engine
