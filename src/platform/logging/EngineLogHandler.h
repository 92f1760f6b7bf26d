#pragma once

#include "engine/log/Console.h"

namespace game {

/// Carries the engine's own warnings and errors into the log.
class EngineLogHandler {
public:
    static constexpr const char* LOGGER_NAME = "Engine";

    /// Listens to the engine's console; a second call changes nothing.
    static void Subscribe();
    /// A message that begins with "[" came from a logger, and is not sent back.
    static void HandleEngineLogMessage(const std::string& condition, const std::string& stackTrace,
                                       engine::LogType type);
};

}  // namespace game
