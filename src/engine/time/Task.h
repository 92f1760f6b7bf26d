#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

namespace engine {

struct RunningTask;

/// A coroutine that goes on from frame to frame. It does nothing until a component starts it (`StartTask`) or
/// another task awaits it. What it can await stands below. Take arguments by value: the caller's are gone after the
/// first wait. Await on a line of its own, and let a condition capture by reference: GCC 12 miscompiles the rest.
class [[nodiscard]] Task {
public:
    struct promise_type;
    using Coroutine = std::coroutine_handle<promise_type>;

    struct promise_type {
        RunningTask* Running = nullptr;
        Coroutine Caller;  ///< none for the outermost task
        std::exception_ptr Failure;

        Task get_return_object() { return Task(Coroutine::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { Failure = std::current_exception(); }
    };

    Task() = default;
    Task(Task&& other) noexcept : coroutine(std::exchange(other.coroutine, nullptr)) {}
    Task& operator=(Task other) noexcept {
        std::swap(coroutine, other.coroutine);
        return *this;
    }
    ~Task() {
        if (coroutine) coroutine.destroy();
    }

    /// Awaiting a task runs it inside the awaiting one, at no cost of a frame; its exception comes out here.
    bool await_ready() const { return !coroutine; }
    void await_suspend(Coroutine caller) const;
    void await_resume() const;

private:
    friend class Scheduler;

    explicit Task(Coroutine coroutine) : coroutine(coroutine) {}

    Coroutine coroutine;
};

/// What a task waits for, as the scheduler sees it. Tasks name one of the kinds below.
class Wait {
public:
    enum class Phase { Frame, EndOfFrame, PhysicsStep };

    bool await_ready() const { return condition && condition(); }
    void await_suspend(Task::Coroutine waiting);
    void await_resume() const {}

protected:
    explicit Wait(Phase phase) : phase(phase) {}

    bool IsOver() const;

    Phase phase;
    double gameTime = 0;
    double realTime = 0;
    std::function<bool()> condition;

    friend class Scheduler;
};

struct NextFrame : Wait {
    NextFrame() : Wait(Phase::Frame) {}
};

/// Until this frame has been drawn; begun at the end of a frame, until the next one has.
struct EndOfFrame : Wait {
    EndOfFrame() : Wait(Phase::EndOfFrame) {}
};

struct NextPhysicsStep : Wait {
    NextPhysicsStep() : Wait(Phase::PhysicsStep) {}
};

/// Game seconds, and at least until the next frame.
struct Seconds : Wait {
    explicit Seconds(double seconds);
};

struct RealSeconds : Wait {
    explicit RealSeconds(double seconds);
};

/// Tests the condition once a frame. One that already holds costs no frame.
struct Until : Wait {
    explicit Until(std::function<bool()> holds) : Wait(Phase::Frame) { condition = std::move(holds); }
};

/// Names a started task, to stop it or to await its end. An empty handle is a task that has ended.
class TaskHandle {
public:
    TaskHandle() = default;
    explicit TaskHandle(std::weak_ptr<RunningTask> task) : task(std::move(task)) {}

    bool IsRunning() const;
    /// Ends the task and those nested in it. From inside the task itself, it runs on to its next wait.
    void Stop() const;

    Until operator co_await() const {
        return Until([handle = *this] { return !handle.IsRunning(); });
    }

private:
    std::weak_ptr<RunningTask> task;
};

}  // namespace engine
