#include <log4cxx/logger.h>
#include <log4cxx/patternlayout.h>

#include "engine/Application.h"
#include "engine/data/Resources.h"
#include "engine/log/Console.h"
#include "platform/logging/LogMan.h"
#include "platform/logging/SaveOnRequestAppender.h"
#include "support/GameTest.h"

using namespace game;
using namespace testing;
using engine::Console;

namespace {

class Logging : public GameTest {
protected:
    Logging() {
        Console::OnMessage.Add([this](const std::string& text, auto&, auto) { heard.push_back(text); });
    }

    /// What reaches the console of one line at each level.
    std::vector<std::string> LogAtEachLevel() {
        heard.clear();
        logger.Debug("d");
        logger.Info("i");
        logger.Warn("ü");
        logger.Error("e{0}", 1);
        TakeErrors();
        return heard;
    }

    const engine::Logger logger{"Rules.Test"};
    std::vector<std::string> heard;
};

TEST_F(Logging, FollowsTheKindOfRun) {
    EXPECT_THAT(LogAtEachLevel(), ElementsAre("[WARN] Rules.Test: ü", "[ERROR] Rules.Test: e1"));

    LogMan::SetupInitialLogging();
    EXPECT_THAT(LogAtEachLevel(), IsEmpty()) << "a release run";

    LogMan::ForceLoggingOn();
    LogMan::SetupInitialLogging();
    EXPECT_THAT(LogAtEachLevel(),
                ElementsAre("[INFO] Rules.Test: i", "[WARN] Rules.Test: ü", "[ERROR] Rules.Test: e1"));

    LogMan::ConfigureConsoleLogging();
    EXPECT_THAT(LogAtEachLevel(), SizeIs(4)) << "where the console is the only window on the game";
}

TEST_F(Logging, ABrokenConfigurationGivesWayToTheBasicOne) {
    AddResource("logConfig.xml", "<log4j:configuration><root>");
    LogMan::ForceLoggingOn();
    EXPECT_THAT(heard, Contains(HasSubstr("log configuration failed")));
    EXPECT_THAT(LogAtEachLevel(), SizeIs(4));
}

TEST_F(Logging, ACopiedLevelStaysWhenTheGameStartsOver) {
    LogMan::ForceLoggingOn();
    LogMan::CopyLevel("Rules", logger.Name());
    LogMan::SetupInitialLogging();
    EXPECT_EQ(log4cxx::Logger::getLogger(logger.Name())->getLevel(), log4cxx::Level::getInfo());
}

TEST_F(Logging, IsConfiguredFromAPathWithAnyLetters) {
    LogMan::WriteOutExternalLogConfigFile(Folder / "Tür.xml");
    LogMan::ConfigureFromExternalFile(Folder / "Tür.xml");
    EXPECT_THAT(LogAtEachLevel(), SizeIs(3));
}

TEST_F(Logging, TheEnginesMessagesAreLoggedOnceHoweverOftenTheGameStartsOver) {
    LogMan::ForceLoggingOn();
    LogMan::SetupInitialLogging();
    const auto memory = std::make_shared<appenders::SaveOnRequestAppender>();
    memory->setLayout(std::make_shared<log4cxx::PatternLayout>("%p %c %m;"));
    log4cxx::Logger::getRootLogger()->addAppender(memory);

    heard.clear();
    Console::Log("plain");
    Console::Warning("odd");
    Console::Write(engine::LogType::Exception, "thrown", "Timer");
    logger.Warn("echoed");
    memory->SaveToFile(Folder / "logs/run.txt");

    EXPECT_EQ(engine::ReadFile(Folder / "logs/run.txt"),
              "WARN Engine Warning: odd;ERROR Engine Exception: thrown \nat: Timer;WARN Rules.Test echoed;");
    EXPECT_THAT(heard, SizeIs(4));
    EXPECT_THAT(TakeErrors(), ElementsAre("thrown"));
}

}  // namespace
