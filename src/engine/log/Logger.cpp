#include "engine/log/Logger.h"

#include <log4cxx/level.h>
#include <log4cxx/logger.h>
#include <log4cxx/spi/loggingevent.h>

#include "engine/log/Console.h"

namespace engine {
namespace {

log4cxx::LevelPtr LibraryLevel(LogLevel level) {
    switch (level) {
        case LogLevel::Debug: return log4cxx::Level::getDebug();
        case LogLevel::Info: return log4cxx::Level::getInfo();
        case LogLevel::Warn: return log4cxx::Level::getWarn();
        case LogLevel::Error: break;
    }
    return log4cxx::Level::getError();
}

}  // namespace

Logger::Logger(std::string name) : name(std::move(name)) {}

void Logger::SetRoute(Route newRoute) {
    route = newRoute;
    ++configuration;
}

void Logger::Write(LogLevel level, std::string_view text) const {
    if (!IsEnabled(level)) return;
    if (route == Route::Library) {
        log4cxx::helpers::Pool pool;
        library->callAppenders(std::make_shared<log4cxx::spi::LoggingEvent>(
                                   name, LibraryLevel(level), std::string(text), log4cxx::spi::LocationInfo()),
                               pool);
    } else if (level == LogLevel::Error) {
        Console::Error(fmt::format("[ERROR] {}: {}", name, text));
    } else {
        Console::Warning(fmt::format("[WARN] {}: {}", name, text));
    }
}

void Logger::Format(LogLevel level, fmt::string_view format, fmt::format_args args) const {
    Write(level, fmt::vformat(format, args));
}

void Logger::FindThreshold() const {
    constexpr int NO_LEVEL = static_cast<int>(LogLevel::Error) + 1;
    knownConfiguration = configuration;
    if (route != Route::Library) {
        threshold = route == Route::Console ? static_cast<int>(LogLevel::Warn) : NO_LEVEL;
        return;
    }
    // The library keeps every logger for good, so "Name #7" borrows that of "Name" instead of piling up its own.
    library = log4cxx::Logger::getLoggerLS(name.substr(0, name.find(" #"))).get();
    threshold = 0;
    while (threshold < NO_LEVEL && !library->isEnabledFor(LibraryLevel(static_cast<LogLevel>(threshold)))) ++threshold;
}

}  // namespace engine
