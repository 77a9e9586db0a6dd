// What a node does. Hooks come in this order: OnCreate (once, when first active), OnEnable, OnStart (once, before
// the first update, when everything of the scene is created and enabled), OnUpdate each step, OnDisable, OnDestroy.
//
// Three ways to wait, with three lifetimes:
//   Run(task)            steps one after the other; ends when the node is hidden or removed
//   After, Every         a call by name; goes on while the node is hidden, ends with the component or by Cancel
//   Animate(node)...     a tween (motion/Tween.h); hiding does not stop it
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
    virtual void OnUpdate() { updates = false; }  // each step; who has none of its own is never asked again
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    virtual void Fields(FieldList&) {}                  // what a scene file may set: see FieldList.h
    virtual void Draw(Painter&) {}                      // changes nothing
    virtual bool Bounds(Rect&) const { return false; }  // the room its picture takes, if it has one

    Node& node() const { return *owner; }
    void SetEnabled(bool switchedOn);
    bool IsRunning() const;  // enabled on an active node

    template <class T>
    T* Get() const;  // a neighbour on the same node

    TaskHandle Run(Task task);  // goes on to its first wait before it returns; does nothing on a hidden node
    void StopTasks();
    void After(float seconds, std::string_view called, std::function<void()> call, Time time = Time::Game);
    void Every(float seconds, std::string_view called, std::function<void()> call, Time time = Time::Game);
    void Cancel(std::string_view called);
    void CancelAll();
    bool IsWaiting(std::string_view called) const;

  private:
    friend class Node;
    friend class Stage;
    friend class Waits;
    static void Attach(Node& node, std::unique_ptr<Component> component);

    Node* owner = nullptr;
    bool enabled = true;
    bool created = false;
    bool started = false;
    bool running = false;  // between OnEnable and OnDisable
    bool updates = true;   // has an OnUpdate
    bool listed = false;   // among those the stage updates
    void Enable();
    void Disable();
};

// A component that scene files can name: REGISTER_COMPONENT(TopBar) in its .cpp.
void RegisterComponent(const char* type, std::unique_ptr<Component> (*make)());
std::unique_ptr<Component> MakeComponent(std::string_view type);  // none for an unknown one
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
