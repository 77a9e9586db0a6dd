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

    void Call(Component& owner, float seconds, bool repeating, std::string_view name,
              std::function<void()> call, Time time);
    void Cancel(const Component& owner, std::string_view name);  // an empty name means all
    bool IsWaiting(const Component& owner, std::string_view name) const;

    void Step();         // runs what is due; calls and tasks added now run in the next step at the earliest
    void DropRemoved();  // those of removed components

  private:
    struct Running {
        Component* owner;
        Task task;
        std::shared_ptr<bool> going;
        double due = 0;
        Time time = Time::Game;
        std::function<bool()> condition;
        uint64_t since = 0;  // the step in which it began to wait
    };
    struct DelayedCall {
        Component* owner;
        std::string name;
        std::function<void()> call;
        double due;
        double every;  // interval; 0: called once
        Time time;
        uint64_t since;
        bool cancelled = false;
    };
    void Continue(Running& running);

    std::vector<std::unique_ptr<Running>> tasks;
    std::vector<std::unique_ptr<DelayedCall>> calls;
};
