/*
 * Creates components by type name and leads them through their life on a node. Attach sets the
 * owner and, on an active node, runs OnCreate and then Enable. Enable and Disable switch
 * activeAndEnabled, enter the component in the stage's lists and call the hooks. Tasks and timed
 * calls are passed on to the stage's scheduler.
 */
#include "platform/scene/Component.h"

#include <map>
#include <utility>

#include "platform/base/Names.h"
#include "platform/scene/Scheduler.h"
#include "platform/scene/Stage.h"

namespace {
auto& Factories() {
    // A static inside the function exists as soon as the first registration needs it, even if that
    // runs before main.
    static std::map<std::string, std::unique_ptr<Component> (*)(), std::less<>> factories;
    return factories;
}
}

void RegisterComponent(const char* type, std::unique_ptr<Component> (*create)()) {
    Factories()[type] = create;
}

std::unique_ptr<Component> MakeComponent(std::string_view type) {
    auto factory = Factories().find(type);
    return factory == Factories().end() ? nullptr : factory->second();
}

std::vector<std::string> ComponentTypes() { return KeysOf(Factories()); }

Component::~Component() = default;

void Component::Attach(Node& node, std::unique_ptr<Component> component) {
    Component* attached = component.get();
    attached->owner = &node;
    node.components.push_back(std::move(component));
    if (!node.activeInTree) return;  // Node::Activate calls the hooks later
    // Set before the hook, because Enable refuses a component that isn't created, and OnCreate may
    // call SetEnabled.
    attached->created = true;
    Stage::CallAndLogErrors(attached, [attached] { attached->OnCreate(); });
    if (node.activeInTree) attached->Enable();  // OnCreate may have deactivated the node
}

void Component::Enable() {
    if (activeAndEnabled || !enabled || !created || IsRemoved()) return;
    // Set before OnEnable, so that the hook can already Run tasks and a nested Enable returns at
    // once.
    activeAndEnabled = true;
    Stage& stage = TheStage();
    if (!started) stage.componentsToStart.push_back(this);
    // The component may still be in the list if it was disabled since the last update.
    if (needsUpdates && !std::exchange(isInUpdateList, true)) stage.componentsToUpdate.push_back(this);
    Stage::CallAndLogErrors(this, [this] { OnEnable(); });
}

void Component::Disable() {
    // The flag is cleared first: a nested Disable does nothing, and Run refuses tasks in
    // OnDisable.
    if (!std::exchange(activeAndEnabled, false)) return;
    StopTasks();
    Stage::CallAndLogErrors(this, [this] { OnDisable(); });
    StopTasks();  // OnDisable may have enabled the component again and started new tasks
}

void Component::SetEnabled(bool isEnabled) {
    if (enabled == isEnabled) return;
    enabled = isEnabled;
    if (!enabled) Disable();
    else if (owner && owner->activeInTree) Enable();
}

TaskHandle Component::Run(Task task) {
    if (!activeAndEnabled || IsRemoved()) return {};
    return TheStage().scheduler->Run(*this, std::move(task));
}
void Component::StopTasks() { TheStage().scheduler->StopTasks(*this); }

// Unlike Run, this accepts a disabled component too, and Disable doesn't call CancelAllCalls.
void Component::After(Seconds delay, std::string_view name, std::function<void()> callback) {
    if (!IsRemoved()) TheStage().scheduler->CallOnce(*this, delay, name, std::move(callback));
}
void Component::Every(Seconds interval, std::string_view name, std::function<void()> callback) {
    if (!IsRemoved()) TheStage().scheduler->CallRepeatedly(*this, interval, name, std::move(callback));
}
void Component::Cancel(std::string_view name) { TheStage().scheduler->Cancel(*this, name); }
void Component::CancelAllCalls() { TheStage().scheduler->CancelAll(*this); }
bool Component::IsScheduled(std::string_view name) const {
    return TheStage().scheduler->IsScheduled(*this, name);
}
