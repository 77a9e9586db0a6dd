#include "platform/scene/SceneFiles.h"

#include <fstream>
#include <nlohmann/json.hpp>

#include "platform/base/Names.h"
#include "platform/device/Device.h"

static std::map<std::string, SceneJson>& Files() {
    static std::map<std::string, SceneJson> files;
    return files;
}

const SceneJson& SceneFile(const std::string& name) {
    auto [place, fresh] = Files().try_emplace(name);
    if (!fresh) return place->second;
    auto path = TheDevice().AssetFolder() / (name + ".json");
    try {
        std::ifstream file(path);
        if (!file) throw std::runtime_error("there is no such file");
        place->second = SceneJson::parse(file, nullptr, true, true);
    } catch (const std::exception& error) {
        Files().erase(place);
        throw std::runtime_error(path.string() + ": " + error.what());
    }
    return place->second;
}

namespace {
SceneJson* Named(SceneJson& tree, std::string_view path) {
    auto slash = path.find('/');
    std::vector<SceneJson*> level{&tree}, below;
    for (; !level.empty(); level = std::exchange(below, {}))
        for (SceneJson* node : level)
            if (auto children = node->find("children"); children != node->end())
                for (SceneJson& child : *children) {
                    below.push_back(&child);
                    if (child.value("name", "") != path.substr(0, slash)) continue;
                    if (slash == std::string_view::npos) return &child;
                    if (SceneJson* found = Named(child, path.substr(slash + 1))) return found;
                }
    return nullptr;
}

void AllNames(const SceneJson& tree, std::vector<std::string>& names) {
    if (auto children = tree.find("children"); children != tree.end())
        for (const SceneJson& child : *children)
            names.push_back(child.value("name", "")), AllNames(child, names);
}

bool Remove(SceneJson& tree, const SceneJson* part) {
    auto children = tree.find("children");
    if (children == tree.end()) return false;
    for (auto child = children->begin(); child != children->end(); ++child) {
        if (&*child == part) return children->erase(child), true;
        if (Remove(*child, part)) return true;
    }
    return false;
}

SceneJson& Part(SceneJson& tree, const std::string& name) {
    if (SceneJson* part = Named(tree, name)) return *part;
    std::vector<std::string> known;
    AllNames(tree, known);
    throw std::runtime_error("has no part " + name + Hint(name, known));
}

void Lay(SceneJson& over, const SceneJson& words) {
    for (auto& [key, value] : words.items()) {
        if (key == "parts" && (over.contains("layout") || over.contains("template"))) {
            for (auto& [name, part] : value.items())  // not expanded yet, so the overrides are merged
                if (part.is_null()) over["parts"][name] = nullptr;
                else Lay(over["parts"][name], part);
        } else if (key == "parts") {
            for (auto& [name, part] : value.items())
                if (part.is_null()) Remove(over, &Part(over, name));
                else Lay(Part(over, name), part);
        } else if (key == "set") {
            for (auto& [place, field] : value.items()) {
                auto dot = place.find('.');
                if (dot == std::string::npos)
                    throw std::runtime_error("set " + place + ": must be Component.Field");
                over[place.substr(0, dot)][place.substr(dot + 1)] = field;
            }
        } else if (key == "children") {
            for (auto& child : value) over["children"].push_back(child);
        } else if (value.is_object() && over.contains(key) && over[key].is_object()) {
            over[key].update(value);
        } else {
            over[key] = value;
        }
    }
}
}

SceneJson Expanded(const SceneJson& node, int depth) {
    for (const char* kind : {"template", "layout"}) {
        auto named = node.find(kind);
        if (named == node.end()) continue;
        if (depth > 3)
            throw std::runtime_error("templates of templates of templates: " + named->get<std::string>());
        std::string file = std::string(kind) + "s/" + named->get<std::string>(), part;
        if (auto hash = file.find('#'); hash != file.npos) part = file.substr(hash + 1), file.resize(hash);
        SceneJson whole = Expanded(SceneFile(file), depth + 1);
        SceneJson words = node;
        words.erase(kind);
        try {
            if (!part.empty()) {
                SceneJson alone = Part(whole, part);
                alone.erase("at");  // it positions the part within the layout
                whole = std::move(alone);
            }
            Lay(whole, words);
        } catch (const std::exception& error) {
            throw std::runtime_error(file + " " + error.what());
        }
        return whole;
    }
    return node;
}

void ForgetSceneFiles() { Files().clear(); }
