#pragma once

#include <filesystem>

namespace engine {

/// Writes a line for each frame with the microseconds that each of its phases took. It costs nothing while stopped.
class Profiler {
public:
    /// Replaces the file; one that was being written is closed. Throws when it cannot.
    static void Start(const std::filesystem::path& file);
    static void Stop();

    static void BeginFrame() {
        if (isRunning) WriteFrame();
    }
    /// The time since the last mark belongs to this phase.
    static void Mark(const char* phase) {
        if (isRunning) WritePhase(phase);
    }

private:
    static void WriteFrame();
    static void WritePhase(const char* phase);

    static inline bool isRunning = false;
};

}  // namespace engine
