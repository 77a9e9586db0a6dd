// Base class of everything that gives a node its looks or behaviour. The hooks are called in this order: OnCreate
// (once, when the node first becomes active), OnEnable, OnStart (once, before the first update, when everything
// in the scene is created and enabled), OnUpdate (60 times a second), OnDisable, OnDestroy.
//
// Three ways to wait, with three lifetimes:
//   Run(task)            a coroutine (Task.h); ends when the component is disabled or its node becomes inactive
//   After, Every         a delayed or repeating call; continues while the node is inactive, until Cancel is called
//                        or the component is removed
//   Animate(node)...     a tween (motion/Tween.h); continues while that node is inactive, until it is removed
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Ref.h"
#include "platform/base/Vec2.h"
#include "platform/scene/Task.h"

class FieldList;
class Node;
class Painter;

class Component : public Removable {
  public:
    ~Component() override;

    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnUpdate() { needsUpdates = false; }  // not overridden: called once, then never again
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    virtual void Fields(FieldList&) {}  // lists what scene files may set or call; see FieldList.h
    virtual void Draw(Painter&) {}      // must not change the game's state
    // Stores the area that the component occupies, relative to the node's origin. Returns false if it has none.
    virtual bool Bounds(Rect& /*bounds*/) const { return false; }

    Node& node() const { return *owner; }
    void SetEnabled(bool isEnabled);
    bool IsActiveAndEnabled() const { return activeAndEnabled; }

    template <class T>
    T* Get() const;  // the first component of this type on the same node, or nullptr

    // Starts a coroutine and returns when it first waits. Does nothing if the component is disabled or its node
    // inactive.
    TaskHandle Run(Task task);
    void StopTasks();

    // Plain numbers are seconds of game time, which follows Stage::timeScale; for real time, write RealSeconds(2).
    // The name is for Cancel and IsScheduled. Several calls may have the same name; Cancel then cancels them all.
    // The first call of Every comes after one interval, not at once.
    void After(Seconds delay, std::string_view name, std::function<void()> callback);
    void Every(Seconds interval, std::string_view name, std::function<void()> callback);
    void Cancel(std::string_view name);
    void CancelAllCalls();  // all calls of After and Every; tasks go on
    bool IsScheduled(std::string_view name) const;

  private:
    friend class Node;
    friend class Stage;
    friend class Scheduler;
    static void Attach(Node& node, std::unique_ptr<Component> component);

    Node* owner = nullptr;
    bool enabled = true;
    bool created = false;           // OnCreate has been called, but not OnDestroy
    bool started = false;           // OnStart has been called
    bool activeAndEnabled = false;  // true from OnEnable to OnDisable
    bool needsUpdates = true;
    bool isInUpdateList = false;
    void Enable();  // calls OnEnable, unless `enabled` is false
    void Disable();
};

// To make a component available in scene files, write REGISTER_COMPONENT(TopBar) in its .cpp.
void RegisterComponent(const char* type, std::unique_ptr<Component> (*create)());
std::unique_ptr<Component> MakeComponent(std::string_view type);  // nullptr if unknown
std::vector<std::string> ComponentTypes();
#define REGISTER_COMPONENT(Type)                                                                           \
    [[maybe_unused]] static const bool registered##Type = [] {                                             \
        RegisterComponent(#Type, []() -> std::unique_ptr<Component> { return std::make_unique<Type>(); }); \
        return true;                                                                                       \
    }()

// Included only here, because Node and Component need each other.
#include "platform/scene/Node.h"

template <class T>
T* Component::Get() const {
    return node().Get<T>();
}
