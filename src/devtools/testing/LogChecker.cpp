/*
 * Hangs an in-memory appender on the log4cxx root logger for as long as the object lives, so that
 * the lines reaching it can be read back. Setup runs at construction and after each configuration
 * change, since a new configuration can leave the root without this appender.
 */
#include "devtools/testing/LogChecker.h"

#include <log4cxx/logger.h>
#include <log4cxx/patternlayout.h>

#include "platform/logging/LogMan.h"
#include "platform/logging/SaveOnRequestAppender.h"

namespace game {

LogChecker::LogChecker() : memoryAppender(std::make_shared<appenders::SaveOnRequestAppender>()) {
    memoryAppender->setLayout(std::make_shared<log4cxx::PatternLayout>("%5level %date{ISO8601} [%logger{1}] %message"));
    Setup();
    LogMan::OnConfigurationChanged.Add(this, &LogChecker::Setup);
}

LogChecker::~LogChecker() {
    // The callback goes first, so that a configuration change cannot put the appender back once it
    // is removed.
    LogMan::OnConfigurationChanged.Remove(this);
    log4cxx::Logger::getRootLogger()->removeAppender(memoryAppender);
}

std::vector<std::string> LogChecker::Messages() const {
    return memoryAppender->Rendered();
}

void LogChecker::Clear() {
    memoryAppender->Clear();
}

void LogChecker::Setup() {
    const log4cxx::LoggerPtr root = log4cxx::Logger::getRootLogger();
    // Whether or not the appender outlived the change, it is attached exactly once after these two
    // calls.
    root->removeAppender(memoryAppender);
    root->addAppender(memoryAppender);
}

}  // namespace game
