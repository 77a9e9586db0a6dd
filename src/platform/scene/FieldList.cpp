/*
 * Turns the JSON values of a scene file into C++ fields. ReadStruct matches the keys of an object
 * to the names in a FieldList and hands the value and the field's address to the listed read
 * function, which leads to the ReadField for that type. The readers test the JSON type first and
 * report a mismatch through the context, whose exception ends the read, so later lines can rely on
 * the test.
 */
#include "platform/scene/FieldList.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "platform/base/Names.h"
#include "platform/draw/Picture.h"
#include "platform/scene/Node.h"

// A call that is added during the run waits for the next run, and one that is cleared during it
// still runs now.
void Actions::operator()() const {
    auto copy = calls;  // a call may change the list
    for (auto& call : copy) call();
}

// context.Fail() throws an exception.
void ReadField(const SceneJson& value, bool& field, FieldContext& context) {
    if (!value.is_boolean()) context.Fail("must be true or false");
    field = value.get<bool>();
}
void ReadField(const SceneJson& value, int& field, FieldContext& context) {
    // The JSON library stores 3.0 as a floating-point number, so it is refused here although its
    // value is whole.
    if (!value.is_number_integer()) context.Fail("must be a whole number");
    field = value.get<int>();
}
void ReadField(const SceneJson& value, float& field, FieldContext& context) {
    if (!value.is_number()) context.Fail("must be a number");
    field = value.get<float>();
}
void ReadField(const SceneJson& value, std::string& field, FieldContext& context) {
    if (!value.is_string()) context.Fail("must be a string");
    field = value.get<std::string>();
}
void ReadField(const SceneJson& value, Vec2& field, FieldContext& context) {
    if (value.is_number()) {  // one number sets both x and y
        field = {value.get<float>(), value.get<float>()};
        return;
    }
    if (!value.is_array() || value.size() != 2) context.Fail("must be [x, y]");
    ReadField(value[0], field.x, context);
    ReadField(value[1], field.y, context);
}
void ReadField(const SceneJson& value, Color& field, FieldContext& context) {
    // The type test must come first, because get_ref throws its own error if the value isn't a
    // string.
    if (!value.is_string() || !value.get_ref<const std::string&>().starts_with('#'))
        context.Fail("must be \"#rrggbb\"");
    field = Color::FromHex(value.get_ref<const std::string&>());
}
void ReadField(const SceneJson& value, Picture& field, FieldContext& context) {
    std::string name;
    ReadField(value, name, context);
    if (name.empty()) return void(field = {});  // "" means no picture
    field = Picture::TryFind(name);             // not Find, which would log the error a second time
    if (!field) context.Fail("there is no picture " + name);
}

Node* ReadNode(const SceneJson& value, FieldContext& context) {
    if (value.is_null()) return nullptr;
    std::string name;
    ReadField(value, name, context);
    Node* found = context.FindNode(name);
    if (!found) context.Fail("there is no node " + name);
    return found;
}
void ReadField(const SceneJson& value, Ref<Node>& field, FieldContext& context) {
    // Null empties the reference here, whereas the template for component references leaves the
    // field as it was.
    field = ReadNode(value, context);
}

// Adds to the actions that the field already has.
void ReadField(const SceneJson& value, Actions& field, FieldContext& context) {
    if (value.is_array()) {
        for (auto& entry : value) ReadField(entry, field, context);
        return;
    }
    std::string text;
    ReadField(value, text, context);
    field.Add(context.FindAction(text));
}

// Returns the position in `names`, which the caller casts to the enum. The names must therefore be
// in the order of the enumerators, counted from 0 without gaps: the third name gives 2.
int ReadEnum(const SceneJson& value, std::span<const std::string_view> names, FieldContext& context) {
    std::string name;
    ReadField(value, name, context);
    auto found = std::ranges::find(names, name);
    if (found == names.end())
        context.Fail("can't be " + name +
                     SpellingHint(name, std::vector<std::string>(names.begin(), names.end())));
    return static_cast<int>(found - names.begin());
}

size_t ListSize(const SceneJson& value, FieldContext& context) {
    if (!value.is_array()) context.Fail("must be a list");
    return value.size();
}
// Doesn't check the index, so callers must stay below the result of ListSize.
const SceneJson& ListItem(const SceneJson& value, size_t index) { return value[index]; }

// Writes through the addresses that were stored when the fields were listed, so the object must
// not move in between. Fields that the value doesn't mention stay unchanged, and null changes
// nothing.
void ReadStruct(const SceneJson& value, FieldList& fields, FieldContext& context) {
    if (value.is_null()) return;
    if (!value.is_object()) {  // a single value sets the first field
        if (fields.fields.empty()) context.Fail("has no fields");
        // The order of the calls in Fields decides which field this is, so reordering them changes
        // what a single value sets.
        return fields.fields.front().read(value, fields.fields.front().address, context);
    }
    for (auto& [name, fieldValue] : value.items()) {
        auto field =
            std::ranges::find(fields.fields, name, [](auto& listed) { return std::string_view(listed.name); });
        if (field == fields.fields.end()) {
            std::vector<std::string> known;
            for (auto& listed : fields.fields) known.emplace_back(listed.name);
            context.Fail("has no field " + name + SpellingHint(name, known));
        }
        // Nested structs pass through here once per level, so an error in `x` inside `frame` gets
        // "frame: x: " in front of its reason. Fields that were read before the error keep their
        // new values.
        try {
            field->read(fieldValue, field->address, context);
        } catch (const std::exception& error) {
            throw std::runtime_error(name + ": " + error.what());  // says which field is wrong
        }
    }
}
