// Components of which the game has one, found by `T::Instance()` without a search through the scene. Hidden
// ones count; one in a scene that is still loading does not.
#pragma once
#include <typeinfo>
#include <vector>

#include "platform/scene/Component.h"

bool IsInGame(const Node& node);
Node* NewHomeOf(const std::type_info& component);  // outlives all scenes; none when the program ends

// Belongs to its scene: none where the scene has none. Asking never makes one.
template <class T>
class MonoSingleton : public Component {
  public:
    MonoSingleton() { made.emplace_back(this); }

    static Ref<T> Instance() {
        std::erase_if(made, [](const Ref<Component>& one) { return !one; });
        for (const Ref<Component>& one : made)
            if (IsInGame(one->node())) return dynamic_cast<T*>(one.Get());
        return {};
    }

  private:
    static inline std::vector<Ref<Component>> made;
};

// Lives to the end of the program, whether it stands in a scene or is made for the first who asks. A second
// one, of a scene that opens again, removes its node. Who has an OnCreate of his own calls this one first.
template <class T>
class Singleton : public MonoSingleton<T> {
  public:
    static Ref<T> Instance() {
        Ref<T> one = MonoSingleton<T>::Instance();
        if (one) return one;
        Node* home = NewHomeOf(typeid(T));
        return home ? Ref<T>(&home->template Add<T>()) : Ref<T>();
    }

    void OnCreate() override {
        if (Instance().Get() == this) this->node().KeepBetweenScenes();
        else this->node().Remove();
    }
};
