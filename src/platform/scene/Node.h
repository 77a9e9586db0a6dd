// One thing in the tree of a scene: a name, a place and what hangs on it. What it does is up to its components.
// A node is active when it and all its parents are switched on.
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

    explicit Node(std::string called = "");
    ~Node() override;

    std::string name;

    // Where it stands. `at` is the place of the pivot, counted from the anchor: a point of the parent, 0,0 its lower
    // left and 1,1 its upper right corner. Parents without a size have all anchors in their origin.
    Vec2 at;
    Vec2 anchor{0.5f, 0.5f};
    Vec2 pivot{0.5f, 0.5f};
    Vec2 size;
    Vec2 scale{1, 1};
    float rotation = 0;  // degrees, counterclockwise, may go beyond a full turn
    Color colour;        // of this node's own picture or text
    float opacity = 1;   // of this node and all below it

    // What is drawn later covers what is drawn before: by layer, then order, then place in the tree.
    int layer = Inherit;
    int order = Inherit;

    Node* Parent() const { return parent; }
    std::vector<Node*> Children() const;  // a copy: the loop may hide, move or remove what it likes
    int ChildCount() const { return static_cast<int>(children.size()); }
    Node& Child(int index) const { return *children.at(static_cast<size_t>(index)); }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);

    // The first node of this name below, nearest levels first; "Pan1/Clock" names a way. Hidden ones are found, too.
    Node* Find(std::string_view path) const;
    std::string Path() const;  // for messages

    Node& AddChild(std::string called);  // an empty node
    void SetParent(Node& other, bool keepPlaceOnCanvas = true);

    bool IsActive() const { return active; }  // it and all its parents
    bool IsSwitchedOn() const { return on; }  // it alone
    void SetActive(bool switchedOn);          // runs the hooks before it returns; no change does nothing
    void Remove();                            // out of its parent at once, freed at the end of the step
    void KeepBetweenScenes();                 // from now on closing a scene spares it

    template <class T>
    T& Add();  // a new component
    Component& Add(std::string_view type);
    template <class T>
    T* Get() const;  // its first component of this type, or none
    template <class T>
    T* GetInParents() const;  // here or further up
    template <class T>
    std::vector<T*> GetAll(bool hiddenToo = true) const;  // here and below, in the order of the tree
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

    Matrix ToParent() const;
    Matrix ToCanvas() const;
    Vec2 PlaceOnCanvas() const;
    void SetPlaceOnCanvas(Vec2 place);
    Rect Bounds() const;  // of its size, or of what its components draw, in its own units

  private:
    friend class Component;
    friend class SceneLoader;
    friend class Stage;
    void Activate();
    void Deactivate();
    void MarkAllRemoved();
    void DestroyAll();
    std::unique_ptr<Node> Detach();
    void Gather(std::vector<Component*>& into) const;

    Node* parent = nullptr;
    std::vector<std::unique_ptr<Node>> children;
    std::vector<std::unique_ptr<Component>> components;
    bool on = true;
    bool active = false;
    bool persistent = false;
};

#include "platform/scene/Component.h"

template <class T>
T& Node::Add() {
    auto made = std::make_unique<T>();
    T& component = *made;
    Component::Attach(*this, std::move(made));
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
    Gather(all);
    std::vector<T*> found;
    for (Component* component : all)
        if (auto* one = dynamic_cast<T*>(component); one && (hiddenToo || component->node().IsActive()))
            found.push_back(one);
    return found;
}
