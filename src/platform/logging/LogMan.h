#pragma once

#include <filesystem>

#include "engine/scene/Event.h"

namespace game {

/// Sets up logging: from the resource "logConfig.xml" in a development run, and switched off in a release run.
class LogMan {
public:
    /// While one lives, no logger writes at the debug level, at which moves and selections are told.
    class DebugSilence {
    public:
        DebugSilence();
        DebugSilence(const DebugSilence&) = delete;
        DebugSilence& operator=(const DebugSilence&) = delete;
        ~DebugSilence();
    };

    static constexpr const char* DEFAULT_LOG_CONFIG = "logConfig.xml";

    /// Raised when the library has been set up anew, which detaches every appender.
    static inline engine::Event<void()> OnConfigurationChanged;

    /// Runs at every start of the first scene.
    static void SetupInitialLogging();
    /// Turns logging on for the rest of the run, whatever its kind: a test run must hear every error.
    static void ForceLoggingOn();

    /// A missing or broken resource leaves the basic configuration: everything to the engine's console.
    static void SetupLoggingFromEmbeddedConfig(bool consoleOnly);
    static void ConfigureConsoleLogging();
    /// Gives a logger the level that is set on another, unless it has one of its own. It must not have been used yet.
    static void CopyLevel(const std::string& from, const std::string& to);
    static void ConfigureFromExternalFile(const std::filesystem::path& logConfigFilename);
    static void WriteOutExternalLogConfigFile(const std::filesystem::path& logConfigFilename);
};

}  // namespace game
