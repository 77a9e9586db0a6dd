// Runs the tasks and the delayed and repeating calls of all components, which start them with Component::Run,
// After and Every.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/Task.h"

class Component;

class Scheduler {
  public:
    TaskHandle Run(Component& owner, Task task);  // starts the task and returns at its first wait
    void StopTasks(const Component& owner);

    // `name` identifies a call for Cancel and IsScheduled. Several calls can share a name.
    void CallOnce(Component& owner, Seconds delay, std::string_view name, std::function<void()> callback);
    void CallRepeatedly(Component& owner, Seconds interval, std::string_view name,
                        std::function<void()> callback);  // the first call comes after one interval
    void Cancel(const Component& owner, std::string_view name);
    void CancelAll(const Component& owner);  // all calls; tasks go on
    bool IsScheduled(const Component& owner, std::string_view name) const;

    void Step();  // runs due calls and continues due tasks; those added in this step wait for the next
    void ForgetRemovedComponents();  // ends their calls and tasks

  private:
    struct RunningTask {
        Component* owner;
        Task coroutine;
        std::shared_ptr<bool> isRunning;  // false: done or stopped; shared with the TaskHandle, which can stop it
        // The task waits until the time `due`, then until `condition` is true, if it is set.
        double due = 0;
        Clock clock = Clock::Game;  // the clock of `due`
        std::function<bool()> condition;
        uint64_t waitingSinceStep = 0;  // the task never continues in this same step
    };
    struct DelayedCall {
        Component* owner;
        std::string name;
        std::function<void()> callback;
        double due;
        double interval;  // 0: called only once
        Clock clock;      // the clock of `due`
        uint64_t addedInStep;
        bool isOver = false;  // cancelled, or called and not repeating
    };
    void Continue(RunningTask& task);

    std::vector<std::unique_ptr<RunningTask>> tasks;
    std::vector<std::unique_ptr<DelayedCall>> calls;
};
