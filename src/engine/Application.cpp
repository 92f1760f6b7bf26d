#include "engine/Application.h"

#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/headset/Headset.h"
#include "engine/input/Input.h"
#include "engine/log/Console.h"
#include "engine/physics/Simulation.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/time/Profiler.h"
#include "engine/time/Scheduler.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "engine/ui/Pointer.h"

namespace engine {
namespace {

/// A hitch of the machine costs the player no more game time than this.
constexpr float LONGEST_FRAME_SECONDS = 1.0f / 3;

}  // namespace

void Application::RunFrame(float realSeconds) {
    if (Headset* headset = Headset::Current()) headset->WaitForFrame();
    AdvanceClocks(realSeconds);
    Profiler::BeginFrame();
    World::StartComponents();
    Profiler::Mark("start");
    RunPhysicsSteps();
    Profiler::Mark("physics");
    Input::Poll();
    if (Headset* headset = Headset::Current()) headset->Poll();
    Pointer::RaiseEvents();
    Profiler::Mark("input");

    World::Step();
    Profiler::Mark("step");
    Scheduler::Run(Wait::Phase::Frame);
    Profiler::Mark("tasks");
    Tween::StepAll();
    Animator::StepAll();
    Profiler::Mark("animation");
    World::LateStep();
    Audio::Step();
    Profiler::Mark("late");

    Graphics::DrawFrame();
    Profiler::Mark("draw");
    Scheduler::Run(Wait::Phase::EndOfFrame);
    World::FreeDestroyed();
    Scenes::SwitchIfDue();
    Profiler::Mark("end");
}

void Application::Quit(int code) {
    isQuitting = true;
    if (code != 0) exitCode = code;
}

void Application::Abandon(std::string_view reason) {
    static bool isAbandoned = false;  // a handler may end up here too
    if (!std::exchange(isAbandoned, true)) {
        Console::Warning(std::string(reason));
        Console::Guard(OnQuitting, [] { return "quitting"; });
    }
    std::fflush(nullptr);
    std::_Exit(EXIT_FAILURE);
}

void Application::Shutdown() {
    isQuitting = true;
    Console::Guard(OnQuitting, [] { return "quitting"; });
    World::DestroyAll(/*keptOnesToo=*/true);
    Scenes::DropRequests();
    Graphics::Close();
    Headset::Connect(nullptr);
}

void Application::AdvanceClocks(float realSeconds) {
    ++Time::frameCount;
    Time::realDelta = realSeconds;
    Time::realNow += realSeconds;
    Time::delta = std::min(realSeconds, LONGEST_FRAME_SECONDS) * Time::Scale;
    Time::now += Time::delta;
}

void Application::RunPhysicsSteps() {
    while (physicsTime + Time::PhysicsStep <= Time::now) {
        physicsTime += Time::PhysicsStep;
        World::PhysicsStep();
        Scheduler::Run(Wait::Phase::PhysicsStep);
    }
    Simulation::Advance(Time::delta);
}

}  // namespace engine
