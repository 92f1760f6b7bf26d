#include <pugixml.hpp>

#include "devtools/testing/TestCheck.h"
#include "devtools/testing/TestFixture.h"
#include "devtools/testing/TestManager.h"
#include "devtools/testing/TestReportXMLWriter.h"
#include "devtools/testing/TimeoutTask.h"
#include "engine/Application.h"
#include "engine/data/Resources.h"
#include "engine/render/Camera.h"
#include "input/QvInputManager.h"
#include "platform/DesktopPlatformUtil.h"
#include "platform/logging/LogMan.h"
#include "progress/RecordManager.h"
#include "progress/missions/Mission.h"
#include "support/GameTest.h"

namespace {

using namespace engine;
using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;

const Logger logger("Scripted");

std::string story;

/// Its cases are the methods that the test names.
class ScriptedFixture : public TestFixture {
public:
    static inline std::vector<const char*> Cases;
    static inline bool AllowsErrors = false;

    void Once() { story += "once "; }
    void Before() { story += "before "; }
    void After() { story += "after "; }
    void Passes() {
        logger.Info("said before");
        LogMan::SetupInitialLogging();
        logger.Info("said after");
    }
    void LogsAnError() { logger.Error("wrong"); }
    Task Throws() {
        co_await NextFrame();
        throw std::runtime_error("thrown");
    }
    Task WaitsTooLong() {
        const TimeoutTask timeout(1, false);
        co_await Seconds(5);
    }
    Task NeverEnds() {
        TestManager::Instance->CaseTimeLimit = 0;
        co_await Until([] { return false; });
    }
    Task OutlastsTheRun() {
        TestManager::Instance->RunTimeLimit = 0;
        co_await Seconds(1);
    }
    void ExpectsAnEnd() { TestCheck::RoundResult({GameResultEnum::Defused, GameResultEnum::ExplodedDueToTime}); }
    void ExpectsAStrike() { TestCheck::NumStrikes(1); }
    Task TakesAWhile() { co_await Seconds(6); }

private:
    std::vector<MethodRole> Roles() const override {
        std::vector<MethodRole> roles{{"Once", Role::OneTimeSetup}, {"Before", Role::Setup}, {"After", Role::Teardown}};
        for (const char* name : Cases) roles.push_back({name, Role::Test});
        return roles;
    }
    void OnCreated() override {
        AllowErrorLogs = AllowsErrors;
        TestFixture::OnCreated();
    }

    BOOST_DESCRIBE_CLASS(ScriptedFixture, (TestFixture),
                         (Once, Before, After, Passes, LogsAnError, Throws, WaitsTooLong, NeverEnds, OutlastsTheRun,
                          ExpectsAnEnd, ExpectsAStrike, TakesAWhile),
                         (), ())
};
ENGINE_REGISTER(ScriptedFixture);

class TestRunner : public GameTest {
protected:
    void SetUp() override { QvInputManager::Create(); }
    ~TestRunner() override { TakeErrors(); }

    /// Runs to the end, and answers "name:outcome" for each case of the report.
    std::vector<std::string> Play(std::vector<std::string> fixtures, std::vector<const char*> cases,
                                  float stopAfter = 0, bool profile = false) {
        ScriptedFixture::Cases = std::move(cases);
        TestManager::RunAutomatedTests(std::move(fixtures), false, profile, false, stopAfter, 1);
        return Outcomes();
    }
    std::vector<std::string> Outcomes() {
        EXPECT_TRUE(RunUntil(Application::IsQuitting));
        EXPECT_TRUE(report.load_file((Application::PersistentDataPath / "test_report.xml").c_str()));
        std::vector<std::string> outcomes;
        for (const pugi::xml_node testCase : report.child("testsuite")) {
            const std::string first = testCase.first_child().name();
            outcomes.push_back(testCase.attribute("name").value() + (":" + (first == "system-out" ? "passed" : first)));
        }
        return outcomes;
    }

    std::string MessageOf(int testCase) const {
        return report.select_node(fmt::format("//testcase[{}]/*/@message", testCase).c_str()).attribute().value();
    }

    pugi::xml_document report;
};

TEST_F(TestRunner, RunsTheRolesInOrderAndKeepsEachLogLineOnce) {
    EXPECT_THAT(Play({"Unknown", "ScriptedFixture"}, {"Passes", "Passes"}),
                ElementsAre("Passes:passed", "Passes:passed"));
    EXPECT_EQ(story, "once before after before after ");
    EXPECT_EQ(Application::ExitCode(), 0);
    const std::string log = report.first_child().last_child().child_value("system-out");
    EXPECT_THAT(log, testing::ContainsRegex(" INFO [0-9-]+ [0-9:,]+ .Scripted. said before"));
    ASSERT_THAT(log, HasSubstr("said after"));
    EXPECT_EQ(log.find("said after"), log.rfind("said after"));
}

TEST_F(TestRunner, ErrorsExceptionsAndTimeOutsFailTheirCaseAndTheRun) {
    EXPECT_THAT(Play({"ScriptedFixture"}, {"LogsAnError", "Throws", "WaitsTooLong", "Passes"}),
                ElementsAre("LogsAnError:failure", "Throws:failure", "WaitsTooLong:failure", "Passes:passed"));
    EXPECT_EQ(Application::ExitCode(), 1);
    EXPECT_THAT(MessageOf(3), HasSubstr("ScriptedFixture.WaitsTooLong"));
}

TEST_F(TestRunner, AFixtureCountsAsItsLastCaseButTheRunRemembersEveryFailure) {
    EXPECT_THAT(Play({"ScriptedFixture", "ScriptedFixture"}, {"LogsAnError", "Passes"}), testing::SizeIs(4));
    EXPECT_EQ(Application::ExitCode(), 1);
}

TEST_F(TestRunner, ChecksFailTheirCaseAlsoWhileTheLogIsOff) {
    RecordManager::Instance().StartNewRound({.ID = "custom"}, 1, {}, std::nullopt);
    EXPECT_THAT(Play({"ScriptedFixture"}, {"ExpectsAnEnd", "ExpectsAStrike"}, 0, /*profile=*/true),
                ElementsAre("ExpectsAnEnd:failure", "ExpectsAStrike:failure"));
    EXPECT_EQ(MessageOf(1), "RoundResult check failed. Expected: Defused, ExplodedDueToTime,  Actual: Incomplete");
    EXPECT_EQ(MessageOf(2), "NumStrikes check failed. Expected: 1 Actual: 0");
}

TEST_F(TestRunner, ARunnerThatCannotHearTheLogRunsNothingAndFails) {
    AddResource("logConfig.xml", R"(<configuration><root><level value="off"/></root></configuration>)");
    EXPECT_THAT(Play({"ScriptedFixture"}, {"LogsAnError"}), ElementsAre("The run:error"));
    EXPECT_EQ(Application::ExitCode(), 1);
}

TEST_F(TestRunner, ATimeOutFailsEvenWhereErrorsAreAllowedAndAFailedFixtureEndsTheCycle) {
    ScriptedFixture::AllowsErrors = true;
    testing::internal::CaptureStdout();
    EXPECT_THAT(Play({"ScriptedFixture", "ScriptedFixture", "SoakTestFixture"}, {"LogsAnError", "WaitsTooLong"}),
                ElementsAre("LogsAnError:passed", "WaitsTooLong:failure"));
    EXPECT_THAT(testing::internal::GetCapturedStdout(),
                HasSubstr("SKIPPED after that failure: ScriptedFixture, SoakTestFixture\n"));
}

TEST_F(TestRunner, ACaseOverItsLimitEndsTheRunWithAReport) {
    EXPECT_THAT(Play({"ScriptedFixture"}, {"NeverEnds", "Passes"}), ElementsAre("NeverEnds:failure"));
    EXPECT_EQ(Application::ExitCode(), 1);
}

TEST_F(TestRunner, ARunOverItsLimitEndsWithAReport) {
    EXPECT_THAT(Play({"ScriptedFixture"}, {"OutlastsTheRun", "Passes"}), ElementsAre("OutlastsTheRun:failure"));
}

TEST_F(TestRunner, ACrashLeavesWordOfTheRoundAndNoOldReport) {
    constexpr const char* SCRIPT = R"sh(cd '{0}' && mkdir old && echo passed >old/test_report.xml
        '{1}/vantorel' --headless --data-dir old -runTests RoundOutcomesTestFixture >said & game=$!
        until grep -q ^Mission said; do kill -0 $game || exit; sleep 0.05; done
        kill -KILL $game)sh";
    const std::string command = fmt::format(SCRIPT, Folder.string(), Resources::ProgramFolder().string());
    EXPECT_EQ(std::system(command.c_str()), 0);
    EXPECT_THAT(
        ReadFile(Folder / "said").value_or(""),
        testing::ContainsRegex("^Running Test: RoundOutcomesTestFixture.PlayRound .arg=.*\nMission custom, seed"));
    EXPECT_FALSE(std::filesystem::exists(Folder / "old/test_report.xml"));
}

TEST_F(TestRunner, TheWaitForAHeadsetHasALimitToo) {
    TestManager::RunAutomatedTests({"ScriptedFixture"}, /*waitForVR=*/true, false, false, 0, 1);
    RunSeconds(1);
    EXPECT_EQ(TestManager::Instance->State, TestManager::TestManagerStateEnum::NotStarted);
    TestManager::Instance->CaseTimeLimit = 0;
    EXPECT_THAT(Outcomes(), ElementsAre("The run:error"));
}

TEST_F(TestRunner, InAHeadsetTheViewStaysStillWhenTheHeadMoves) {
    struct Headset : DesktopPlatformUtil {
        bool IsVRMode() const override { return true; }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<Headset>());
    const GameObject& head = Make(R"({"children": [
        {"position": [0.1, 0.2, 0.3], "rotation": [10, 40, 5], "components": [{"type": "Camera"}]}]})")
                                 .GetComponentInChildren<Camera>()
                                 ->Owner();
    Play({"ScriptedFixture"}, {"Passes"});
    EXPECT_LT(glm::length(head.Position()), 1e-5f);
    EXPECT_LT(Angle(head.Rotation(), NO_ROTATION), 0.1f);
}

TEST_F(TestRunner, ARunInWhichNothingRanFailsAndIsNotRepeated) {
    EXPECT_THAT(Play({"Unknown"}, {}, /*stopAfter=*/-1), ElementsAre("No test fixtures found:error"));
    EXPECT_EQ(Application::ExitCode(), 1);
}

TEST_F(TestRunner, AFailedCycleIsRepeatedFromItsBeginning) {
    ScriptedFixture::Cases = {"LogsAnError"};
    TestManager::RunAutomatedTests({"ScriptedFixture", "ScriptedFixture"}, false, false, false, /*stopAfter=*/-1, 1);
    EXPECT_TRUE(RunUntil([] { return TestManager::Instance->TestCasesCompleted == 3; }));
    EXPECT_TRUE(RunUntil([] { return TestManager::Instance->CurrentTestCase.has_value(); }));
    EXPECT_EQ(TestManager::Instance->GetTestFixtureCount(), 1) << "nothing is left over from earlier cycles";
}

TEST_F(TestRunner, ProfilesEachCaseIntoANewFolderInFilesOf300Frames) {
    Play({"ScriptedFixture"}, {"TakesAWhile", "TakesAWhile"}, 0, /*profile=*/true);
    std::map<std::string, std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Folder / "data/profiler_data"))
        if (entry.is_regular_file())
            files[entry.path().string().substr(entry.path().parent_path().string().size() - 2)] = *ReadFile(entry);
    EXPECT_THAT(files, ElementsAre(testing::Key("_0/profilerLog_TakesAWhile_0.txt"),
                                   testing::Key("_0/profilerLog_TakesAWhile_1.txt"),
                                   testing::Key("_1/profilerLog_TakesAWhile_2.txt"),
                                   testing::Key("_1/profilerLog_TakesAWhile_3.txt")));
    EXPECT_EQ(std::ranges::count(files.begin()->second, '\n'), 300);
}

TEST(TestReport, StaysWellFormedWhateverWasCapturedAndWhateverTheLocale) {
    struct DecimalComma : std::numpunct<char> {
        char do_decimal_point() const override { return ','; }
    };
    std::locale::global(std::locale(std::locale(), new DecimalComma));
    const TestSuiteReport suite{"All",
                                {{.Name = "Case",
                                  .ClassName = "game.Fixture",
                                  .Duration = 93.5f,
                                  .Result = TestReport::ResultEnum::Failure,
                                  .ErrorMessage = "a & <b>",
                                  .ErrorType = "Error",
                                  .SystemOutLog = "x]]>y\x01\xffä"}}};
    EXPECT_EQ(TestReportXMLWriter::GenerateXML(suite),
              R"(<?xml version="1.0" encoding="utf-8"?>)"
              R"(<testsuite name="All" tests="1" errors="0" failures="1" skipped="0" time="93.5">)"
              R"(<testcase name="Case" classname="game.Fixture" time="93.5">)"
              R"(<failure message="a &amp; &lt;b>" type="Error"/>)"
              R"(<system-out><![CDATA[x]]]]><![CDATA[>yä]]></system-out><system-err><![CDATA[]]></system-err>)"
              R"(</testcase></testsuite>)");
}

}  // namespace
