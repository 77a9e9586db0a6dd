// The tasks and the delayed and repeating calls of all components.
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

    void AddCall(Component& owner, float seconds, bool repeating, std::string_view name,
                 std::function<void()> call, Time time);
    void Cancel(const Component& owner, std::string_view name);  // an empty name means all
    bool IsScheduled(const Component& owner, std::string_view name) const;

    void Step();         // runs what is due; calls and tasks added now run in the next step at the earliest
    void DropRemoved();  // those of removed components

  private:
    struct RunningTask {
        Component* owner;
        Task task;
        std::shared_ptr<bool> isRunning;
        double due = 0;
        Time time = Time::Game;
        std::function<bool()> condition;
        uint64_t waitingSinceStep = 0;  // the step in which it began to wait
    };
    struct DelayedCall {
        Component* owner;
        std::string name;
        std::function<void()> call;
        double due;
        double interval;  // interval; 0: called once
        Time time;
        uint64_t addedInStep;
        bool cancelled = false;
    };
    void Continue(RunningTask& running);

    std::vector<std::unique_ptr<RunningTask>> tasks;
    std::vector<std::unique_ptr<DelayedCall>> calls;
};
