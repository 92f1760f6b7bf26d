#pragma once

#include <cstdint>
#include <vector>

#include "engine/time/Task.h"

namespace engine {

class Component;

/// A started task with all that is nested in it.
struct RunningTask {
    const Component* Owner = nullptr;  ///< no handle, which may read empty before the owner has stopped its tasks
    Task Outermost;
    Task::Coroutine Innermost;
    const Wait* Waiting = nullptr;  ///< lives in the innermost coroutine; none while the task executes
    std::int64_t WaitingSinceFrame = 0;
    std::int64_t WaitingSincePass = 0;
    bool HasEnded = false;
    bool IsExecuting = false;
};

/// Resumes the tasks that are due, in the order in which they were started.
class Scheduler {
public:
    static TaskHandle Start(Component& owner, Task task);
    static void Stop(RunningTask& task);
    static void StopAllOf(const Component& owner);
    static void Run(Wait::Phase phase);

private:
    static bool IsDue(const RunningTask& task, Wait::Phase phase);
    static void Resume(RunningTask& task);
    static void Guard(RunningTask& task, const std::function<void()>& action);
};

}  // namespace engine
