#pragma once

#include <fmt/format.h>

#include <memory>
#include <string>
#include <string_view>

namespace engine {

enum class LogLevel { Debug, Info, Warn, Error };

/// A named logger of the logging library, without that library's headers. Loggers of one name are the same logger,
/// and dots in a name make a hierarchy. A message is only put together when somebody will read it.
class Logger {
public:
    explicit Logger(std::string name);

    const std::string& Name() const { return name; }
    bool IsEnabled(LogLevel level) const;
    /// Writes a finished text.
    void Write(LogLevel level, std::string_view text) const;

    template <class... Args>
    void Debug(fmt::format_string<Args...> format, Args&&... args) const {
        Format(LogLevel::Debug, format, fmt::make_format_args(args...));
    }
    template <class... Args>
    void Info(fmt::format_string<Args...> format, Args&&... args) const {
        Format(LogLevel::Info, format, fmt::make_format_args(args...));
    }
    template <class... Args>
    void Warn(fmt::format_string<Args...> format, Args&&... args) const {
        Format(LogLevel::Warn, format, fmt::make_format_args(args...));
    }
    template <class... Args>
    void Error(fmt::format_string<Args...> format, Args&&... args) const {
        Format(LogLevel::Error, format, fmt::make_format_args(args...));
    }

private:
    struct Backend;

    void Format(LogLevel level, fmt::string_view format, fmt::format_args args) const;
    const Backend& Resolve() const;

    std::string name;
    mutable std::shared_ptr<Backend> backend;  ///< found on first use, so that a logger can be a static constant
};

}  // namespace engine
