#include "devtools/testing/TestManager.h"

#include "devtools/defuser/DefuseBot.h"
#include "devtools/testing/TestFixture.h"
#include "devtools/testing/TestManagerGUI.h"
#include "devtools/testing/TestReportXMLWriter.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "input/QvInputManager.h"
#include "input/view/DisableTracking.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/logging/LogMan.h"
#include "platform/services/AbstractServices.h"
#include "progress/RecordManager.h"
#include "progress/StatsManager.h"

namespace game {
namespace {

using engine::LogType;
using engine::Task;
using Result = TestReport::ResultEnum;

const engine::Logger testLog("TestManager");

constexpr int FAILURE_EXIT_CODE = 1;
constexpr const char* PROBE = "This is no error: the test runner makes sure that it hears the log.";

}  // namespace

void TestManager::RunAutomatedTests(std::vector<std::string> testFixtureNames, bool waitForVR, bool captureProfilerData,
                                    bool continueRunningAfterCompletion, float stopAfter, float timeScale) {
    engine::GameObject::Create("TestManager").AddComponent<TestManager>([&](TestManager& runner) {
        runner.WaitForVR = waitForVR;
        runner.StopAfter = stopAfter;
        runner.ExitOnCompletion = !continueRunningAfterCompletion;
        runner.TestFixturesToExecute = std::move(testFixtureNames);
        runner.DisableHeadTracking = true;
        runner.CaptureProfilerData = captureProfilerData;
        if (!captureProfilerData) runner.TimeScale = timeScale;
    });
}

double TestManager::WallClock() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void TestManager::Print(const std::string& line) {
    fmt::print("{}\n", line);
    std::fflush(stdout);
}

std::filesystem::path TestManager::ReportPath() {
    return engine::Application::PersistentDataPath / "test_report.xml";
}

void TestManager::FailCurrentCase(const std::string& message) {
    testLog.Error("{0}", message);
    if (Instance && Instance->CurrentTestCase && !Instance->currentTestFixture->HasCaseFailed())
        Instance->currentTestFixture->Fail(message, "", LogType::Error);
}

void TestManager::OnCreated() {
    if (Instance) {
        SetEnabled(false);
        throw std::logic_error("Only one TestManager should be instantiated!");
    }
    Instance = this;
    engine::World::KeepAcrossScenes(Owner());
    engine::Application::OnQuitting.Add(this, &TestManager::OnQuitting);
    if (!CaptureProfilerData) Owner().AddComponent<TestManagerGUI>();
}

void TestManager::OnStarted() {
    std::error_code ignored;  // that of the last run must not stand for this one, should it crash
    std::filesystem::remove(ReportPath(), ignored);
    if (DisableHeadTracking) StartTask(HoldHeadStill());
    cycleStartTime = caseStartTime = WallClock();  // the limits hold for the wait before the first case too
    StartTask([this]() -> Task {
        try {
            co_await Run();
        } catch (const std::exception& exception) {
            testLog.Error("Error in TestManager: {0}", exception.what());
            GiveUp(exception.what());
        }
    });
}

void TestManager::OnStep() {
    if (State == TestManagerStateEnum::Complete) return;
    const double now = WallClock();
    if (now - caseStartTime > CaseTimeLimit)
        GiveUp(fmt::format("The case took longer than its limit of {} s.", CaseTimeLimit));
    else if (now - cycleStartTime > RunTimeLimit)
        GiveUp(fmt::format("The run took longer than its limit of {} s.", RunTimeLimit));
}

void TestManager::OnQuitting() {
    if (State != TestManagerStateEnum::Complete) GiveUp("The game ended before the tests did.");
}

Task TestManager::Run() {
    co_await WaitForInput();
    LogMan::ForceLoggingOn();
    if (!HearsTheLog()) throw std::runtime_error("Errors in the log do not reach the test runner.");
    if (!DefuseBot::CanPlayHere()) throw std::runtime_error("The defuser has no such controls on this device.");
    DisableServices();

    engine::Time::Scale = TimeScale;
    StartTimestamp = std::chrono::system_clock::now();
    StartTime = WallClock();
    gameStartTime = engine::Time::Now();
    State = TestManagerStateEnum::RunningTests;
    UseLogChecker = true;
    LogChecker = std::make_unique<game::LogChecker>();
    for (;;) {
        co_await RunTestFixtures();
        FinishCycle();
        if (!ShouldRepeat()) break;
        co_await engine::NextFrame();
    }
    Finish();
}

// The platform may not know yet that it has a headset.
Task TestManager::HoldHeadStill() {
    co_await engine::Until([] { return AbstractPlatformUtil::Instance().IsVRMode(); });
    Owner().AddComponent<DisableTracking>();
}

Task TestManager::WaitForInput() const {
    testLog.Debug("WaitForInput");
    if (WaitForVR) {
        testLog.Debug("Waiting until VR mode has been activated because the -waitForVR argument was passed.");
        while (!AbstractPlatformUtil::Instance().IsVRMode()) co_await engine::EndOfFrame();
    }
    while (!QvInputManager::Instance) co_await engine::EndOfFrame();
}

void TestManager::DisableServices() {
    testLog.Debug("Disabling Stat changes, Best Records, and LeaderboardRequests.");
    StatsManager::Instance().DisableStatChanges = true;
    RecordManager::Instance().DisableBestRecords = true;
    AbstractServices::Instance().LeaderboardMediator().DisableLeaderboardRequests = true;
}

bool TestManager::HearsTheLog() {
    bool isHeard = false;
    engine::Console::OnMessage.Add(this, [&isHeard](const std::string& text, const std::string&, LogType type) {
        isHeard |= type == LogType::Error && text.find(PROBE) != text.npos;
    });
    testLog.Write(engine::LogLevel::Error, PROBE);
    engine::Console::OnMessage.Remove(this);
    return isHeard;
}

Task TestManager::RunTestFixtures() {
    engine::Console::OnMessage.Add(this, &TestManager::LogMessageReceiverErrorChecker);
    fullReport.TestReports.clear();
    cycleStartTime = caseStartTime = WallClock();
    casesCompletedBeforeCycle = TestCasesCompleted;
    QueueFixtures();

    testLog.Debug("Running all selected TestFixtures ({0} found)", testFixtureTypes.size());
    while (!testFixtureTypes.empty()) {
        const engine::Type& fixtureType = *testFixtureTypes.front();
        testFixtureTypes.pop_front();
        co_await RunTestFixture(fixtureType);
        const TestFixture::TestCaseStateEnum state = currentTestFixture->State;
        engine::Destroy(&currentTestFixture->Owner());
        if (state != TestFixture::TestCaseStateEnum::Passed) {
            testLog.Debug("Last test fixture ended with state {0}. Skipping further test fixtures!",
                          engine::NameOf(state));
            hasFailed = true;
            co_return;
        }
    }
    testLog.Debug("All TestFixtures complete!");
}

void TestManager::QueueFixtures() {
    testFixtureTypes.clear();
    if (TestFixturesToExecute.empty()) testLog.Error("No test fixtures specified!");
    for (const std::string& name : TestFixturesToExecute) {
        const engine::Type* type = engine::Classes::Find(name);
        if (type && type->DerivesFrom(engine::TypeOf<TestFixture>())) testFixtureTypes.push_back(type);
    }
    if (!testFixtureTypes.empty()) return;
    testLog.Error("No test fixtures found!");
    ReportError("No test fixtures found");
}

Task TestManager::RunTestFixture(const engine::Type& fixtureType) {
    CurrentTestFixtureType = &fixtureType;
    testLog.Debug("Running TestFixture: {0}", fixtureType.Name);
    engine::GameObject& object = engine::GameObject::Create("game." + fixtureType.Name);
    currentTestFixture = &static_cast<TestFixture&>(object.AddComponent(fixtureType));
    caseStartTime = WallClock();
    co_await currentTestFixture->PerformOneTimeSetup();

    const std::vector<TestCase> cases = currentTestFixture->GetTestCases();
    testCases.assign(cases.begin(), cases.end());
    while (!testCases.empty()) {
        RunTest(testCases.front());
        testCases.pop_front();
        co_await engine::Until([this] { return !CurrentTestCase; });
    }
    testLog.Debug("All Tests in {0} complete!", object.Name);
}

void TestManager::RunTest(TestCase testCase) {
    const std::string announcement = fmt::format("Running Test: {0}.{1} (arg={2})", CurrentTestFixtureType->Name,
                                                 testCase.MethodName, testCase.DescribeArg());
    testLog.Debug("{0}", announcement);
    Print(announcement);
    CurrentTestCase = testCase;
    caseStartTime = WallClock();
    fullReport.TestReports.push_back({testCase.MethodName, currentTestFixture->Name()});
    currentTestFixture->RunTest(std::move(testCase), fullReport.TestReports.back());
}

void TestManager::OnTestCaseComplete() {
    testLog.Debug("Test completed: {0}.{1}", currentTestFixture->Name(), CurrentTestCase->MethodName);
    const TestReport& report = fullReport.TestReports.back();
    if (report.Result != Result::Passed)
        Print(fmt::format("FAILED {} ({}): {}", CurrentTestCase->MethodName, CurrentTestCase->DescribeArg(),
                          report.ErrorMessage));
    ++TestCasesCompleted;
    CurrentTestCase.reset();
}

void TestManager::LogMessageReceiverErrorChecker(const std::string& logString, const std::string& stackTrace,
                                                 LogType logType) {
    if (!CurrentTestCase) return;
    if (logType != LogType::Exception && (logType != LogType::Error || currentTestFixture->AllowErrorLogs)) return;
    testLog.Debug("Test has logged error and failed. Destroying object {0}\nLog: {1}", CurrentTestCase->MethodName,
                  logString);
    currentTestFixture->Fail(logString, stackTrace, logType);
}

void TestManager::ReportError(const std::string& name, const std::string& message) {
    fullReport.TestReports.push_back({.Name = name, .Result = Result::Error, .ErrorMessage = message});
}

void TestManager::GiveUp(const std::string& reason) {
    StopAllTasks();
    if (CurrentTestCase) {
        currentTestFixture->Fail(reason, "", LogType::Error);
        currentTestFixture->TerminateIfFailed();
    } else {
        Print("FAILED: " + reason);
        ReportError("The run", reason);
    }
    if (currentTestFixture) engine::Destroy(&currentTestFixture->Owner());
    FinishCycle();
    Finish();
}

void TestManager::FinishCycle() {
    engine::Console::OnMessage.Remove(this);
    ++cyclesCompleted;
    const int failed = fullReport.NumErrors() + fullReport.NumFailures();
    hasFailed |= failed > 0 || fullReport.NumTests() == 0;
    PrintSkippedFixtures();
    Print(fmt::format("{} passed, {} failed", fullReport.Count(Result::Passed), failed));
    if (!WriteJUnitReport) return;

    const std::filesystem::path path = ReportPath();
    testLog.Debug("Writing XML report to \"{0}\"", path.string());
    try {
        TestReportXMLWriter::WriteXML(path, fullReport);
    } catch (const std::exception& exception) {
        testLog.Warn("Error writing JUnit Report: {0}", exception.what());
    }
}

void TestManager::PrintSkippedFixtures() const {
    std::vector<std::string> names;
    for (const engine::Type* skipped : testFixtureTypes) names.push_back(skipped->Name);
    if (!names.empty()) Print(fmt::format("SKIPPED after that failure: {}", fmt::join(names, ", ")));
}

bool TestManager::ShouldRepeat() const {
    if (TestCasesCompleted == casesCompletedBeforeCycle) return false;
    if (StopAfter < 0) {
        testLog.Debug("Automated testing complete. Repeating forever...");
        return true;
    }
    const double hours = (WallClock() - StartTime) / 60 / 60;
    if (StopAfter <= hours) return false;
    testLog.Debug("Automated testing complete. Repeating because only {0} hours have elapsed", hours);
    return true;
}

void TestManager::Finish() {
    engine::Time::Scale = 1;
    State = TestManagerStateEnum::Complete;
    EndTimestamp = std::chrono::system_clock::now();
    const double played = engine::Time::Now() - gameStartTime;
    if (TestCasesCompleted > 0)
        fmt::print("Played {:.0f} s at {:.1f} times real time\n", played, played / (WallClock() - StartTime));
    if (hasFailed) engine::Application::SetExitCode(FAILURE_EXIT_CODE);
    if (!ExitOnCompletion) return;
    testLog.Debug("Automated testing complete. Exiting game.");
    engine::Application::Quit();
}

}  // namespace game
