#pragma once

#include <filesystem>

#include "engine/scene/Event.h"

namespace engine {

/// The running engine: one frame after another, each in the same order, until somebody asks to quit.
class Application {
public:
    /// The length of a frame when no display sets the pace.
    static constexpr float FIXED_FRAME_SECONDS = 1.0f / 60;

    /// Where the player's files are kept.
    static inline std::filesystem::path PersistentDataPath;
    /// Turns the log on.
    static inline bool IsDevelopmentBuild = false;

    /// The game goes to the background (true) or comes back (false).
    static inline Event<void(bool paused)> OnPause;
    /// Raised once at the end, while every object still lives.
    static inline Event<void()> OnQuitting;

    /// Runs one frame that covers this much real time.
    static void RunFrame(float realSeconds = FIXED_FRAME_SECONDS);

    /// Ends the run after this frame.
    static void Quit(int code = 0);
    /// For whenever the run ends.
    static void SetExitCode(int code) { exitCode = code; }
    static bool IsQuitting() { return isQuitting; }
    static int ExitCode() { return exitCode; }
    /// Raises `OnQuitting` and destroys every object.
    static void Shutdown();
    /// Ends the process with code 1 from inside a call that must not return: says why, raises `OnQuitting`, and
    /// destroys nothing.
    [[noreturn]] static void Abandon(std::string_view reason);

private:
    static void AdvanceClocks(float realSeconds);
    static void RunPhysicsSteps();

    static inline bool isQuitting = false;
    static inline int exitCode = 0;
    static inline double physicsTime = 0;
};

}  // namespace engine
