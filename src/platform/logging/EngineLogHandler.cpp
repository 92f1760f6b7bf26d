#include "platform/logging/EngineLogHandler.h"

#include <utility>

#include "engine/data/Enums.h"
#include "engine/log/Logger.h"

namespace game {
namespace {

const engine::Logger engineLogHandlerLog(EngineLogHandler::LOGGER_NAME);

bool isSubscribed = false;

}  // namespace

void EngineLogHandler::Subscribe() {
    if (!std::exchange(isSubscribed, true)) engine::Console::OnMessage.Add(&HandleEngineLogMessage);
}

void EngineLogHandler::HandleEngineLogMessage(const std::string& condition, const std::string& stackTrace,
                                              engine::LogType type) {
    if (condition.starts_with('[') || type == engine::LogType::Log) return;
    const auto level = type == engine::LogType::Warning ? engine::LogLevel::Warn : engine::LogLevel::Error;
    const std::string place = stackTrace.empty() ? "" : " \nat: " + stackTrace;
    engineLogHandlerLog.Write(level, fmt::format("{0}: {1}{2}", engine::NameOf(type), condition, place));
}

}  // namespace game
