#pragma once

#include <fmt/format.h>

#include <string>
#include <string_view>

namespace log4cxx {
class Logger;
}

namespace engine {

enum class LogLevel { Debug, Info, Warn, Error };

/// A named logger of the logging library, without that library's headers. Loggers of one name are the same logger,
/// and dots in a name make a hierarchy. A message is only put together when somebody will read it.
class Logger {
public:
    enum class Route {
        Console,  ///< until logging is set up: warnings and errors go straight to the engine's console
        Library,  ///< to the levels and appenders of the logging library
        Nowhere,
    };

    /// Holds for all loggers. Call it again after a change to the library's levels, which loggers remember.
    static void SetRoute(Route newRoute);

    explicit Logger(std::string name);

    const std::string& Name() const { return name; }
    bool IsEnabled(LogLevel level) const {
        if (knownConfiguration != configuration) FindThreshold();
        return static_cast<int>(level) >= threshold;
    }
    /// Writes a finished text.
    void Write(LogLevel level, std::string_view text) const;

    template <class... Args>
    void Debug(fmt::format_string<Args...> format, Args&&... args) const {
        if (IsEnabled(LogLevel::Debug)) Format(LogLevel::Debug, format, fmt::make_format_args(args...));
    }
    template <class... Args>
    void Info(fmt::format_string<Args...> format, Args&&... args) const {
        if (IsEnabled(LogLevel::Info)) Format(LogLevel::Info, format, fmt::make_format_args(args...));
    }
    template <class... Args>
    void Warn(fmt::format_string<Args...> format, Args&&... args) const {
        if (IsEnabled(LogLevel::Warn)) Format(LogLevel::Warn, format, fmt::make_format_args(args...));
    }
    template <class... Args>
    void Error(fmt::format_string<Args...> format, Args&&... args) const {
        if (IsEnabled(LogLevel::Error)) Format(LogLevel::Error, format, fmt::make_format_args(args...));
    }

private:
    void Format(LogLevel level, fmt::string_view format, fmt::format_args args) const;
    void FindThreshold() const;

    static inline Route route = Route::Console;
    static inline int configuration = 0;  ///< counts the changes

    std::string name;
    // Found on first use, so that a logger can be a static constant.
    mutable int knownConfiguration = -1;
    mutable int threshold = 0;
    mutable log4cxx::Logger* library = nullptr;  ///< owned by the library
};

}  // namespace engine
