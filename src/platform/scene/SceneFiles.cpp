#include "platform/scene/SceneFiles.h"

#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <utility>
#include <vector>

#include "platform/base/Names.h"
#include "platform/device/Device.h"

static std::map<std::string, SceneJson>& FileCache() {
    static std::map<std::string, SceneJson> files;
    return files;
}

const SceneJson& SceneFile(const std::string& name) {
    auto [entry, isNew] = FileCache().try_emplace(name);
    if (!isNew) return entry->second;
    auto path = TheDevice().AssetFolder() / (name + ".json");
    try {
        std::ifstream file(path);
        if (!file) throw std::runtime_error("there is no such file");
        constexpr bool ThrowsOnErrors = true, AllowsComments = true;
        entry->second = SceneJson::parse(file, nullptr, ThrowsOnErrors, AllowsComments);
    } catch (const std::exception& error) {
        FileCache().erase(entry);
        throw std::runtime_error(path.string() + ": " + error.what());
    }
    return entry->second;
}

namespace {
// Finds a node below the root of `tree` by name or path ("card/title"). Searches breadth first, like Node::Find.
SceneJson* FindPart(SceneJson& tree, std::string_view path) {
    auto slash = path.find('/');
    std::vector<SceneJson*> nodes{&tree}, nextNodes;  // all nodes at one depth of the tree, and at the next
    for (; !nodes.empty(); nodes = std::exchange(nextNodes, {}))
        for (SceneJson* node : nodes)
            if (auto children = node->find("children"); children != node->end())
                for (SceneJson& child : *children) {
                    nextNodes.push_back(&child);
                    if (child.value("name", "") != path.substr(0, slash)) continue;
                    if (slash == std::string_view::npos) return &child;
                    if (SceneJson* found = FindPart(child, path.substr(slash + 1))) return found;
                }
    return nullptr;
}

void CollectNames(const SceneJson& tree, std::vector<std::string>& names) {
    if (auto children = tree.find("children"); children != tree.end())
        for (const SceneJson& child : *children) {
            names.push_back(child.value("name", ""));
            CollectNames(child, names);
        }
}

bool Remove(SceneJson& tree, const SceneJson* part) {
    auto children = tree.find("children");
    if (children == tree.end()) return false;
    for (auto child = children->begin(); child != children->end(); ++child) {
        if (&*child == part) {
            children->erase(child);
            return true;
        }
        if (Remove(*child, part)) return true;
    }
    return false;
}

SceneJson& GetPart(SceneJson& tree, const std::string& name) {
    if (SceneJson* part = FindPart(tree, name)) return *part;
    std::vector<std::string> known;
    CollectNames(tree, known);
    throw std::runtime_error("has no part " + name + SpellingHint(name, known));
}

// Applies a node's overrides to the template or layout that it names:
//   "parts": {"title": {...}, "level": null}    changes nodes inside, or removes them
//   "children": [...]                           are added to those of the template
// Any other value replaces that of the template. If both are objects, such as the fields of a component, they are
// merged instead.
void Merge(SceneJson& base, const SceneJson& overrides) {
    for (auto& [key, value] : overrides.items()) {
        if (key == "parts" && (base.contains("layout") || base.contains("template"))) {
            // `base` includes a template or layout of its own, which is expanded later. Until then, these overrides
            // are added to those in its "parts".
            for (auto& [name, part] : value.items())
                if (part.is_null()) base["parts"][name] = nullptr;
                else Merge(base["parts"][name], part);
        } else if (key == "parts") {
            for (auto& [name, part] : value.items())
                if (part.is_null()) Remove(base, &GetPart(base, name));
                else Merge(GetPart(base, name), part);
        } else if (key == "children") {
            for (auto& child : value) base["children"].push_back(child);
        } else if (value.is_object() && base.contains(key) && base[key].is_object()) {
            base[key].update(value);
        } else {
            base[key] = value;
        }
    }
}
}

SceneJson ExpandTemplate(const SceneJson& node, int depth) {
    for (const char* kind : {"template", "layout"}) {
        auto reference = node.find(kind);
        if (reference == node.end()) continue;
        constexpr int MaxDepth = 3;  // also catches a template that is based on itself
        if (depth > MaxDepth)
            throw std::runtime_error("templates are nested too deeply: " + reference->get<std::string>());
        std::string file = std::string(kind) + "s/" + reference->get<std::string>(), partName;
        if (auto hash = file.find('#'); hash != file.npos) {  // "map1/interface#tab-map": only this part
            partName = file.substr(hash + 1);
            file.resize(hash);
        }
        SceneJson base = ExpandTemplate(SceneFile(file), depth + 1);
        SceneJson overrides = node;
        overrides.erase(kind);
        try {
            if (!partName.empty()) {
                SceneJson part = GetPart(base, partName);
                part.erase("at");  // where it was in the whole layout; `node` can set a new position
                base = std::move(part);
            }
            Merge(base, overrides);
        } catch (const std::exception& error) {
            throw std::runtime_error(file + " " + error.what());
        }
        return base;
    }
    return node;
}

void ClearSceneFileCache() { FileCache().clear(); }
