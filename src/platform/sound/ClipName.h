// The name of a sound as a component field. A scene file that names an unknown sound fails to load.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

class FieldSource;

struct ClipName {
    std::string name;

    ClipName(std::string_view clipName = "") : name(clipName) {}
    ClipName(const char* clipName) : name(clipName) {}
    operator std::string_view() const { return name; }
    bool Empty() const { return name.empty(); }
};

void ReadField(const nlohmann::ordered_json& value, ClipName& field, FieldSource& source);
