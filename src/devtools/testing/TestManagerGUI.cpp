#include "devtools/testing/TestManagerGUI.h"

#include <fmt/chrono.h>

#include "devtools/testing/TestManager.h"
#include "engine/Engine.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Label.h"

namespace game {
namespace {

using State = TestManager::TestManagerStateEnum;

/// Often enough to read, and seldom enough not to slow the run down.
constexpr double REAL_SECONDS_BETWEEN_UPDATES = 0.1;

std::string LocalTime(TestManager::Timestamp timestamp) {
    const std::time_t time = std::chrono::system_clock::to_time_t(timestamp);
    return fmt::format("{:%F %T}", *std::localtime(&time));
}

}  // namespace

std::string TestManagerGUI::StatusText(const TestManager& runner) {
    if (runner.State == State::NotStarted) return "[TestManager] Not started";
    const bool isComplete = runner.State == State::Complete;
    const auto end = isComplete ? runner.EndTimestamp : std::chrono::system_clock::now();
    const auto elapsed = std::chrono::floor<std::chrono::seconds>(end - runner.StartTimestamp).count();
    const char* repetition = runner.StopAfter < 0 ? " (loop forever)" : runner.StopAfter > 0 ? "hrs" : " (no loop)";
    const TestCase testCase = runner.CurrentTestCase.value_or(TestCase{"None"});

    std::string text =
        fmt::format("[{}] [Started: {}] ", engine::NameOf(runner.State), LocalTime(runner.StartTimestamp));
    if (isComplete) text += fmt::format("[Ended: {}] ", LocalTime(runner.EndTimestamp));
    text += fmt::format("[Elapsed: {:02}:{:02}:{:02}] ", elapsed / 3600 % 24, elapsed / 60 % 60, elapsed % 60);
    text += fmt::format("[Test Cases Run: {}] [StopAfter: {}{}]\n", runner.TestCasesCompleted, runner.StopAfter,
                        repetition);
    text += fmt::format("[TestFixtures] [{} Queued] [Current: {}]\n", runner.GetTestFixtureCount(),
                        runner.CurrentTestFixtureType ? runner.CurrentTestFixtureType->Name : "None");
    return text + fmt::format("[TestCases] [{} Queued] [Current: {}] [Args: {}]\n", runner.GetTestCaseCount(),
                              testCase.MethodName, testCase.DescribeArg());
}

void TestManagerGUI::OnCreated() {
    overlay = &engine::Instantiate(engine::Templates::Get("devtools/TestOverlay"), &Owner());
    label = &overlay->NeedComponentInChildren<engine::Label>();
}

void TestManagerGUI::OnLateStep() {
    const TestManager& runner = *TestManager::Instance;
    overlay->SetActive(runner.DrawOnGUI && engine::Graphics::IsOpen());  // the pointer would lay it out in each frame
    const double now = TestManager::WallClock();
    if (now < nextUpdate) return;
    nextUpdate = now + REAL_SECONDS_BETWEEN_UPDATES;
    label->Content = StatusText(runner);
}

}  // namespace game
