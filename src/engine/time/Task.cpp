#include "engine/time/Task.h"

#include "engine/time/Scheduler.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

/// Sixty steps of a sixtieth are a second, however they were rounded.
constexpr double CLOCK_TOLERANCE = 1e-5;

}  // namespace

void Task::await_suspend(Coroutine caller) const {
    promise_type& promise = coroutine.promise();
    promise.Caller = caller;
    promise.Running = caller.promise().Running;
    promise.Running->Innermost = coroutine;
}

void Task::await_resume() const {
    if (coroutine && coroutine.promise().Failure) std::rethrow_exception(coroutine.promise().Failure);
}

void Wait::await_suspend(Task::Coroutine waiting) {
    waiting.promise().Running->Waiting = this;
}

bool Wait::IsOver() const {
    return Time::Now() >= gameTime && Time::RealNow() >= realTime && (!condition || condition());
}

Seconds::Seconds(double seconds) : Wait(Phase::Frame) {
    gameTime = Time::Now() + seconds - CLOCK_TOLERANCE;
}

RealSeconds::RealSeconds(double seconds) : Wait(Phase::Frame) {
    realTime = Time::RealNow() + seconds - CLOCK_TOLERANCE;
}

bool TaskHandle::IsRunning() const {
    const auto running = task.lock();
    return running && !running->HasEnded;
}

void TaskHandle::Stop() const {
    if (const auto running = task.lock()) Scheduler::Stop(*running);
}

}  // namespace engine
