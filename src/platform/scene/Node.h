// A node of the scene tree, with a name, a position and children. Its components define what it does. An inactive
// node is neither drawn nor updated, and nor is anything below it.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Ref.h"
#include "platform/base/Vec2.h"

class Component;

class Node final : public Removable {
  public:
    static constexpr int Inherit = -1000000;  // for `layer` and `order`: the same as the parent's

    explicit Node(std::string nodeName = "");
    ~Node() override;

    std::string name;

    // `position` is where the pivot is, relative to the anchor. The pivot is the point of this node that serves as
    // its origin; the anchor is a point of the parent. For both, 0,0 is the lower left corner and 1,1 the upper
    // right. If the parent has no size, all anchors are at its origin.
    Vec2 position;
    Vec2 anchor{0.5f, 0.5f};
    Vec2 pivot{0.5f, 0.5f};
    Vec2 size;
    Vec2 scale{1, 1};
    float rotation = 0;  // degrees, anticlockwise; may exceed a full turn
    Color colour;        // tints only this node's own picture or text
    float opacity = 1;   // applies to everything below the node, too

    // Nodes are drawn by layer, then by order, then by position in the tree. Later nodes cover earlier ones.
    int layer = Inherit;
    int order = Inherit;

    Node* Parent() const { return parent; }
    std::vector<Node*> Children() const;  // a copy, so that loops may move or remove nodes
    int ChildCount() const { return static_cast<int>(children.size()); }
    Node& Child(int index) const { return *children.at(static_cast<size_t>(index)); }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);

    // Finds a node below this one by name or path ("Pan1/Clock": a Clock anywhere below a Pan1), even an inactive
    // one. If there are several, returns the nearest in the tree; if there is none, nullptr.
    Node* Find(std::string_view path) const;
    std::string Path() const;  // "TopBar/Close", without the root of the tree; for error messages

    Node& AddChild(std::string nodeName);  // creates an empty node
    // Makes this node the last child of the new parent, anchored at the parent's origin. Without
    // `keepCanvasPosition`, `position` keeps its value, so the node may jump on the canvas.
    void SetParent(Node& newParent, bool keepCanvasPosition = true);

    bool IsActive() const { return activeInTree; }    // this node and all its parents are set to active
    bool IsSelfActive() const { return activeSelf; }  // this node is set to active; its parents may not be
    bool IsTransparent() const;                       // this node or one of its parents has no opacity
    void SetActive(bool active);  // calls OnEnable or OnDisable of the components before it returns
    void Remove();                // detaches the node at once; frees it at the end of the game step (1/60 s)
    void KeepBetweenScenes();     // moves the node out of its scene, so that it survives scene changes

    template <class T>
    T& Add();                               // creates a component
    Component& Add(std::string_view type);  // by class name; throws if it isn't registered
    template <class T>
    T* Get() const;  // the first component of this type, or nullptr
    template <class T>
    T* GetInParents() const;  // on this node or else on the nearest parent that has one
    // The components of this type on this node and below it, in tree order.
    template <class T>
    std::vector<T*> GetAll() const;
    template <class T>
    std::vector<T*> GetAllActive() const;  // only those on active nodes
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

    Matrix ToParent() const;  // transforms coordinates of this node into those of its parent
    Matrix ToCanvas() const;
    Vec2 CanvasPosition() const;
    void SetCanvasPosition(Vec2 canvasPosition);
    // The node's size or, if it has none, the area that its components occupy, relative to the node's origin.
    // Children don't count.
    Rect Bounds() const;

  private:
    friend class Component;
    friend class SceneLoader;
    friend class Stage;
    void Activate();
    void Deactivate();
    void MarkTreeRemoved();
    void CallOnDestroy();
    std::unique_ptr<Node> Detach();
    void CollectComponents(std::vector<Component*>& found) const;  // on this node and below it, in tree order

    Node* parent = nullptr;
    std::vector<std::unique_ptr<Node>> children;
    std::vector<std::unique_ptr<Component>> components;
    bool activeSelf = true;
    bool activeInTree = false;
};

// Included only here, because Node and Component need each other.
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
std::vector<T*> Node::GetAll() const {
    std::vector<Component*> candidates;
    CollectComponents(candidates);
    std::vector<T*> found;
    for (Component* component : candidates)
        if (auto* match = dynamic_cast<T*>(component)) found.push_back(match);
    return found;
}

template <class T>
std::vector<T*> Node::GetAllActive() const {
    std::vector<T*> found = GetAll<T>();
    std::erase_if(found, [](const T* component) { return !component->node().IsActive(); });
    return found;
}
