#include "platform/scene/FieldList.h"

#include <nlohmann/json.hpp>

#include "platform/base/Names.h"
#include "platform/draw/Picture.h"
#include "platform/scene/Node.h"

void Actions::operator()() const {
    auto copy = calls;  // a handler may bind others
    for (auto& call : copy) call();
}

void ReadField(const SceneJson& value, bool& field, FieldSource& source) {
    if (!value.is_boolean()) source.Fail("must be true or false");
    field = value.get<bool>();
}
void ReadField(const SceneJson& value, int& field, FieldSource& source) {
    if (!value.is_number_integer()) source.Fail("must be a whole number");
    field = value.get<int>();
}
void ReadField(const SceneJson& value, float& field, FieldSource& source) {
    if (!value.is_number()) source.Fail("must be a number");
    field = value.get<float>();
}
void ReadField(const SceneJson& value, std::string& field, FieldSource& source) {
    if (!value.is_string()) source.Fail("must be a text");
    field = value.get<std::string>();
}
void ReadField(const SceneJson& value, Vec2& field, FieldSource& source) {
    if (value.is_number()) {
        field = {value.get<float>(), value.get<float>()};
        return;
    }
    if (!value.is_array() || value.size() != 2) source.Fail("must be [x, y]");
    ReadField(value[0], field.x, source);
    ReadField(value[1], field.y, source);
}
void ReadField(const SceneJson& value, Color& field, FieldSource& source) {
    if (!value.is_string() || !value.get_ref<const std::string&>().starts_with('#'))
        source.Fail("must be \"#rrggbb\"");
    field = Color::Hex(value.get_ref<const std::string&>());
}
void ReadField(const SceneJson& value, Picture& field, FieldSource& source) {
    std::string name;
    ReadField(value, name, source);
    if (name.empty()) return void(field = {});
    field = Picture::TryFind(name);
    if (!field) source.Fail("there is no picture " + name);
}

Node* ReadNode(const SceneJson& value, FieldSource& source) {
    if (value.is_null()) return nullptr;
    std::string name;
    ReadField(value, name, source);
    Node* found = source.FindNode(name);
    if (!found) source.Fail("there is no node " + name);
    return found;
}
void ReadField(const SceneJson& value, Ref<Node>& field, FieldSource& source) {
    field = ReadNode(value, source);
}

void ReadField(const SceneJson& value, Actions& field, FieldSource& source) {
    if (value.is_array()) {
        for (auto& one : value) ReadField(one, field, source);
        return;
    }
    std::string text;
    ReadField(value, text, source);
    field.Add(source.FindAction(text));
}

int ReadEnum(const SceneJson& value, std::span<const std::string_view> names, FieldSource& source) {
    std::string word;
    ReadField(value, word, source);
    auto found = std::ranges::find(names, word);
    if (found == names.end())
        source.Fail("can't be " + word + Hint(word, std::vector<std::string>(names.begin(), names.end())));
    return static_cast<int>(found - names.begin());
}

size_t ListSize(const SceneJson& value, FieldSource& source) {
    if (!value.is_array()) source.Fail("must be a list");
    return value.size();
}
const SceneJson& ListItem(const SceneJson& value, size_t index) { return value[index]; }

void ReadStruct(const SceneJson& value, FieldList& fields, FieldSource& source) {
    if (value.is_null()) return;
    if (!value.is_object()) {  // a single value sets the first field
        if (fields.fields.empty()) source.Fail("has no fields");
        return fields.fields.front().read(value, fields.fields.front().place, source);
    }
    for (auto& [name, fieldValue] : value.items()) {
        auto field =
            std::ranges::find(fields.fields, name, [](auto& one) { return std::string_view(one.name); });
        if (field == fields.fields.end()) {
            std::vector<std::string> known;
            for (auto& one : fields.fields) known.emplace_back(one.name);
            source.Fail("has no field " + name + Hint(name, known));
        }
        try {
            field->read(fieldValue, field->place, source);
        } catch (const std::exception& error) {
            throw std::runtime_error(name + ": " + error.what());
        }
    }
}
