// An element of the scene's tree, with a name, a position and children. Its components define what it does. A
// node is active when it and all its parents are switched on.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Ref.h"
#include "platform/base/Vec2.h"

class Component;

class Node final : public Removable {
  public:
    static constexpr int Inherit = -1000000;

    explicit Node(std::string nodeName = "");
    ~Node() override;

    std::string name;

    // Position. `position` is where the pivot lies, relative to the anchor. The anchor is a point of the parent:
    // 0,0 is its lower left corner, 1,1 its upper right. If the parent has no size, all anchors are at its origin.
    Vec2 position;
    Vec2 anchor{0.5f, 0.5f};
    Vec2 pivot{0.5f, 0.5f};
    Vec2 size;
    Vec2 scale{1, 1};
    float rotation = 0;  // degrees, anticlockwise; may exceed a full turn
    Color colour;        // of this node's own picture or text
    float opacity = 1;   // of this node and everything below it

    // Drawing order: by layer, then by order, then by position in the tree. Later nodes cover earlier ones.
    int layer = Inherit;
    int order = Inherit;

    Node* Parent() const { return parent; }
    std::vector<Node*> Children() const;  // a copy, so that loops may hide, move or remove nodes
    int ChildCount() const { return static_cast<int>(children.size()); }
    Node& Child(int index) const { return *children.at(static_cast<size_t>(index)); }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);

    // The first node with this name below this one, nearest levels first, including hidden nodes.
    // "Pan1/Clock" is a path.
    Node* Find(std::string_view path) const;
    std::string Path() const;  // for error messages

    Node& AddChild(std::string nodeName);  // an empty node
    void SetParent(Node& other, bool keepCanvasPosition = true);

    bool IsActive() const { return activeInTree; }    // this node and all its parents are switched on
    bool IsSwitchedOn() const { return activeSelf; }  // this node alone
    void SetActive(bool switchedOn);                  // runs the hooks before returning, if the state changes
    void Remove();             // leaves its parent at once; freed at the end of the step
    void KeepBetweenScenes();  // from now on it survives changes of scenes

    template <class T>
    T& Add();  // a new component
    Component& Add(std::string_view type);
    template <class T>
    T* Get() const;  // the first component of this type, or nullptr
    template <class T>
    T* GetInParents() const;  // on this node or the nearest parent
    template <class T>
    std::vector<T*> GetAll(bool hiddenToo = true) const;  // on this node and below, in tree order
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

    Matrix ToParent() const;
    Matrix ToCanvas() const;
    Vec2 CanvasPosition() const;
    void SetCanvasPosition(Vec2 canvasPosition);
    Rect Bounds() const;  // its size, or the area that its components draw; relative to the node

  private:
    friend class Component;
    friend class SceneLoader;
    friend class Stage;
    void Activate();
    void Deactivate();
    void MarkTreeRemoved();
    void DestroyComponents();
    std::unique_ptr<Node> Detach();
    void CollectComponents(std::vector<Component*>& into) const;

    Node* parent = nullptr;
    std::vector<std::unique_ptr<Node>> children;
    std::vector<std::unique_ptr<Component>> components;
    bool activeSelf = true;
    bool activeInTree = false;
    bool persistent = false;
};

#include "platform/scene/Component.h"

template <class T>
T& Node::Add() {
    auto created = std::make_unique<T>();
    T& component = *created;
    Component::Attach(*this, std::move(created));
    return component;
}

template <class T>
T* Node::Get() const {
    for (auto& component : components)
        if (auto* found = dynamic_cast<T*>(component.get())) return found;
    return nullptr;
}

template <class T>
T* Node::GetInParents() const {
    for (const Node* node = this; node; node = node->parent)
        if (T* found = node->Get<T>()) return found;
    return nullptr;
}

template <class T>
std::vector<T*> Node::GetAll(bool hiddenToo) const {
    std::vector<Component*> all;
    CollectComponents(all);
    std::vector<T*> found;
    for (Component* component : all)
        if (auto* match = dynamic_cast<T*>(component); match && (hiddenToo || component->node().IsActive()))
            found.push_back(match);
    return found;
}
