#include "platform/scene/Component.h"

#include "platform/scene/Scheduler.h"
#include "platform/scene/Stage.h"

namespace {
auto& Factories() {
    static std::map<std::string, std::unique_ptr<Component> (*)(), std::less<>> makers;
    return makers;
}
}

void RegisterComponent(const char* type, std::unique_ptr<Component> (*make)()) { Factories()[type] = make; }

std::unique_ptr<Component> MakeComponent(std::string_view type) {
    auto maker = Factories().find(type);
    return maker == Factories().end() ? nullptr : maker->second();
}

std::vector<std::string> ComponentTypes() {
    std::vector<std::string> types;
    for (auto& [type, make] : Factories()) types.push_back(type);
    return types;
}

Component::~Component() = default;

void Component::Attach(Node& node, std::unique_ptr<Component> component) {
    Component* added = component.get();
    added->owner = &node;
    node.components.push_back(std::move(component));
    if (!node.activeInTree) return;
    added->created = true;
    Stage::Guard(added, [added] { added->OnCreate(); });
    if (node.activeInTree) added->Enable();
}

void Component::Enable() {
    if (running || !enabled || !created || IsRemoved()) return;
    running = true;
    Stage& stage = TheStage();
    if (!started) stage.componentsToStart.push_back(this);
    if (overridesOnUpdate && !std::exchange(isInUpdateList, true)) stage.componentsToUpdate.push_back(this);
    Stage::Guard(this, [this] { OnEnable(); });
}

void Component::Disable() {
    if (!std::exchange(running, false)) return;
    StopTasks();
    Stage::Guard(this, [this] { OnDisable(); });
    StopTasks();  // those that OnDisable started
}

void Component::SetEnabled(bool switchedOn) {
    if (enabled == switchedOn) return;
    enabled = switchedOn;
    if (!enabled) Disable();
    else if (owner && owner->activeInTree) Enable();
}

bool Component::IsRunning() const { return running; }

TaskHandle Component::Run(Task task) {
    if (!running || IsRemoved()) return {};
    return TheStage().scheduler->Run(*this, std::move(task));
}
void Component::StopTasks() { TheStage().scheduler->StopTasks(*this); }

void Component::After(float seconds, std::string_view name, std::function<void()> callback, Time time) {
    if (!IsRemoved()) TheStage().scheduler->AddCall(*this, seconds, false, name, std::move(callback), time);
}
void Component::Every(float seconds, std::string_view name, std::function<void()> callback, Time time) {
    if (!IsRemoved()) TheStage().scheduler->AddCall(*this, seconds, true, name, std::move(callback), time);
}
void Component::Cancel(std::string_view name) { TheStage().scheduler->Cancel(*this, name); }
void Component::CancelAll() { TheStage().scheduler->Cancel(*this, {}); }
bool Component::IsWaiting(std::string_view name) const {
    return TheStage().scheduler->IsScheduled(*this, name);
}
