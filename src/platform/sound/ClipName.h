// The name of a sound as a field of a component: a scene file with a wrong one does not load.
#pragma once
#include <string>
#include <string_view>

#include "platform/scene/FieldList.h"

struct ClipName {
    std::string name;

    ClipName(std::string_view called = "") : name(called) {}
    ClipName(const char* called) : name(called) {}
    operator std::string_view() const { return name; }
    bool Empty() const { return name.empty(); }
};

void ReadField(const SceneJson& value, ClipName& field, FieldSource& source);
