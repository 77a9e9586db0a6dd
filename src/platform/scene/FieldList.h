// A component lists the fields that a scene file may set. The loader then fills them in:
//
//     void TopBar::Fields(FieldList& f) {
//         f("ObjClose", ObjClose);                                  // a node of this scene, by name
//         f("side", side);                                          // an enum; a function NamesOf lists its names
//         f.Action("PauseGame", &TopBar::PauseGame);                // "OnClick": "TopBar.PauseGame"
//         f.Action("Show", &TopBar::Show);                          // takes an int or a string: "TopBar.Show(3)"
//     }
//
// "OnClick": "Show(3)" names no component. The action is then looked for on this node, then on its parents from
// the nearest up.
//
// Fields may be bool, int, float, std::string, Vec2, Color, Picture, an enum, Ref<Node>, Ref<ANY COMPONENT>,
// Actions, a struct with its own Fields, a type with its own ReadField (such as ClipName), and std::vector or
// std::array of these. In a list, null leaves the entry of a reference or struct empty.
// If a component is written as a single value ("Image": "ui/coin"), this sets its first field.
#pragma once
#include <array>
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Names.h"
#include "platform/base/Ref.h"
#include "platform/base/Vec2.h"
#include "platform/scene/Node.h"

struct Picture;

using SceneJson = nlohmann::ordered_json;

// Functions to call when something happens, usually set by a scene file: "OnClick": ["Close", "Shop.Open"].
class Actions {
  public:
    void operator()() const;
    void Add(std::function<void()> call) { calls.push_back(std::move(call)); }
    void Set(std::function<void()> call) {
        calls.clear();
        Add(std::move(call));
    }

  private:
    std::vector<std::function<void()>> calls;
};

// Finds the nodes and actions that a component's fields refer to by name. Implemented by the scene loader.
class FieldContext {
  public:
    virtual ~FieldContext() = default;
    virtual Node* FindNode(const std::string& name) = 0;  // searches the component's template first
    virtual std::function<void()> FindAction(const std::string& text) = 0;  // "TopBar.Show(3)"
    // Throws an exception. Its message later gets the names of the file, node and field in front of the reason.
    [[noreturn]] virtual void Fail(const std::string& reason) = 0;
};

void ReadField(const SceneJson& value, bool& field, FieldContext& context);
void ReadField(const SceneJson& value, int& field, FieldContext& context);
void ReadField(const SceneJson& value, float& field, FieldContext& context);
void ReadField(const SceneJson& value, std::string& field, FieldContext& context);
void ReadField(const SceneJson& value, Vec2& field, FieldContext& context);
void ReadField(const SceneJson& value, Color& field, FieldContext& context);
void ReadField(const SceneJson& value, Picture& field, FieldContext& context);
void ReadField(const SceneJson& value, Ref<Node>& field, FieldContext& context);
void ReadField(const SceneJson& value, Actions& field, FieldContext& context);
int ReadEnum(const SceneJson& value, std::span<const std::string_view> names, FieldContext& context);
Node* ReadNode(const SceneJson& value, FieldContext& context);  // null gives nullptr
// These two let the function templates below read lists without the large JSON header.
size_t ListSize(const SceneJson& value, FieldContext& context);
const SceneJson& ListItem(const SceneJson& value, size_t index);

template <class T>
    requires std::is_enum_v<T>
void ReadField(const SceneJson& value, T& field, FieldContext& context) {
    field = static_cast<T>(ReadEnum(value, NamesOf(T{}), context));
}

template <class T>
    requires std::is_base_of_v<Component, T>
void ReadField(const SceneJson& value, Ref<T>& field, FieldContext& context) {
    Node* node = ReadNode(value, context);
    if (!node) return;
    T* found = node->template Get<T>();
    if (!found) context.Fail("has no " + NameOfType(typeid(T)));
    field = found;
}

template <class T>
void ReadField(const SceneJson& value, std::vector<T>& field, FieldContext& context) {
    field.clear();
    field.resize(ListSize(value, context));
    for (size_t i = 0; i < field.size(); ++i) ReadField(ListItem(value, i), field[i], context);
}

template <class T, size_t N>
void ReadField(const SceneJson& value, std::array<T, N>& field, FieldContext& context) {
    size_t count = ListSize(value, context);
    if (count > N) context.Fail("has more than " + std::to_string(N) + " entries");
    for (size_t i = 0; i < count; ++i) ReadField(ListItem(value, i), field[i], context);
}

// The fields and actions that one component or struct offers to scene files and the debug window.
class FieldList {
  public:
    struct Field {
        const char* name;
        void* address;
        void (*read)(const SceneJson& value, void* address, FieldContext& context);
        const std::type_info* type;  // for the debug window
    };
    struct NamedAction {  // a method of the component that Actions in scene files can call
        const char* name;
        std::function<void(const std::string& argument)> run;
    };
    std::vector<Field> fields;
    std::vector<NamedAction> actions;

    template <class T>
    void operator()(const char* name, T& field) {
        auto read = [](const SceneJson& value, void* address, FieldContext& context) {
            ReadField(value, *static_cast<T*>(address), context);
        };
        fields.push_back({name, &field, read, &typeid(T)});
    }

    template <class C>
    void Action(const char* name, void (C::*method)()) {
        actions.push_back({name, [self = OwnerAs<C>(), method](const std::string&) { (self->*method)(); }});
    }
    template <class C>
    void Action(const char* name, void (C::*method)(int)) {
        actions.push_back({name, [self = OwnerAs<C>(), method](const std::string& argument) {
                               (self->*method)(argument.empty() ? 0 : std::stoi(argument));
                           }});
    }
    template <class C>
    void Action(const char* name, void (C::*method)(const std::string&)) {
        actions.push_back(
            {name, [self = OwnerAs<C>(), method](const std::string& argument) { (self->*method)(argument); }});
    }

    // `owner` is nullptr for structs, which can't have actions.
    explicit FieldList(Component* owner) : component(owner) {}

  private:
    template <class C>
    C* OwnerAs() const {
        return dynamic_cast<C*>(component);
    }
    Component* component;
};

// Sets the listed fields from a JSON object, or only the first field from a single value.
void ReadStruct(const SceneJson& value, FieldList& fields, FieldContext& context);

template <class T>
    requires requires(T& t, FieldList& f) { t.Fields(f); } && (!std::is_base_of_v<Component, T>)
void ReadField(const SceneJson& value, T& field, FieldContext& context) {
    FieldList fields(nullptr);
    field.Fields(fields);
    ReadStruct(value, fields, context);
}
