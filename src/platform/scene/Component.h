// A part of a node's behaviour. Its hooks are called in this order: OnCreate (once, when first active), OnEnable,
// OnStart (once, before the first update, when everything in the scene is created and enabled), OnUpdate in
// every step, OnDisable, OnDestroy.
//
// Three ways to wait, with three lifetimes:
//   Run(task)            a sequence of steps; ends when the node is hidden or removed
//   After, Every         a delayed or repeating call; continues while the node is hidden; ends by Cancel or when
//                        the component is removed
//   Animate(node)...     a tween (motion/Tween.h); continues while the node is hidden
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
    virtual void OnUpdate() { overridesOnUpdate = false; }  // if not overridden, it is called only once
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    virtual void Fields(FieldList&) {}                  // lists what scene files may set; see FieldList.h
    virtual void Draw(Painter&) {}                      // must not change the game's state
    virtual bool Bounds(Rect&) const { return false; }  // the area that it draws; false if it draws nothing

    Node& node() const { return *owner; }
    void SetEnabled(bool isEnabled);
    bool IsRunning() const;  // enabled, and its node is active

    template <class T>
    T* Get() const;  // another component of the same node

    TaskHandle Run(Task task);  // runs up to the first wait before returning; does nothing on a hidden node
    void StopTasks();
    void After(float seconds, std::string_view name, std::function<void()> callback, Time time = Time::Game);
    void Every(float seconds, std::string_view name, std::function<void()> callback, Time time = Time::Game);
    void Cancel(std::string_view name);
    void CancelAll();
    bool IsScheduled(std::string_view name) const;  // whether a call of After or Every with this name is pending

  private:
    friend class Node;
    friend class Stage;
    friend class Scheduler;
    static void Attach(Node& node, std::unique_ptr<Component> component);

    Node* owner = nullptr;
    bool enabled = true;
    bool created = false;
    bool started = false;
    bool running = false;           // between OnEnable and OnDisable
    bool overridesOnUpdate = true;  // cleared by the default OnUpdate
    bool isInUpdateList = false;
    void Enable();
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

#include "platform/scene/Node.h"

template <class T>
T* Component::Get() const {
    return node().Get<T>();
}
