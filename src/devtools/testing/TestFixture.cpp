#include "devtools/testing/TestFixture.h"

#include "devtools/defuser/DefuseBot.h"
#include "devtools/defuser/Whereabouts.h"
#include "devtools/testing/LogChecker.h"
#include "devtools/testing/ProfilerDataRecorder.h"
#include "devtools/testing/TestManager.h"
#include "engine/Engine.h"

namespace game {
namespace {

using engine::Task;

const engine::Logger testFixtureLog("TestFixture");

}  // namespace

void TestFixture::OnCreated() {
    engine::World::KeepAcrossScenes(Owner());
    if (TestManager::Instance->CaptureProfilerData)
        profilerDataRecorder = &Owner().AddComponent<ProfilerDataRecorder>();
}

std::vector<TestCase> TestFixture::GetTestCases() {
    std::vector<TestCase> cases;
    for (const auto& [name, role] : Roles())
        if (role == Role::Test) cases.push_back({name});
    return cases;
}

Task TestFixture::PerformOneTimeSetup() {
    State = TestCaseStateEnum::Running;
    defuseBot = &Owner().AddComponent<DefuseBot>();
    co_await engine::EndOfFrame();
    co_await RunAllMethodsWithAttribute(Role::OneTimeSetup);
    engine::Destroy(defuseBot);
}

void TestFixture::RunTest(TestCase testCase, TestReport& caseReport) {
    report = &caseReport;
    report->Result = TestReport::ResultEnum::Error;  // stays if the case never ends
    realStartTime = TestManager::WallClock();
    StartTask(RunSteps(std::move(testCase)));
}

Task TestFixture::RunSteps(TestCase testCase) {
    const std::string& name = testCase.MethodName;
    co_await engine::NextFrame();
    testFixtureLog.Info("Running test case \"{0}\" setup. Current scene is {1}.", name, Whereabouts::NameOfState());
    defuseBot = &Owner().AddComponent<DefuseBot>();
    co_await engine::EndOfFrame();
    co_await RunAllMethodsWithAttribute(Role::Setup);
    Task body = RunBody(testCase);
    co_await body;
    testFixtureLog.Info("Test case complete. Running test case \"{0}\" teardown. Current scene is {1}.", name,
                        Whereabouts::NameOfState());
    co_await RunAllMethodsWithAttribute(Role::Teardown);
    engine::Destroy(defuseBot);
    co_await engine::NextFrame();
    if (!shouldTerminate) Cleanup(TestReport::ResultEnum::Passed);
}

Task TestFixture::RunBody(TestCase testCase) {
    if (profilerDataRecorder) profilerDataRecorder->StartRecordingProfilerData(testCase.MethodName);
    testFixtureLog.Info("Setup complete. Running test case \"{0}\". Current scene is {1}.", testCase.MethodName,
                        Whereabouts::NameOfState());
    const engine::TaskHandle method = Invoke(testCase.MethodName, testCase.Arg);
    co_await method;
    if (profilerDataRecorder) profilerDataRecorder->EndRecordingProfilerData();
}

Task TestFixture::RunAllMethodsWithAttribute(Role role) {
    const std::vector<MethodRole> roles = Roles();
    for (const MethodRole& method : roles) {
        if (method.As != role) continue;
        const engine::TaskHandle running = Invoke(method.MethodName);
        co_await running;
    }
}

void TestFixture::Fail(const std::string& logMessage, const std::string& stackTrace, engine::LogType logType) {
    if (std::exchange(shouldTerminate, true)) {
        testFixtureLog.Warn("Fail called again for test, but it is already scheduled for termination.");
        return;
    }
    testFixtureLog.Debug("Test {0} failed. Recording errors and marking for termination.", report->Name);
    report->ErrorMessage = logMessage;
    if (const std::string mission = defuseBot ? defuseBot->DescribeMission() : ""; !mission.empty())
        report->ErrorMessage += fmt::format(" [{}]", mission);
    report->ErrorType = engine::NameOf(logType);
    report->SystemErrorLog = stackTrace;
}

void TestFixture::TerminateIfFailed() {
    if (!shouldTerminate) return;
    testFixtureLog.Debug("Test has failed and will now be terminated");
    StopAllTasks();
    engine::Destroy(defuseBot);
    if (profilerDataRecorder) profilerDataRecorder->EndRecordingProfilerData();
    shouldTerminate = false;
    Cleanup(TestReport::ResultEnum::Failure);
}

void TestFixture::Cleanup(TestReport::ResultEnum result) {
    State = result == TestReport::ResultEnum::Passed ? TestCaseStateEnum::Passed : TestCaseStateEnum::Failed;
    report->Result = result;
    testFixtureLog.Debug("Test \"{0}\" completed. Result: {1}", report->Name, engine::NameOf(result));
    report->Duration = static_cast<float>(TestManager::WallClock() - realStartTime);

    TestManager& runner = *TestManager::Instance;
    if (runner.UseLogChecker) {
        report->SystemOutLog = fmt::format("{}", fmt::join(runner.LogChecker->Messages(), "\n"));
        runner.LogChecker->Clear();
    }
    runner.OnTestCaseComplete();
}

}  // namespace game
