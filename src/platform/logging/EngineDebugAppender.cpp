#include "platform/logging/EngineDebugAppender.h"

#include <utility>

#include "platform/logging/EngineLogHandler.h"

namespace game::appenders {

IMPLEMENT_LOG4CXX_OBJECT(EngineDebugAppender)

void EngineDebugAppender::append(const spi::LoggingEventPtr& event, helpers::Pool& pool) {
    LogString text;
    if (const LayoutPtr layout = getLayout())
        layout->format(text, event, pool);
    else
        text = "[" + event->getLoggerName() + "] " + event->getMessage();

    const int level = event->getLevel()->toInt();
    if (level >= Level::ERROR_INT && !std::exchange(HasLoggedError, true)) LoggedError = text;
    if (event->getLoggerName() == EngineLogHandler::LOGGER_NAME) return;  // the console has shown it already

    using enum engine::LogType;
    engine::Console::Write(level >= Level::ERROR_INT ? Error : level >= Level::WARN_INT ? Warning : Log, text);
}

}  // namespace game::appenders
