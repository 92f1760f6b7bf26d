#pragma once

#include "engine/log/Console.h"
#include "engine/log/Logger.h"

namespace game {

/// Logs what is wrong with a mod. The player has to learn of it, so where logging is off it goes to the console.
template <class... Args>
void ReportModProblem(const engine::Logger& logger, engine::LogLevel level, fmt::format_string<Args...> format,
                      Args&&... args) {
    const std::string line = fmt::format(format, std::forward<Args>(args)...);
    if (logger.IsEnabled(level))
        logger.Write(level, line);
    else
        engine::Console::Warning(line);
}

}  // namespace game
