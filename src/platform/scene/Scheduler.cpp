#include "platform/scene/Scheduler.h"

#include "platform/scene/Stage.h"

namespace {
constexpr double Tolerance = 1e-4;  // far below a step: rounding errors in sums of steps are smaller

double CurrentTime(Time time) { return time == Time::Game ? TheStage().gameTime : TheStage().realTime; }
}

TaskHandle Scheduler::Run(Component& owner, Task task) {
    auto going = std::make_shared<bool>(true);
    auto running = std::make_unique<RunningTask>(&owner, std::move(task), going);
    RunningTask& added = *running;
    tasks.push_back(std::move(running));
    Continue(added);
    return TaskHandle(going);
}

void Scheduler::Continue(RunningTask& running) {
    Stage::Guard(running.owner, [&] {
        try {
            const Task::Wait& wait = running.task.Resume();
            running.due = CurrentTime(wait.time) + wait.seconds;
            running.time = wait.time;
            running.condition = wait.condition;
        } catch (...) {
            *running.isRunning = false;
            throw;
        }
    });
    running.waitingSinceStep = TheStage().steps;
    if (running.task.IsDone()) *running.isRunning = false;
}

void Scheduler::StopTasks(const Component& owner) {
    for (auto& task : tasks)
        if (task->owner == &owner) *task->isRunning = false;
}

void Scheduler::AddCall(Component& owner, float seconds, bool repeating, std::string_view name,
                        std::function<void()> call, Time time) {
    double every = repeating ? std::max(seconds, StepSeconds) : 0;
    calls.push_back(std::make_unique<DelayedCall>(&owner, std::string(name), std::move(call),
                                                  CurrentTime(time) + seconds, every, time, TheStage().steps));
}

void Scheduler::Cancel(const Component& owner, std::string_view name) {
    for (auto& call : calls)
        if (call->owner == &owner && (name.empty() || call->name == name)) call->cancelled = true;
}

bool Scheduler::IsScheduled(const Component& owner, std::string_view name) const {
    return std::ranges::any_of(
        calls, [&](auto& call) { return call->owner == &owner && call->name == name && !call->cancelled; });
}

void Scheduler::Step() {
    uint64_t now = TheStage().steps;
    for (size_t i = 0, count = calls.size(); i < count; ++i) {
        DelayedCall& call = *calls[i];
        if (call.addedInStep == now || call.owner->IsRemoved()) continue;
        while (!call.cancelled && CurrentTime(call.time) + Tolerance >= call.due) {
            if (call.interval > 0) call.due += call.interval;
            else call.cancelled = true;
            Stage::Guard(call.owner, [&] { call.call(); });
        }
    }
    for (size_t i = 0, count = tasks.size(); i < count; ++i) {
        RunningTask& task = *tasks[i];
        if (!*task.isRunning || task.waitingSinceStep == now || CurrentTime(task.time) + Tolerance < task.due)
            continue;
        bool isDue = !task.condition;
        if (!isDue) Stage::Guard(task.owner, [&] { isDue = task.condition(); });
        if (isDue && *task.isRunning) Continue(task);
    }
    std::erase_if(calls, [](auto& call) { return call->cancelled; });
    std::erase_if(tasks, [](auto& task) { return !*task->isRunning; });
}

void Scheduler::DropRemoved() {
    std::erase_if(calls, [](auto& call) { return call->owner->IsRemoved(); });
    std::erase_if(tasks, [](auto& task) { return task->owner->IsRemoved(); });
}
