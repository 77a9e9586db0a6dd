// The name of a sound as a field of a component: a scene file with a wrong one does not load.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

class FieldSource;

struct ClipName {
    std::string name;

    ClipName(std::string_view called = "") : name(called) {}
    ClipName(const char* called) : name(called) {}
    operator std::string_view() const { return name; }
    bool Empty() const { return name.empty(); }
};

void ReadField(const nlohmann::ordered_json& value, ClipName& field, FieldSource& source);
