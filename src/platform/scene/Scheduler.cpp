#include "platform/scene/Scheduler.h"

#include "platform/scene/Stage.h"

namespace {
constexpr double Tolerance = 1e-4;  // far below a step: rounding errors in sums of steps are smaller

double Clock(Time time) { return time == Time::Game ? TheStage().gameTime : TheStage().realTime; }
}

TaskHandle Scheduler::Run(Component& owner, Task task) {
    auto going = std::make_shared<bool>(true);
    auto running = std::make_unique<Running>(&owner, std::move(task), going);
    Running& added = *running;
    tasks.push_back(std::move(running));
    Continue(added);
    return TaskHandle(going);
}

void Scheduler::Continue(Running& running) {
    Stage::Guard(running.owner, [&] {
        try {
            const Task::Wait& wait = running.task.Resume();
            running.due = Clock(wait.time) + wait.seconds;
            running.time = wait.time;
            running.condition = wait.condition;
        } catch (...) {
            *running.going = false;
            throw;
        }
    });
    running.since = TheStage().steps;
    if (running.task.Done()) *running.going = false;
}

void Scheduler::StopTasks(const Component& owner) {
    for (auto& task : tasks)
        if (task->owner == &owner) *task->going = false;
}

void Scheduler::Call(Component& owner, float seconds, bool repeating, std::string_view name,
                     std::function<void()> call, Time time) {
    double every = repeating ? std::max(seconds, StepSeconds) : 0;
    calls.push_back(std::make_unique<DelayedCall>(&owner, std::string(name), std::move(call),
                                                  Clock(time) + seconds, every, time, TheStage().steps));
}

void Scheduler::Cancel(const Component& owner, std::string_view name) {
    for (auto& call : calls)
        if (call->owner == &owner && (name.empty() || call->name == name)) call->cancelled = true;
}

bool Scheduler::IsWaiting(const Component& owner, std::string_view name) const {
    return std::ranges::any_of(
        calls, [&](auto& call) { return call->owner == &owner && call->name == name && !call->cancelled; });
}

void Scheduler::Step() {
    uint64_t now = TheStage().steps;
    for (size_t i = 0, count = calls.size(); i < count; ++i) {
        DelayedCall& call = *calls[i];
        if (call.since == now || call.owner->IsRemoved()) continue;
        while (!call.cancelled && Clock(call.time) + Tolerance >= call.due) {
            if (call.every > 0) call.due += call.every;
            else call.cancelled = true;
            Stage::Guard(call.owner, [&] { call.call(); });
        }
    }
    for (size_t i = 0, count = tasks.size(); i < count; ++i) {
        Running& task = *tasks[i];
        if (!*task.going || task.since == now || Clock(task.time) + Tolerance < task.due) continue;
        bool isDue = !task.condition;
        if (!isDue) Stage::Guard(task.owner, [&] { isDue = task.condition(); });
        if (isDue && *task.going) Continue(task);
    }
    std::erase_if(calls, [](auto& call) { return call->cancelled; });
    std::erase_if(tasks, [](auto& task) { return !*task->going; });
}

void Scheduler::DropRemoved() {
    std::erase_if(calls, [](auto& call) { return call->owner->IsRemoved(); });
    std::erase_if(tasks, [](auto& task) { return task->owner->IsRemoved(); });
}
