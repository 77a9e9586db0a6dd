/*
 * Keeps the scene tree and tells components when their node becomes active or inactive. A node
 * owns its children and components, while `parent` is a plain pointer back. `activeSelf` is what
 * was asked for and `activeInTree` what results from it and the parents; Activate and Deactivate
 * update the second for a whole subtree before they call hooks. Remove hands the node to the stage
 * instead of freeing it, so pointers to it outlast the running hooks. Positions on the canvas
 * aren't stored but computed up the tree when needed.
 */
#include "platform/scene/Node.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "platform/base/BoundingBox.h"
#include "platform/base/Names.h"
#include "platform/scene/Stage.h"

Node::Node(std::string nodeName) : name(std::move(nodeName)) {}
Node::~Node() = default;

std::vector<Node*> Node::Children() const {
    std::vector<Node*> copy;
    copy.reserve(children.size());
    for (auto& child : children) copy.push_back(child.get());
    return copy;
}

int Node::SiblingIndex() const {
    if (!parent) return 0;
    auto& siblings = parent->children;
    return static_cast<int>(std::ranges::find(siblings, this, &std::unique_ptr<Node>::get) - siblings.begin());
}

void Node::SetSiblingIndex(int index) {
    if (!parent) return;
    auto& siblings = parent->children;
    auto from = siblings.begin() + SiblingIndex();
    // An index outside the list means the nearest end: with four siblings, -1 becomes 0 and 9
    // becomes 3. The list includes this node, so the upper limit is never below 0.
    auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    // The other siblings keep their order. In A B C D, moving A to 2 gives B C A D, and moving D
    // to 1 gives A D B C.
    if (from < to) std::rotate(from, from + 1, to + 1);
    else std::rotate(to, from, from + 1);
}

Node* Node::Find(std::string_view path) const {
    auto slash = path.find('/');
    std::string_view firstName = path.substr(0, slash);
    std::vector<const Node*> nodes{this}, nextNodes;  // all nodes at one depth of the tree, and at the next
    for (; !nodes.empty(); nodes = std::exchange(nextNodes, {}))
        for (const Node* node : nodes)
            for (auto& child : node->children) {
                nextNodes.push_back(child.get());
                if (child->name != firstName) continue;
                if (slash == std::string_view::npos) return child.get();
                // If this match has nothing that fits the rest of the path, the search goes on:
                // "Pan1/Clock" then tries the next Pan1.
                if (Node* found = child->Find(path.substr(slash + 1))) return found;
            }
    return nullptr;
}

std::string Node::Path() const { return parent && parent->parent ? parent->Path() + "/" + name : name; }

Node& Node::AddChild(std::string nodeName) {
    auto& child = children.emplace_back(std::make_unique<Node>(std::move(nodeName)));
    child->parent = this;
    child->anchor = pivot;  // so that the child's `position` is relative to this node's origin
    // The new node has no components yet, so this only sets its flag and runs no hooks.
    if (activeInTree) child->Activate();
    return *child;
}

// The node must have a parent. The caller becomes the owner, and dropping the result frees the
// node with everything below it.
std::unique_ptr<Node> Node::Detach() {
    auto& siblings = parent->children;
    auto entry = siblings.begin() + SiblingIndex();
    // Moved out before the erase, which would otherwise destroy this node.
    std::unique_ptr<Node> self = std::move(*entry);
    siblings.erase(entry);
    parent = nullptr;
    return self;
}

void Node::SetParent(Node& newParent, bool keepCanvasPosition) {
    if (!parent || parent == &newParent) return;
    // A node below itself would form a ring that owns itself and has no way up to the root.
    for (Node* node = &newParent; node; node = node->parent)
        if (node == this) throw std::logic_error(Path() + " can't be moved below itself");
    Vec2 canvasPosition = CanvasPosition();
    // Done before Detach, so that OnDisable still finds the node in its old place. Likewise,
    // Activate comes last, when the new parent is set. A move between two active parents calls no
    // hooks.
    if (activeInTree && !newParent.activeInTree) Deactivate();
    std::unique_ptr<Node> self = Detach();
    parent = &newParent;
    anchor = newParent.pivot;  // as in AddChild
    newParent.children.push_back(std::move(self));
    // Keeps only the position. Scale and rotation stay relative to the parent, so the node may
    // still look different below the new one.
    if (keepCanvasPosition) SetCanvasPosition(canvasPosition);
    if (activeSelf && newParent.activeInTree && !activeInTree) Activate();
}

bool Node::IsTransparent() const { return opacity <= 0 || (parent && parent->IsTransparent()); }

void Node::SetActive(bool active) {
    if (activeSelf == active || IsRemoved()) return;
    activeSelf = active;
    // Below an inactive parent only the flag changes; the hooks follow when Activate of a node
    // further up reaches this one. A node without a parent also gets only its flag.
    if (!parent || !parent->activeInTree) return;
    if (activeSelf) Activate();
    else Deactivate();
}

// Calls OnCreate of all components first, then OnEnable. Skips nodes that one of these hooks has deactivated.
void Node::Activate() {
    std::vector<Node*> activated{this};
    // The list grows during the loop, hence the index instead of iterators. Children with
    // `activeSelf` off are left out, together with everything below them.
    for (size_t i = 0; i < activated.size(); ++i) {
        activated[i]->activeInTree = true;
        for (auto& child : activated[i]->children)
            if (child->activeSelf) activated.push_back(child.get());
    }
    std::vector<Component*> treeComponents;
    CollectComponents(treeComponents);
    std::erase_if(treeComponents, [](Component* component) { return !component->node().activeInTree; });
    for (Component* component : treeComponents) {
        if (component->created || !component->node().activeInTree) continue;
        // Set before the call, so that OnCreate isn't called again if the hook itself switches the
        // node off and on.
        component->created = true;
        Stage::CallAndLogErrors(component, [component] { component->OnCreate(); });
    }
    // A separate loop, so that OnEnable can use what other components have set up in OnCreate.
    for (Component* component : treeComponents)
        if (component->node().activeInTree) component->Enable();
}

void Node::Deactivate() {
    std::vector<Node*> deactivated{this};
    for (size_t i = 0; i < deactivated.size(); ++i) {
        // `activeSelf` stays as it is, so a later Activate brings back the same nodes.
        deactivated[i]->activeInTree = false;
        for (auto& child : deactivated[i]->children)
            if (child->activeInTree) deactivated.push_back(child.get());
    }
    std::vector<Component*> treeComponents;
    CollectComponents(treeComponents);
    // The test leaves out nodes that an earlier OnDisable has activated again.
    for (Component* component : treeComponents)
        if (!component->node().activeInTree) component->Disable();
}

// A node's own components come before those of its children, which also sets the order in which
// hooks are called.
void Node::CollectComponents(std::vector<Component*>& found) const {
    for (auto& component : components) found.push_back(component.get());
    for (auto& child : children) child->CollectComponents(found);
}

void Node::Remove() {
    if (IsRemoved() || !parent) return;
    if (activeInTree) Deactivate();
    if (IsRemoved()) return;  // one of the hooks has already removed it
    // The stage now owns the node, so `this` is still valid for the next line. OnDestroy isn't
    // called here; that is left to CallOnDestroy.
    TheStage().removedNodes.push_back(Detach());
    MarkTreeRemoved();
}

void Node::MarkTreeRemoved() {
    MarkRemoved();
    for (auto& component : components) component->MarkRemoved();
    for (auto& child : children) child->MarkTreeRemoved();
}

void Node::CallOnDestroy() {
    std::vector<Component*> treeComponents;
    CollectComponents(treeComponents);
    for (Component* component : treeComponents)
        if (std::exchange(component->created, false))  // OnDestroy is only for those that had OnCreate
            Stage::CallAndLogErrors(component, [component] { component->OnDestroy(); });
}

void Node::KeepBetweenScenes() { SetParent(TheStage().Persistent()); }

Component& Node::Add(std::string_view type) {
    auto created = MakeComponent(type);
    if (!created)
        throw std::runtime_error("there is no such component" + SpellingHint(type, ComponentTypes()));
    // Taken before the move, which leaves `created` empty.
    Component& component = *created;
    Component::Attach(*this, std::move(created));
    return component;
}

Matrix Node::ToParent() const {
    Vec2 offset = position;
    // With a parent of size 200,100 and pivot 0.5,0.5, the anchor 1,1 adds 100,50: the way from
    // the parent's origin to its upper right corner.
    if (parent) offset += (anchor - parent->pivot) * parent->size;
    // A shortcut, because most nodes aren't rotated.
    if (rotation == 0) return {scale.x, 0, 0, scale.y, offset.x, offset.y};
    float radians = rotation * std::numbers::pi_v<float> / 180, c = std::cos(radians), s = std::sin(radians);
    // Scales first, then rotates: with scale 2,1 and a rotation of 90, the point 1,0 lands at 0,2
    // from the offset.
    return {c * scale.x, s * scale.x, -s * scale.y, c * scale.y, offset.x, offset.y};
}

Matrix Node::ToCanvas() const { return parent ? parent->ToCanvas() * ToParent() : ToParent(); }
Vec2 Node::CanvasPosition() const { return ToCanvas() * Vec2{}; }

// Undoes ToParent: converts the point to the parent's coordinates, then subtracts the anchor's
// share. If the point is 120,60 there and the anchor adds 100,50, `position` becomes 20,10.
void Node::SetCanvasPosition(Vec2 canvasPosition) {
    if (!parent) position = canvasPosition;
    else position = parent->ToCanvas().Inverse() * canvasPosition - (anchor - parent->pivot) * parent->size;
}

Rect Node::Bounds() const {
    // A size in one direction is enough to count. With pivot 0.5,0.5 and size 100,40, the area
    // starts at -50,-20.
    if (size.x != 0 || size.y != 0) return {-pivot * size, size};
    BoundingBox drawn;
    for (auto& component : components)
        if (Rect area; component->Bounds(area)) drawn.Add({}, area);  // {}: without a transform
    // If no component has an area, the box is empty: its max is below its min.
    return drawn.max.x < drawn.min.x ? Rect{} : drawn.ToRect();
}
