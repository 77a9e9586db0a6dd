#include "state/Singleton.h"

#include "platform/base/Names.h"
#include "platform/device/Device.h"
#include "platform/scene/Stage.h"

// A scene that is still loading has a root of its own, so this returns false for its nodes.
bool IsOnStage(const Node& node) {
    const Node* top = &node;
    while (top->Parent()) top = top->Parent();
    return top == &TheStage().Root() || top == &TheStage().Persistent();
}

Node* CreateSingletonNode(const std::type_info& componentType) {
    if (TheDevice().isQuitRequested) return nullptr;
    return &TheStage().Persistent().AddChild(NameOfType(componentType));
}
