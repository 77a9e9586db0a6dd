// The name of a sound clip, as a field of a component. A scene file that names an unknown clip fails to load.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

class FieldContext;

struct ClipName {
    std::string name;

    ClipName(std::string_view clipName = "") : name(clipName) {}
    ClipName(const char* clipName) : name(clipName) {}  // allows `ClipName clip = "tap"`
    operator std::string_view() const { return name; }
    bool Empty() const { return name.empty(); }
};

// Called by FieldList when a scene file sets a field of this type.
void ReadField(const nlohmann::ordered_json& value, ClipName& field, FieldContext& context);
