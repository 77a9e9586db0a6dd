// Components that the game has only one of. `T::Instance()` finds it without searching the scene, even if it is
// hidden, but not in a scene that is still loading.
#pragma once
#include <typeinfo>
#include <vector>

#include "platform/scene/Component.h"

bool IsInGame(const Node& node);
Node* CreateSingletonNode(const std::type_info& component);  // it outlives all scenes; null when the program is ending

// Belongs to its scene. Instance() never creates one, so there is none in other scenes.
template <class T>
class MonoSingleton : public Component {
  public:
    MonoSingleton() { instances.emplace_back(this); }

    static Ref<T> Instance() {
        std::erase_if(instances, [](const Ref<Component>& one) { return !one; });
        for (const Ref<Component>& component : instances)
            if (IsInGame(component->node())) return dynamic_cast<T*>(component.Get());
        return {};
    }

  private:
    static inline std::vector<Ref<Component>> instances;
};

// Lives until the program ends, whether it comes from a scene or is created by the first call of Instance(). If its
// scene opens again, the second one removes its node. An override of OnCreate() must call this one first.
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
