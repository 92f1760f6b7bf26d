#pragma once

#include <optional>

#include "devtools/testing/TestCase.h"
#include "devtools/testing/TestReport.h"
#include "engine/log/Console.h"
#include "engine/scene/Component.h"

namespace game {

class DefuseBot;
class ProfilerDataRecorder;

/// A group of cases that play the game. A fixture is a registered class whose steps are described methods; `Roles` says
/// when each runs. A case passes when all its steps end without a call of `Fail`.
class TestFixture : public engine::Component {
public:
    enum class TestCaseStateEnum { NotStarted, Running, Passed, Failed };
    BOOST_DESCRIBE_NESTED_ENUM(TestCaseStateEnum, NotStarted, Running, Passed, Failed)
    enum class Role { OneTimeSetup, Setup, Test, Teardown };
    struct MethodRole {
        const char* MethodName;
        Role As;
    };

    /// Fixtures that draw fresh bombs play this seed instead.
    static inline std::optional<int> SeedToRepeat;

    /// From the first case's end on, that of the case that ended last.
    TestCaseStateEnum State = TestCaseStateEnum::NotStarted;
    /// Errors in the log do not fail a case. Exceptions, failed checks and time-outs still do.
    bool AllowErrorLogs = false;

    /// One case for each method with the role `Test`, unless overridden.
    virtual std::vector<TestCase> GetTestCases();

    engine::Task PerformOneTimeSetup();
    /// Starts a case, which ends in exactly one call of the runner's `OnTestCaseComplete`.
    void RunTest(TestCase testCase, TestReport& report);
    /// Records the failure. The case ends at the next physics step, without its teardown.
    void Fail(const std::string& logMessage, const std::string& stackTrace, engine::LogType logType);
    bool HasCaseFailed() const { return shouldTerminate; }
    /// Ends a case that has failed now, for when there may be no next physics step.
    void TerminateIfFailed();

protected:
    /// In the order in which methods of one role run. A method may stand more than once.
    virtual std::vector<MethodRole> Roles() const = 0;
    void OnCreated() override;

    engine::Ptr<DefuseBot> defuseBot;  ///< a fresh one for the one-time setup and for each case
    TestReport* report = nullptr;      ///< of the running case

private:
    void OnPhysicsStep() override { TerminateIfFailed(); }

    engine::Task RunSteps(TestCase testCase);
    engine::Task RunBody(TestCase testCase);
    engine::Task RunAllMethodsWithAttribute(Role role);
    void Cleanup(TestReport::ResultEnum result);

    double realStartTime = 0;
    bool shouldTerminate = false;
    engine::Ptr<ProfilerDataRecorder> profilerDataRecorder;

    BOOST_DESCRIBE_CLASS(TestFixture, (engine::Component), (), (), ())
};

}  // namespace game
