#include "platform/scene/Scheduler.h"

#include "platform/scene/Stage.h"

namespace {
constexpr double Tolerance = 1e-4;  // seconds; for the rounding errors that the clocks gather in many steps

double CurrentTime(Time clock) { return clock == Time::Game ? TheStage().gameTime : TheStage().realTime; }
}

TaskHandle Scheduler::Run(Component& owner, Task task) {
    auto isRunning = std::make_shared<bool>(true);
    RunningTask& added = *tasks.emplace_back(std::make_unique<RunningTask>(&owner, std::move(task), isRunning));
    Continue(added);
    return TaskHandle(isRunning);
}

void Scheduler::Continue(RunningTask& task) {
    Stage::Guard(task.owner, [&] {
        try {
            const Task::Wait& wait = task.coroutine.Resume();
            task.due = CurrentTime(wait.time) + wait.seconds;
            task.time = wait.time;
            task.condition = wait.condition;
        } catch (...) {
            *task.isRunning = false;
            throw;
        }
    });
    task.waitingSinceStep = TheStage().steps;
    if (task.coroutine.IsDone()) *task.isRunning = false;
}

void Scheduler::StopTasks(const Component& owner) {
    for (auto& task : tasks)
        if (task->owner == &owner) *task->isRunning = false;
}

void Scheduler::CallOnce(Component& owner, float delay, std::string_view name, std::function<void()> callback,
                         Time clock) {
    calls.push_back(std::make_unique<DelayedCall>(&owner, std::string(name), std::move(callback),
                                                  CurrentTime(clock) + delay, /*interval=*/0, clock,
                                                  TheStage().steps));
}

void Scheduler::CallRepeatedly(Component& owner, float interval, std::string_view name,
                               std::function<void()> callback, Time clock) {
    CallOnce(owner, interval, name, std::move(callback), clock);
    calls.back()->interval = std::max(interval, StepSeconds);
}

void Scheduler::Cancel(const Component& owner, std::string_view name) {
    for (auto& call : calls)
        if (call->owner == &owner && call->name == name) call->isOver = true;
}

void Scheduler::CancelAll(const Component& owner) {
    for (auto& call : calls)
        if (call->owner == &owner) call->isOver = true;
}

bool Scheduler::IsScheduled(const Component& owner, std::string_view name) const {
    return std::ranges::any_of(
        calls, [&](auto& call) { return call->owner == &owner && call->name == name && !call->isOver; });
}

// Calls run even while their owner is inactive. Tasks don't, because Component::Disable has stopped them.
void Scheduler::Step() {
    uint64_t currentStep = TheStage().steps;
    for (size_t i = 0, count = calls.size(); i < count; ++i) {
        DelayedCall& call = *calls[i];
        if (call.addedInStep == currentStep || call.owner->IsRemoved()) continue;
        while (!call.isOver && CurrentTime(call.time) + Tolerance >= call.due) {
            if (call.interval > 0) call.due += call.interval;
            else call.isOver = true;
            Stage::Guard(call.owner, [&] { call.callback(); });
        }
    }
    for (size_t i = 0, count = tasks.size(); i < count; ++i) {
        RunningTask& task = *tasks[i];
        if (!*task.isRunning || task.waitingSinceStep == currentStep ||
            CurrentTime(task.time) + Tolerance < task.due)
            continue;
        bool isDue = !task.condition;
        if (!isDue) Stage::Guard(task.owner, [&] { isDue = task.condition(); });
        if (isDue && *task.isRunning) Continue(task);
    }
    std::erase_if(calls, [](auto& call) { return call->isOver; });
    std::erase_if(tasks, [](auto& task) { return !*task->isRunning; });
}

void Scheduler::DropRemoved() {
    std::erase_if(calls, [](auto& call) { return call->owner->IsRemoved(); });
    std::erase_if(tasks, [](auto& task) { return task->owner->IsRemoved(); });
}
