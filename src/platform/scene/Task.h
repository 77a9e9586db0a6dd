// A coroutine that runs alongside the game and can wait without blocking it:
//
//     Task Pan::Open() {
//         lid.SetActive(false);
//         co_await Seconds(0.4f);
//         steam.SetActive(true);
//     }
//     ... Run(Open());  // Component::Run
//
// Pass parameters by value, and don't use lambdas with captures as coroutines: what they refer to may be gone
// after the first wait. Inside a co_await expression, write no lambda that captures an object with a destructor
// and no braced struct that contains a string: g++ 12 would free them twice.
#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

enum class Clock { Game, Real };  // game time follows Stage::timeScale, real time doesn't

// What a task can wait for, besides another task. A step is 1/60 s.
struct Seconds {  // of game time; Seconds(0) waits for the next step
    Seconds(float length) : seconds(length) {}
    float seconds;
    Clock clock = Clock::Game;
};
struct RealSeconds : Seconds {
    explicit RealSeconds(float length) : Seconds(length) { clock = Clock::Real; }
};
struct NextStep {};  // does the same as Seconds(0)
struct Until {       // the condition is checked in every step, from the next one on
    explicit Until(std::function<bool()> newCondition) : condition(std::move(newCondition)) {}
    std::function<bool()> condition;
};

class Task {
  public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    // What a task is waiting for: first the seconds, then the condition if there is one.
    struct Wait {
        double seconds = 0;
        Clock clock = Clock::Game;
        std::function<bool()> condition;
    };

    struct Awaiter {  // for all waits except those for another task
        bool await_ready() const noexcept { return false; }
        void await_suspend(Handle) const noexcept {}
        void await_resume() const noexcept {}
    };
    struct TaskAwaiter;  // for `co_await AnotherTask()`: continues when the other task is done

    struct promise_type {
        Wait wait;
        Handle inner;  // the task that this one waits for, or null
        bool hasStarted = false;
        std::exception_ptr error;

        Task get_return_object() { return Task(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }

        // Called by co_await. The first three store the wait that Resume() returns.
        Awaiter await_transform(const Seconds& s) { return Store({s.seconds, s.clock, nullptr}); }
        Awaiter await_transform(NextStep) { return Store({}); }
        Awaiter await_transform(const Until& u) { return Store({0, Clock::Game, u.condition}); }
        TaskAwaiter await_transform(Task&& task);

      private:
        Awaiter Store(Wait newWait) {
            wait = std::move(newWait);
            return {};
        }
    };

    explicit Task(Handle coroutine) : handle(coroutine) {}
    Task(Task&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Task() {
        if (handle) handle.destroy();
    }

    bool IsDone() const { return !handle || handle.done(); }
    const Wait& Resume();  // runs to the next wait and returns it, or to the end; rethrows what the task threw

  private:
    Handle handle;
};

struct Task::TaskAwaiter {
    Task task;  // lives in the waiting coroutine's frame
    bool await_ready() const noexcept { return false; }
    void await_suspend(Handle outer) noexcept { outer.promise().inner = task.handle; }
    void await_resume() {
        if (task.handle.promise().error) std::rethrow_exception(task.handle.promise().error);
    }
};
inline Task::TaskAwaiter Task::promise_type::await_transform(Task&& task) {
    return TaskAwaiter{std::move(task)};
}

// Refers to a task that a component runs. An empty handle counts as a task that is done.
class TaskHandle {
  public:
    TaskHandle() = default;
    explicit TaskHandle(std::shared_ptr<bool> runningFlag) : isRunning(std::move(runningFlag)) {}
    void Stop() {
        if (isRunning) *isRunning = false;
        isRunning.reset();
    }
    bool IsRunning() const { return isRunning && *isRunning; }

  private:
    std::shared_ptr<bool> isRunning;  // shared with the Scheduler; false ends the task
};
