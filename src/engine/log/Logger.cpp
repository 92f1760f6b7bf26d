#include "engine/log/Logger.h"

#include <log4cxx/level.h>
#include <log4cxx/logger.h>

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

struct Logger::Backend {
    log4cxx::LoggerPtr Logger;
};

Logger::Logger(std::string name) : name(std::move(name)) {}

bool Logger::IsEnabled(LogLevel level) const {
    return Resolve().Logger->isEnabledFor(LibraryLevel(level));
}

void Logger::Write(LogLevel level, std::string_view text) const {
    Resolve().Logger->log(LibraryLevel(level), std::string(text));
}

void Logger::Format(LogLevel level, fmt::string_view format, fmt::format_args args) const {
    if (IsEnabled(level)) Write(level, fmt::vformat(format, args));
}

const Logger::Backend& Logger::Resolve() const {
    if (!backend) backend = std::make_shared<Backend>(Backend{log4cxx::Logger::getLogger(name)});
    return *backend;
}

}  // namespace engine
