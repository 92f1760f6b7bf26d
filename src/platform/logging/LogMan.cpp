#include "platform/logging/LogMan.h"

#include <log4cxx/basicconfigurator.h>
#include <log4cxx/logmanager.h>
#include <log4cxx/patternlayout.h>
#include <log4cxx/xml/domconfigurator.h>

#include <map>
#include <pugixml.hpp>

#include "engine/Application.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"
#include "engine/log/Console.h"
#include "engine/log/Logger.h"
#include "platform/logging/EngineDebugAppender.h"
#include "platform/logging/EngineLogHandler.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using engine::Console;
using engine::Logger;

constexpr const char* CONSOLE_ONLY_LOG_CONFIG = "consoleOnlyLogConfig.xml";

const Logger logManLog("Logging");

/// What `CopyLevel` has done, to be done again after each configuration.
std::map<std::string, std::string> levelsFrom;

bool isForcedOn = false;
int silences = 0;

bool IsLogging() {
    return engine::Application::IsDevelopmentBuild || isForcedOn;
}

void SetThreshold(const log4cxx::LevelPtr& level) {
    if (!IsLogging()) return;
    log4cxx::LogManager::getLoggerRepository()->setThreshold(level);
    Logger::SetRoute(Logger::Route::Library);
}

/// The library would only print its complaint and leave the loggers without an appender. Throws.
void RequireConfiguration(const fs::path& file) {
    pugi::xml_document document;
    const auto parsed = document.load_file(file.c_str());
    if (!parsed) throw engine::ContentError(file.string(), parsed.description());
    if (!std::string_view(document.document_element().name()).ends_with("configuration"))
        throw engine::ContentError(file.string(), "this is no log configuration");
}

fs::path EmbeddedConfig(const std::string& name) {
    const auto file = engine::Resources::Find(name);
    if (!file) throw engine::ContentError(name, "there is no such file");
    return *file;
}

void ResetLibrary() {
    log4cxx::LogManager::getLoggerRepository()->resetConfiguration();
    log4cxx::LogManager::getLoggerRepository()->setConfigured(true);
}

void ConfigureFrom(const fs::path& file) {
    RequireConfiguration(file);
    // The library turns a path's letters beyond ASCII into question marks, so it gets the open file under a plain name.
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> opened(std::fopen(file.c_str(), "re"), &std::fclose);
    if (!opened) throw engine::ContentError(file.string(), "it cannot be read");
    ResetLibrary();
    log4cxx::xml::DOMConfigurator::configure(fmt::format("/dev/fd/{}", fileno(opened.get())));
    for (const auto& [to, from] : levelsFrom) LogMan::CopyLevel(from, to);
    Logger::SetRoute(Logger::Route::Library);
    LogMan::OnConfigurationChanged();
}

void ConfigureBasic() {
    ResetLibrary();
    const auto appender = std::make_shared<appenders::EngineDebugAppender>();
    appender->setLayout(std::make_shared<log4cxx::PatternLayout>("[%p] %c: %m"));
    log4cxx::BasicConfigurator::configure(appender);
    Logger::SetRoute(Logger::Route::Library);
    LogMan::OnConfigurationChanged();
}

void Configure(bool consoleOnly) {
    Console::PrintsPlainMessages |= engine::Application::IsDevelopmentBuild;
    Console::Log(consoleOnly ? "Configuring logging for the console." : "Configuring logging.");
    if (IsLogging())
        LogMan::SetupLoggingFromEmbeddedConfig(consoleOnly);
    else
        Logger::SetRoute(Logger::Route::Nowhere);
}

const bool CHECKS_LOG_MAN = engine::ContentCheck::Register([](engine::ContentCheck& check) {
    for (const char* name : {LogMan::DEFAULT_LOG_CONFIG, CONSOLE_ONLY_LOG_CONFIG})
        check.Try([name] { RequireConfiguration(EmbeddedConfig(name)); });
});

}  // namespace

LogMan::DebugSilence::DebugSilence() {
    if (silences++ == 0) SetThreshold(log4cxx::Level::getInfo());
}

LogMan::DebugSilence::~DebugSilence() {
    if (--silences == 0) SetThreshold(log4cxx::Level::getAll());
}

void LogMan::SetupInitialLogging() {
    Configure(false);
    EngineLogHandler::Subscribe();
    logManLog.Info("Logging start.");
}

void LogMan::ForceLoggingOn() {
    isForcedOn = true;
    SetupInitialLogging();
}

void LogMan::SetupLoggingFromEmbeddedConfig(bool consoleOnly) {
    Console::Log("Configuring logging from embedded logConfig asset.");
    try {
        ConfigureFrom(EmbeddedConfig(consoleOnly ? CONSOLE_ONLY_LOG_CONFIG : DEFAULT_LOG_CONFIG));
        logManLog.Info("Logging successfully configured from embedded logConfig asset.");
    } catch (const std::exception& failure) {
        Console::Warning(fmt::format("Embedded log configuration failed; using the basic one. {}", failure.what()));
        ConfigureBasic();
    }
}

void LogMan::ConfigureConsoleLogging() {
    Configure(true);
}

void LogMan::CopyLevel(const std::string& from, const std::string& to) {
    levelsFrom[to] = from;
    const log4cxx::LoggerPtr logger = log4cxx::Logger::getLoggerLS(to);
    if (!logger->getLevel()) logger->setLevel(log4cxx::Logger::getLoggerLS(from)->getLevel());
}

void LogMan::ConfigureFromExternalFile(const fs::path& logConfigFilename) {
    try {
        const std::string file = fs::absolute(logConfigFilename).string();
        if (!fs::exists(file))
            return Console::Log(
                fmt::format("External log config file ({0}) does not exist. Using embedded config.", file));
        Console::Log(fmt::format("Configuring using external log config file: {0}.", file));
        ConfigureFrom(file);
        logManLog.Info("Logging successfully configured from external file.");
    } catch (const std::exception& failure) {
        Console::Warning(fmt::format("External log configuration failed! Error:{}", failure.what()));
    }
}

void LogMan::WriteOutExternalLogConfigFile(const fs::path& logConfigFilename) {
    Console::Log(fmt::format("Saving external log config file ({0}) for user editing.", logConfigFilename.string()));
    try {
        fs::copy_file(EmbeddedConfig(DEFAULT_LOG_CONFIG), logConfigFilename, fs::copy_options::overwrite_existing);
    } catch (const std::exception& failure) {
        Console::Warning(fmt::format("Saving external log configuration failed! Error:{}", failure.what()));
    }
}

}  // namespace game
