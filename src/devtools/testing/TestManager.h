#pragma once

#include <chrono>
#include <deque>
#include <filesystem>
#include <optional>

#include "devtools/testing/LogChecker.h"
#include "devtools/testing/TestCase.h"
#include "devtools/testing/TestReport.h"
#include "engine/log/Console.h"
#include "engine/scene/Component.h"

namespace game {

class TestFixture;

/// Runs the fixtures that the launch options name, case by case, inside the running game. It fails a case on an error
/// in the log, writes "test_report.xml" after each cycle of fixtures, and ends the program with a code that says
/// whether everything passed. It exists only in a test run.
class TestManager : public engine::Component {
public:
    enum class TestManagerStateEnum { NotStarted, RunningTests, Complete };
    BOOST_DESCRIBE_NESTED_ENUM(TestManagerStateEnum, NotStarted, RunningTests, Complete)
    using Timestamp = std::chrono::system_clock::time_point;

    static inline engine::Ptr<TestManager> Instance;

    bool DrawOnGUI = true;
    bool WaitForVR = false;
    float StopAfter = 0;  ///< hours in which further cycles begin; below 0, for ever
    bool ExitOnCompletion = false;
    bool WriteJUnitReport = true;
    bool CaptureProfilerData = false;
    bool DisableHeadTracking = false;
    float TimeScale = 1;
    std::vector<std::string> TestFixturesToExecute;
    /// Seconds on the wall clock after which the run is given up: for one case or one-time setup, and for one cycle.
    float CaseTimeLimit = 15 * 60;
    float RunTimeLimit = 4 * 60 * 60;

    TestManagerStateEnum State = TestManagerStateEnum::NotStarted;
    const engine::Type* CurrentTestFixtureType = nullptr;
    std::optional<TestCase> CurrentTestCase;
    int TestCasesCompleted = 0;
    double StartTime = 0;  ///< on the wall clock
    Timestamp StartTimestamp;
    Timestamp EndTimestamp;
    bool UseLogChecker = false;
    std::unique_ptr<game::LogChecker> LogChecker;

    static void RunAutomatedTests(std::vector<std::string> testFixtureNames, bool waitForVR, bool captureProfilerData,
                                  bool continueRunningAfterCompletion, float stopAfter, float timeScale);
    /// Seconds that have really passed. The engine's clocks are stepped in a test run.
    static double WallClock();
    /// Writes a line that is there even if the game crashes in the next moment.
    static void Print(const std::string& line);
    /// Fails the running case, if there is one, and logs the error: also where logs are off or errors are allowed.
    static void FailCurrentCase(const std::string& message);

    int GetTestFixtureCount() const { return static_cast<int>(testFixtureTypes.size()); }
    int GetTestCaseCount() const { return static_cast<int>(testCases.size()); }
    int CyclesCompleted() const { return cyclesCompleted; }
    /// In any cycle so far.
    bool HasFailed() const { return hasFailed; }
    void OnTestCaseComplete();

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnStep() override;
    void OnQuitting();

    static std::filesystem::path ReportPath();
    engine::Task Run();
    engine::Task HoldHeadStill();
    engine::Task WaitForInput() const;
    static void DisableServices();
    bool HearsTheLog();
    engine::Task RunTestFixtures();
    void QueueFixtures();
    engine::Task RunTestFixture(const engine::Type& fixtureType);
    void RunTest(TestCase testCase);
    void LogMessageReceiverErrorChecker(const std::string& logString, const std::string& stackTrace,
                                        engine::LogType logType);
    void ReportError(const std::string& name, const std::string& message = {});
    void GiveUp(const std::string& reason);
    void FinishCycle();
    void PrintSkippedFixtures() const;
    bool ShouldRepeat() const;
    void Finish();

    std::deque<const engine::Type*> testFixtureTypes;
    std::deque<TestCase> testCases;
    engine::Ptr<TestFixture> currentTestFixture;
    TestSuiteReport fullReport{"All Test Fixtures"};
    double gameStartTime = 0;
    double cycleStartTime = 0;
    double caseStartTime = 0;
    int casesCompletedBeforeCycle = 0;
    int cyclesCompleted = 0;
    bool hasFailed = false;
};

}  // namespace game
