#include "engine/time/Scheduler.h"

#include "engine/log/Console.h"
#include "engine/scene/Component.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

std::vector<std::shared_ptr<RunningTask>> tasks;
std::int64_t pass = 0;  ///< counts the calls of `Run`: a wait never ends in the pass in which it began

void Release(RunningTask& task) {
    task.Waiting = nullptr;
    task.Outermost = {};
}

}  // namespace

TaskHandle Scheduler::Start(Component& owner, Task task) {
    if (!task.coroutine) return {};
    const auto running = std::make_shared<RunningTask>();
    running->Owner = &owner;
    running->Innermost = task.coroutine;
    task.coroutine.promise().Running = running.get();
    running->Outermost = std::move(task);
    tasks.push_back(running);
    Resume(*running);
    return TaskHandle(running);
}

void Scheduler::Stop(RunningTask& task) {
    if (std::exchange(task.HasEnded, true)) return;
    if (!task.IsExecuting) Release(task);
}

void Scheduler::StopAllOf(const Component& owner) {
    // By index, here and below: ending or resuming a task can start others.
    for (std::size_t i = 0; i < tasks.size(); ++i)
        if (tasks[i]->Owner == &owner) Stop(*tasks[i]);
}

void Scheduler::Run(Wait::Phase phase) {
    ++pass;
    for (std::size_t i = 0; i < tasks.size(); ++i) {
        RunningTask& task = *tasks[i];
        if (!IsDue(task, phase)) continue;
        bool isOver = false;
        Guard(task, [&] { isOver = task.Waiting->IsOver(); });
        if (isOver && !task.HasEnded) Resume(task);
    }
    std::erase_if(tasks, [](const auto& task) { return task->HasEnded; });
}

bool Scheduler::IsDue(const RunningTask& task, Wait::Phase phase) {
    if (!task.Waiting || task.Waiting->phase != phase) return false;
    return phase == Wait::Phase::Frame ? task.WaitingSinceFrame < Time::FrameCount() : task.WaitingSincePass < pass;
}

void Scheduler::Resume(RunningTask& task) {
    task.Waiting = nullptr;
    // Entering and leaving a nested task comes back to this loop, so the stack stays flat however many follow.
    Guard(task, [&task] {
        while (!task.Waiting) {
            task.Innermost.resume();
            if (!task.Innermost.done()) continue;
            if (!task.Innermost.promise().Caller) {
                task.HasEnded = true;
                return task.Outermost.await_resume();
            }
            task.Innermost = task.Innermost.promise().Caller;
        }
    });
    task.WaitingSinceFrame = Time::FrameCount();
    task.WaitingSincePass = pass;
}

void Scheduler::Guard(RunningTask& task, const std::function<void()>& action) {
    task.IsExecuting = true;
    Console::Guard(action, [&task] {
        task.HasEnded = true;
        return "a task of " + task.Owner->Describe();
    });
    task.IsExecuting = false;
    if (task.HasEnded) Release(task);
}

}  // namespace engine
