#include "engine/Application.h"

#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/input/Input.h"
#include "engine/log/Console.h"
#include "engine/physics/Simulation.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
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
    AdvanceClocks(realSeconds);
    World::StartComponents();
    RunPhysicsSteps();
    Input::Poll();
    Pointer::RaiseEvents();

    World::Step();
    Scheduler::Run(Wait::Phase::Frame);
    Tween::StepAll();
    Animator::StepAll();

    World::LateStep();
    Audio::Step();

    Graphics::DrawFrame();

    Scheduler::Run(Wait::Phase::EndOfFrame);
    World::FreeDestroyed();
    Scenes::SwitchIfDue();
}

void Application::Quit(int code) {
    isQuitting = true;
    if (code != 0) exitCode = code;
}

void Application::Shutdown() {
    isQuitting = true;
    Console::Guard(OnQuitting, [] { return "quitting"; });
    World::DestroyAll(/*keptOnesToo=*/true);
    Graphics::Close();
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
        Simulation::Step(Time::PhysicsStep);
        Scheduler::Run(Wait::Phase::PhysicsStep);
    }
}

}  // namespace engine
