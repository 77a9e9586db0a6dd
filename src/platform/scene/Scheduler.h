// Runs the tasks and the delayed and repeating calls of all components.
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
    TaskHandle Run(Component& owner, Task task);
    void StopTasks(const Component& owner);

    void AddCall(Component& owner, float seconds, bool isRepeating, std::string_view name,
                 std::function<void()> callback, Time time);
    void Cancel(const Component& owner, std::string_view name);  // an empty name cancels all of this owner
    bool IsScheduled(const Component& owner, std::string_view name) const;

    void Step();  // runs what is due; calls and tasks added meanwhile run in the next step at the earliest
    void DropRemoved();  // forgets the calls and tasks of removed components

  private:
    struct RunningTask {
        Component* owner;
        Task coroutine;
        std::shared_ptr<bool> isRunning;  // shared with its TaskHandle
        double due = 0;                   // earliest time on its clock
        Time time = Time::Game;
        std::function<bool()> condition;
        uint64_t waitingSinceStep = 0;
    };
    struct DelayedCall {
        Component* owner;
        std::string name;
        std::function<void()> callback;
        double due;
        double interval;  // 0: called only once
        Time time;
        uint64_t addedInStep;
        bool cancelled = false;
    };
    void Continue(RunningTask& task);

    std::vector<std::unique_ptr<RunningTask>> tasks;
    std::vector<std::unique_ptr<DelayedCall>> calls;
};
