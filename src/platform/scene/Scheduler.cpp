/*
 * Keeps tasks and calls in two lists and runs what is due in each Step. Cancelling and stopping
 * only mark an entry; Step erases marked entries after its loops, so callbacks can cancel, stop or
 * add entries while the loops run. Entries hold plain pointers to their owners, so
 * ForgetRemovedComponents must run before removed components are freed.
 */
#include "platform/scene/Scheduler.h"

#include <algorithm>
#include <utility>

#include "platform/scene/Stage.h"

namespace {
constexpr double Tolerance = 1e-4;  // seconds; for the rounding errors that the clocks gather in many steps

double CurrentTime(Clock clock) { return clock == Clock::Game ? TheStage().gameTime : TheStage().realTime; }
}

TaskHandle Scheduler::Run(Component& owner, Task task) {
    auto isRunning = std::make_shared<bool>(true);
    // Continue may start more tasks and so move the vector's memory; `added` stays valid because
    // the list holds pointers.
    RunningTask& added = *tasks.emplace_back(std::make_unique<RunningTask>(&owner, std::move(task), isRunning));
    Continue(added);
    return TaskHandle(isRunning);
}

void Scheduler::Continue(RunningTask& task) {
    Stage::CallAndLogErrors(task.owner, [&] {
        try {
            const Task::Wait& wait = task.coroutine.Resume();
            task.due = CurrentTime(wait.clock) + wait.seconds;
            task.clock = wait.clock;
            task.condition = wait.condition;
        } catch (...) {
            *task.isRunning = false;
            throw;
        }
    });
    // Step counts the tasks after the due calls have run, so its loop includes a task that one of
    // them has started. This keeps such a task waiting until the next step.
    task.waitingSinceStep = TheStage().stepCount;
    if (task.coroutine.IsDone()) *task.isRunning = false;
}

void Scheduler::StopTasks(const Component& owner) {
    for (auto& task : tasks)
        if (task->owner == &owner) *task->isRunning = false;
}

void Scheduler::CallOnce(Component& owner, Seconds delay, std::string_view name, std::function<void()> callback) {
    calls.push_back(std::make_unique<DelayedCall>(&owner, std::string(name), std::move(callback),
                                                  CurrentTime(delay.clock) + delay.seconds, /*interval=*/0,
                                                  delay.clock, TheStage().stepCount));
}

void Scheduler::CallRepeatedly(Component& owner, Seconds interval, std::string_view name,
                               std::function<void()> callback) {
    CallOnce(owner, interval, name, std::move(callback));
    // An interval of 0 would mean a single call, and 0.001 s about 17 calls per step, so one step
    // is the minimum.
    calls.back()->interval = std::max(interval.seconds, StepSeconds);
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
    uint64_t currentStep = TheStage().stepCount;
    for (size_t i = 0, count = calls.size(); i < count; ++i) {
        DelayedCall& call = *calls[i];
        if (call.addedInStep == currentStep) continue;
        // Loops to catch up: with a `timeScale` of 3, a game-time call with an interval of 1/60 s
        // runs three times per step.
        while (!call.isOver && !call.owner->IsRemoved() && CurrentTime(call.clock) + Tolerance >= call.due) {
            // Counts from the old due time, so delays don't add up: an interval of 0.04 s is due
            // at 0.04, 0.08 and 0.12 and runs in the steps at 0.05, 0.083 and 0.133. This comes
            // before the callback, in which IsScheduled thus no longer counts a one-time call.
            if (call.interval > 0) call.due += call.interval;
            else call.isOver = true;
            Stage::CallAndLogErrors(call.owner, [&] { call.callback(); });
        }
    }
    for (size_t i = 0, count = tasks.size(); i < count; ++i) {
        RunningTask& task = *tasks[i];
        if (!*task.isRunning || task.waitingSinceStep == currentStep ||
            CurrentTime(task.clock) + Tolerance < task.due)
            continue;
        bool isDue = !task.condition;
        // A condition that throws counts as not yet true. It may also stop its own task, so
        // `isRunning` is checked again afterwards.
        if (!isDue) Stage::CallAndLogErrors(task.owner, [&] { isDue = task.condition(); });
        if (isDue && *task.isRunning) Continue(task);
    }
    std::erase_if(calls, [](auto& call) { return call->isOver; });
    std::erase_if(tasks, [](auto& task) { return !*task->isRunning; });
}

void Scheduler::ForgetRemovedComponents() {
    std::erase_if(calls, [](auto& call) { return call->owner->IsRemoved(); });
    std::erase_if(tasks, [](auto& task) { return task->owner->IsRemoved(); });
}
