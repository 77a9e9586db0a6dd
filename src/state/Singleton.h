// Components of which the game has one, found by `T::Instance()` without a search through the scene. Hidden
// ones count; one in a scene that is still loading does not.
#pragma once
#include "platform/base/Names.h"
#include "platform/device/Device.h"
#include "platform/scene/Stage.h"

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
    static bool IsInGame(const Node& node) {
        const Node* top = &node;
        while (top->Parent()) top = top->Parent();
        return top == &TheStage().Root() || top == &TheStage().Persistent();
    }
    static inline std::vector<Ref<Component>> made;
};

// Lives to the end of the program, whether it stands in a scene or is made for the first who asks. A second
// one, of a scene that opens again, removes its node. Who has an OnCreate of his own calls this one first.
template <class T>
class Singleton : public MonoSingleton<T> {
  public:
    static Ref<T> Instance() {
        Ref<T> one = MonoSingleton<T>::Instance();
        if (!one && !TheDevice().wantsToQuit)
            one = TheStage().Persistent().AddChild(NameOfType(typeid(T))).template Add<T>();
        return one;
    }

    void OnCreate() override {
        if (Instance().Get() == this) this->node().KeepBetweenScenes();
        else this->node().Remove();
    }
};
