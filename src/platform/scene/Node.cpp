#include "platform/scene/Node.h"

#include <numbers>

#include "platform/base/Box.h"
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
    auto& all = parent->children;
    return static_cast<int>(std::ranges::find(all, this, &std::unique_ptr<Node>::get) - all.begin());
}

void Node::SetSiblingIndex(int index) {
    if (!parent) return;
    auto& all = parent->children;
    auto from = all.begin() + SiblingIndex();
    auto to = all.begin() + std::clamp(index, 0, static_cast<int>(all.size()) - 1);
    if (from < to) std::rotate(from, from + 1, to + 1);
    else std::rotate(to, from, from + 1);
}

Node* Node::Find(std::string_view path) const {
    auto slash = path.find('/');
    std::string_view firstName = path.substr(0, slash);
    std::vector<const Node*> level{this}, below;
    for (; !level.empty(); level = std::exchange(below, {}))
        for (const Node* node : level)
            for (auto& child : node->children) {
                below.push_back(child.get());
                if (child->name != firstName) continue;
                if (slash == std::string_view::npos) return child.get();
                if (Node* found = child->Find(path.substr(slash + 1))) return found;
            }
    return nullptr;
}

std::string Node::Path() const { return parent && parent->parent ? parent->Path() + "/" + name : name; }

Node& Node::AddChild(std::string nodeName) {
    auto& child = children.emplace_back(std::make_unique<Node>(std::move(nodeName)));
    child->parent = this;
    child->anchor = pivot;  // so that `position` is relative to this node's origin
    if (activeInTree) child->Activate();
    return *child;
}

std::unique_ptr<Node> Node::Detach() {
    auto& all = parent->children;
    auto place = all.begin() + SiblingIndex();
    std::unique_ptr<Node> self = std::move(*place);
    all.erase(place);
    parent = nullptr;
    return self;
}

void Node::SetParent(Node& other, bool keepCanvasPosition) {
    if (!parent || parent == &other) return;
    for (Node* node = &other; node; node = node->parent)
        if (node == this) throw std::logic_error(Path() + " can't hang below itself");
    Vec2 canvasPosition = CanvasPosition();
    if (activeInTree && !other.activeInTree) Deactivate();
    std::unique_ptr<Node> self = Detach();
    parent = &other;
    anchor = other.pivot;
    other.children.push_back(std::move(self));
    if (keepCanvasPosition) SetCanvasPosition(canvasPosition);
    if (activeSelf && other.activeInTree && !activeInTree) Activate();
}

void Node::SetActive(bool switchedOn) {
    if (activeSelf == switchedOn || IsRemoved()) return;
    activeSelf = switchedOn;
    if (!parent || !parent->activeInTree) return;
    if (activeSelf) Activate();
    else Deactivate();
}

// Creates all components first, then enables them. Nodes that are hidden by a hook in the meantime are left out.
void Node::Activate() {
    std::vector<Node*> activated{this};
    for (size_t i = 0; i < activated.size(); ++i) {
        activated[i]->activeInTree = true;
        for (auto& child : activated[i]->children)
            if (child->activeSelf) activated.push_back(child.get());
    }
    std::vector<Component*> all;  // in tree order
    CollectComponents(all);
    std::erase_if(all, [](Component* component) { return !component->node().activeInTree; });
    for (Component* component : all) {
        if (component->created || !component->node().activeInTree) continue;
        component->created = true;
        Stage::Guard(component, [component] { component->OnCreate(); });
    }
    for (Component* component : all)
        if (component->node().activeInTree) component->Enable();
}

void Node::Deactivate() {
    std::vector<Node*> deactivated{this};
    for (size_t i = 0; i < deactivated.size(); ++i) {
        deactivated[i]->activeInTree = false;
        for (auto& child : deactivated[i]->children)
            if (child->activeInTree) deactivated.push_back(child.get());
    }
    std::vector<Component*> all;
    CollectComponents(all);
    for (Component* component : all)
        if (!component->node().activeInTree) component->Disable();
}

void Node::CollectComponents(std::vector<Component*>& found) const {
    for (auto& component : components) found.push_back(component.get());
    for (auto& child : children) child->CollectComponents(found);
}

void Node::Remove() {
    if (IsRemoved() || !parent) return;
    if (activeInTree) Deactivate();
    if (IsRemoved()) return;  // one of the hooks has already removed it
    TheStage().removedNodes.push_back(Detach());
    MarkTreeRemoved();
}

void Node::MarkTreeRemoved() {
    MarkRemoved();
    for (auto& component : components) component->MarkRemoved();
    for (auto& child : children) child->MarkTreeRemoved();
}

void Node::DestroyComponents() {
    std::vector<Component*> all;
    CollectComponents(all);
    for (Component* component : all)
        if (std::exchange(component->created, false))
            Stage::Guard(component, [component] { component->OnDestroy(); });
}

void Node::KeepBetweenScenes() {
    if (std::exchange(persistent, true) || !parent) return;
    SetParent(TheStage().Persistent());
}

Component& Node::Add(std::string_view type) {
    auto created = MakeComponent(type);
    if (!created) throw std::runtime_error("there is no component " + std::string(type));
    Component& component = *created;
    Component::Attach(*this, std::move(created));
    return component;
}

Matrix Node::ToParent() const {
    Vec2 offset = position;
    if (parent) offset += (anchor - parent->pivot) * parent->size;
    if (rotation == 0) return {scale.x, 0, 0, scale.y, offset.x, offset.y};
    float turn = rotation * std::numbers::pi_v<float> / 180, c = std::cos(turn), s = std::sin(turn);
    return {c * scale.x, s * scale.x, -s * scale.y, c * scale.y, offset.x, offset.y};
}

Matrix Node::ToCanvas() const { return parent ? parent->ToCanvas() * ToParent() : ToParent(); }
Vec2 Node::CanvasPosition() const { return ToCanvas() * Vec2{}; }

void Node::SetCanvasPosition(Vec2 canvasPosition) {
    if (!parent) position = canvasPosition;
    else position = parent->ToCanvas().Inverse() * canvasPosition - (anchor - parent->pivot) * parent->size;
}

Rect Node::Bounds() const {
    if (size.x != 0 || size.y != 0) return {-pivot * size, size};
    Box all;
    for (auto& component : components)
        if (Rect area; component->Bounds(area)) all.Add({}, area);
    return all.high.x < all.low.x ? Rect{} : all.Area();
}
