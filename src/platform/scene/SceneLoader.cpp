/*
 * Turns scene JSON into node trees in two passes. Build creates the nodes from the top down, sets
 * their plain properties and adds their components, but only stores the components' fields.
 * FillFields reads these once the tree is complete, so that a field can name a node or component
 * further down. Load and Spawn each use a new Builder and must run both passes in this order.
 * Lookups and error messages start from `current`, the node at hand.
 */
#include "platform/scene/SceneLoader.h"

#include <algorithm>
#include <filesystem>
#include <functional>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <utility>
#include <vector>

#include "platform/base/Names.h"
#include "platform/device/Device.h"
#include "platform/draw/Layers.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/SceneFiles.h"
#include "platform/scene/Stage.h"

namespace {
class Builder : public FieldContext {
  public:
    explicit Builder(std::string fileName) : file(std::move(fileName)) {}

    // Reads the node's own keys before its children, because each child moves `current` on, and
    // errors would then name the wrong node. The recursive call stands outside WithErrorContext,
    // so a message gets its prefix only once.
    void Build(Node& node, const SceneJson& json) {
        current = &node;
        SceneJson expanded;
        const SceneJson* keys = &json;
        if (json.contains("template") || json.contains("layout")) {
            templateRoots.push_back(&node);  // a layout works like a template
            WithErrorContext("", [&] { expanded = ExpandTemplate(json); });
            keys = &expanded;
        }
        for (auto& [key, value] : keys->items())
            WithErrorContext(key + ": ", [&, &key = key, &value = value] { ReadKey(node, key, value); });
        if (auto children = keys->find("children"); children != keys->end())
            for (const SceneJson& child : *children) Build(node.AddChild(child.value("name", "")), child);
    }

    // Runs when all nodes exist, because fields may refer to any of them.
    void FillFields() {
        for (auto& [component, values] : pendingFields) {
            current = &component->node();
            FieldList fields(component);
            component->Fields(fields);
            WithErrorContext(NameOfType(typeid(*component)) + ": ",
                             [&, &v = values] { ReadStruct(v, fields, *this); });
        }
    }

    // The first match wins, so equal names in several copies of a template don't clash: for a
    // field inside the copy "card-2", the search starts in "card-2" and finds its "title" before
    // the one in "card-1". Returns null if no tree has the name.
    Node* FindNode(const std::string& name) override {
        for (Node* tree : SearchRoots()) {
            if (tree->name == name) return tree;
            if (Node* found = tree->Find(name)) return found;
        }
        return nullptr;
    }

    // Accepts "Pause.OnResume", "Shop.Buy(3)" or "HidePopup". If the text names no component, the action is
    // looked for on the current node, then on its parents.
    std::function<void()> FindAction(const std::string& text) override {
        auto parenthesis = std::min(text.find('('), text.size());
        std::string name = text.substr(0, parenthesis), argument;
        // For "Shop.Buy(3)", the parenthesis is at 8 and the size is 11, so this takes 11 - 8 - 2
        // = 1 character from 9 on: "3". The text is expected to end with the closing parenthesis.
        if (parenthesis < text.size()) argument = text.substr(parenthesis + 1, text.size() - parenthesis - 2);
        std::vector<std::string> actionNames;
        // Searches `name`, not `text`, so a dot in the argument, as in "Buy(0.5)", doesn't count
        // as the end of a type.
        if (auto dot = name.find('.'); dot != name.npos) {
            std::string type = name.substr(0, dot);
            name.erase(0, dot + 1);
            Component* component = FindComponent(type);
            if (!component)
                throw std::runtime_error("there is no " + type + " here" + SpellingHint(type, ComponentTypes()));
            if (auto call = FindActionOf(*component, name, argument, actionNames)) return call;
            throw std::runtime_error(type + " has no action " + name + SpellingHint(name, actionNames));
        }
        for (Node* node = current; node; node = node->Parent())
            for (auto& component : node->Components())
                if (auto call = FindActionOf(*component, name, argument, actionNames)) return call;
        throw std::runtime_error("nothing here has an action " + name + SpellingHint(name, actionNames));
    }

    [[noreturn]] void Fail(const std::string& reason) override { throw std::runtime_error(reason); }

  private:
    // A key that isn't listed here is taken as the type of a component to add, so a new node
    // property needs its own line.
    void ReadKey(Node& node, const std::string& key, const SceneJson& value) {
        if (key == "name") return ReadField(value, node.name, *this);
        if (key == "at") return ReadField(value, node.position, *this);
        if (key == "size") return ReadField(value, node.size, *this);
        if (key == "pivot") return ReadField(value, node.pivot, *this);
        if (key == "anchor") return ReadField(value, node.anchor, *this);
        if (key == "scale") return ReadField(value, node.scale, *this);
        if (key == "rotation") return ReadField(value, node.rotation, *this);
        if (key == "colour") return ReadField(value, node.colour, *this);
        if (key == "opacity") return ReadField(value, node.opacity, *this);
        if (key == "order") return ReadField(value, node.order, *this);
        if (key == "active") {
            bool active = true;
            ReadField(value, active, *this);
            return node.SetActive(active);
        }
        if (key == "layer") {
            auto name = value.get<std::string>();
            auto found = std::ranges::find(Layer::Names, name, [](auto& layer) { return layer.first; });
            if (found == Layer::Names.end()) Fail("there is no layer " + name);
            node.layer = found->second;
            return;
        }
        // Build handles the first three. Without this line, they would be added as components.
        if (key == "children" || key == "template" || key == "layout" || key == "//")
            return;  // "//": a comment
        // Stores a copy of the value, because content that came from ExpandTemplate is gone when
        // Build returns.
        pendingFields.emplace_back(&node.Add(key), value);
    }

    // Returns null if the component has no action of this name. Then the names of its actions are added to
    // `actionNames`, for the error message.
    static std::function<void()> FindActionOf(Component& component, const std::string& name,
                                              const std::string& argument,
                                              std::vector<std::string>& actionNames) {
        FieldList fields(&component);
        component.Fields(fields);
        for (auto& action : fields.actions) {
            if (action.name == name)
                return [target = Ref<Component>(component), run = action.run, argument] {
                    // `run` and `argument` are copies, as `fields` ends with the method. The Ref
                    // is empty once the component has been removed, and the action then does
                    // nothing.
                    if (target) run(argument);
                };
            actionNames.emplace_back(action.name);
        }
        return nullptr;
    }

    // Where to look for names: in the templates around the current node, innermost first, then in the tree that
    // is being loaded, then in the open scene and the persistent nodes.
    std::vector<Node*> SearchRoots() const {
        std::vector<Node*> roots;
        // While Spawn builds, this walk goes on from the new node into the parent's tree. The open
        // scene can thus be listed twice, which only repeats a search that found nothing.
        for (Node* node = current; node; node = node->Parent())
            if (!node->Parent() || std::ranges::find(templateRoots, node) != templateRoots.end())
                roots.push_back(node);
        roots.insert(roots.end(), {&TheStage().Root(), &TheStage().Persistent()});
        return roots;
    }

    // Prefers a component on the current node or its parents, so a node below a Shop uses that
    // Shop even if the tree has several.
    Component* FindComponent(const std::string& type) {
        auto matches = [&](auto& component) { return NameOfType(typeid(*component)) == type; };
        for (Node* node = current; node; node = node->Parent())
            for (auto& component : node->Components())
                if (matches(component)) return component.get();
        for (Node* tree : SearchRoots())
            for (Component* component : tree->GetAll<Component>())
                if (matches(component)) return component;
        return nullptr;
    }

    // Adds the file, the node and the context to the message of any exception.
    template <class Call>
    void WithErrorContext(const std::string& context, Call&& call) {
        try {
            call();
        } catch (const std::exception& error) {
            throw std::runtime_error(file + ": " + current->Path() + ": " + context + error.what());
        }
    }

    std::string file;
    Node* current = nullptr;  // the node whose keys or fields are being read
    std::vector<Node*> templateRoots;
    std::vector<std::pair<Component*, SceneJson>> pendingFields;
};
}

std::unique_ptr<Node> SceneLoader::Load(const std::string& name) {
    auto root = std::make_unique<Node>(name);
    Builder builder("scenes/" + name);
    builder.Build(*root, SceneFile("scenes/" + name));
    builder.FillFields();
    return root;
}

// Attaches the node to the parent only after both passes, so an exception in them leaves the
// parent's children as they were.
Node& SceneLoader::Spawn(const std::string& templateName, Node& parent) {
    // "popups/pause" gives "pause". Without a slash, rfind returns npos, and npos + 1 is 0, so the
    // whole name is kept.
    auto created = std::make_unique<Node>(templateName.substr(templateName.rfind('/') + 1));
    Node& node = *created;
    Builder builder("templates/" + templateName);
    // Set before Build, so that an anchor in the template replaces it.
    node.anchor = parent.pivot;  // makes `position` relative to the parent's origin
    node.parent = &parent;       // so that names outside the template are found, too
    // The "template" key makes Build record the node in `templateRoots`. Its names are thus
    // searched first, although the parent doesn't list it as a child yet.
    builder.Build(node, SceneJson{{"template", templateName}});
    builder.FillFields();
    parent.children.push_back(std::move(created));
    if (node.activeSelf && parent.activeInTree) node.Activate();
    return node;
}

// Swaps names and indexes, so { "Donut": 3 } gives list[3] = "Donut". Of two names with the same
// index, the one read later stays. A missing file gives an empty list.
std::map<int, std::string> SceneLoader::SceneList() {
    std::map<int, std::string> list;
    if (!std::filesystem::exists(TheDevice().AssetFolder() / "scenes/scenes.json")) return list;
    const SceneJson scenes = SceneFile("scenes/scenes");
    for (auto& [name, index] : scenes.items()) list[index.get<int>()] = name;
    return list;
}

void SceneLoader::ClearCache() { ClearSceneFileCache(); }
