#pragma once

#include <boost/describe/enum.hpp>
#include <exception>
#include <string>

#include "engine/scene/Event.h"

namespace engine {

BOOST_DEFINE_ENUM_CLASS(LogType, Error, Assert, Warning, Log, Exception)

/// The engine's own messages: printed to the standard error stream, and told to whoever listens.
class Console {
public:
    /// Text, place (empty where it is not known) and type of every message.
    static inline Event<void(const std::string&, const std::string&, LogType)> OnMessage;
    /// Off, plain messages reach only the listeners.
    static inline bool PrintsPlainMessages = false;
    static inline bool PrintsProblems = true;  ///< the same for all others

    static void Write(LogType type, const std::string& text, const std::string& place = {});
    static void Log(const std::string& text) { Write(LogType::Log, text); }
    static void Warning(const std::string& text) { Write(LogType::Warning, text); }
    static void Error(const std::string& text) { Write(LogType::Error, text); }

    /// Runs a piece of the game. An exception that leaves it becomes a message, and the game goes on.
    template <class Action, class DescribePlace>
    static void Guard(Action&& action, DescribePlace&& place) {
        try {
            action();
        } catch (const std::exception& exception) {
            Write(LogType::Exception, exception.what(), place());
        } catch (...) {
            Write(LogType::Exception, "An exception of unknown class", place());
        }
    }
};

}  // namespace engine
