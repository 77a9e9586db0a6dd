// Base classes for components of which there is only one: `T::Instance()` returns it. Instance() also finds an
// inactive component, but none in a scene that is still loading.
#pragma once
#include <typeinfo>
#include <vector>

#include "platform/scene/Component.h"

bool IsOnStage(const Node& node);                                // false in a scene that is still loading
Node* CreateSingletonNode(const std::type_info& componentType);  // returns null while the program ends

// Lives as long as its scene. In other scenes, Instance() returns null.
template <class T>
class MonoSingleton : public Component {
  public:
    MonoSingleton() { instances.emplace_back(this); }

    static Ref<T> Instance() {
        std::erase_if(instances, [](const Ref<Component>& component) { return !component; });
        for (const Ref<Component>& component : instances)
            if (IsOnStage(component->node())) return dynamic_cast<T*>(component.Get());
        return {};
    }

  private:
    static inline std::vector<Ref<Component>> instances;  // can be two while the next scene is loading
};

// Survives scene changes and lives until the program ends. The component comes from a scene or is created by the
// first call of Instance(). If its scene opens again, the new copy removes its own node. Classes that override
// OnCreate() must call Singleton::OnCreate() first.
template <class T>
class Singleton : public MonoSingleton<T> {
  public:
    static Ref<T> Instance() {
        Ref<T> existing = MonoSingleton<T>::Instance();
        if (existing) return existing;
        Node* newNode = CreateSingletonNode(typeid(T));
        return newNode ? Ref<T>(&newNode->template Add<T>()) : Ref<T>();
    }

    void OnCreate() override {
        if (Instance().Get() == this) this->node().KeepBetweenScenes();
        else this->node().Remove();
    }
};
