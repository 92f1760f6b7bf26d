#include "engine/log/Console.h"

#include <fmt/format.h>

#include <cstdio>

namespace engine {

void Console::Write(LogType type, const std::string& text, const std::string& place) {
    if (type == LogType::Log ? PrintsPlainMessages : PrintsProblems) {
        const std::string line = place.empty() ? text : fmt::format("{}\n    at {}", text, place);
        std::fprintf(stderr, line.ends_with('\n') ? "%s" : "%s\n", line.c_str());
    }
    OnMessage(text, place, type);
}

}  // namespace engine
