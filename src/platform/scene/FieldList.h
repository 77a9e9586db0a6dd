// A component lists the fields that a scene file may set. The loader then fills them in:
//
//     void TopBar::Fields(FieldList& f) {
//         f("ObjClose", ObjClose);                                  // a node of this scene, by name
//         f("side", side);                                          // an enum; its NamesOf has the words
//         f.Action("PauseGame", &TopBar::PauseGame);                // "OnClick": "TopBar.PauseGame"
//         f.Action("Show", &TopBar::Show);                          // with an int or a string: "TopBar.Show(3)"
//                                                                   // "Show(3)": of the nearest one that has it
//     }
//
// Fields may be bool, int, float, std::string, Vec2, Color, Picture, an enum, Ref<Node>, Ref<ANY COMPONENT>,
// Actions, a struct with its own Fields, and std::vector or std::array of all these. A null in a list leaves
// a gap.
// A component written as a single value ("Image": "ui/coin") sets its first field.
#pragma once
#include <array>
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Names.h"
#include "platform/base/Ref.h"
#include "platform/base/Vec2.h"
#include "platform/scene/Node.h"

struct Picture;

using SceneJson = nlohmann::ordered_json;

// Calls bound in a scene file. Calling an empty one does nothing.
class Actions {
  public:
    void operator()() const;
    void Add(std::function<void()> call) { calls.push_back(std::move(call)); }
    void Set(std::function<void()> call) { calls.clear(), Add(std::move(call)); }
    void Clear() { calls.clear(); }
    bool Empty() const { return calls.empty(); }

  private:
    std::vector<std::function<void()>> calls;
};

// The loader's context while it fills in fields: the node they belong to, and the file and path for error messages.
class FieldSource {
  public:
    virtual ~FieldSource() = default;
    virtual Node* FindNode(const std::string& name) = 0;  // nearest first: this template, then the scene
    virtual std::function<void()> FindAction(const std::string& text) = 0;
    [[noreturn]] virtual void Fail(const std::string& reason) = 0;
};

void ReadField(const SceneJson& value, bool& field, FieldSource& source);
void ReadField(const SceneJson& value, int& field, FieldSource& source);
void ReadField(const SceneJson& value, float& field, FieldSource& source);
void ReadField(const SceneJson& value, std::string& field, FieldSource& source);
void ReadField(const SceneJson& value, Vec2& field, FieldSource& source);
void ReadField(const SceneJson& value, Color& field, FieldSource& source);
void ReadField(const SceneJson& value, Picture& field, FieldSource& source);
void ReadField(const SceneJson& value, Ref<Node>& field, FieldSource& source);
void ReadField(const SceneJson& value, Actions& field, FieldSource& source);
int ReadEnum(const SceneJson& value, std::span<const std::string_view> names, FieldSource& source);
Node* ReadNode(const SceneJson& value, FieldSource& source);  // nullptr for null
size_t ListSize(const SceneJson& value, FieldSource& source);
const SceneJson& ListItem(const SceneJson& value, size_t index);

template <class T>
    requires std::is_enum_v<T>
void ReadField(const SceneJson& value, T& field, FieldSource& source) {
    field = static_cast<T>(ReadEnum(value, NamesOf(T{}), source));
}

template <class T>
    requires std::is_base_of_v<Component, T>
void ReadField(const SceneJson& value, Ref<T>& field, FieldSource& source) {
    Node* node = ReadNode(value, source);
    if (!node) return;
    T* found = node->template Get<T>();
    if (!found) source.Fail("has no " + NameOfType(typeid(T)));
    field = found;
}

template <class T>
void ReadField(const SceneJson& value, std::vector<T>& field, FieldSource& source) {
    field.clear();
    field.resize(ListSize(value, source));
    for (size_t i = 0; i < field.size(); ++i) ReadField(ListItem(value, i), field[i], source);
}

template <class T, size_t N>
void ReadField(const SceneJson& value, std::array<T, N>& field, FieldSource& source) {
    size_t count = ListSize(value, source);
    if (count > N) source.Fail("has more than " + std::to_string(N) + " entries");
    for (size_t i = 0; i < count; ++i) ReadField(ListItem(value, i), field[i], source);
}

class FieldList {
  public:
    struct Field {
        const char* name;
        void* place;
        void (*read)(const SceneJson&, void*, FieldSource&);
        const std::type_info* type;
    };
    struct NamedAction {
        const char* name;
        std::function<void(const std::string& argument)> run;
    };
    std::vector<Field> fields;
    std::vector<NamedAction> calls;

    template <class T>
    void operator()(const char* name, T& field) {
        auto read = [](const SceneJson& value, void* place, FieldSource& source) {
            ReadField(value, *static_cast<T*>(place), source);
        };
        fields.push_back({name, &field, read, &typeid(T)});
    }

    template <class C>
    void Action(const char* name, void (C::*method)()) {
        calls.push_back({name, [this_ = OwnerAs<C>(), method](const std::string&) { (this_->*method)(); }});
    }
    template <class C>
    void Action(const char* name, void (C::*method)(int)) {
        calls.push_back({name, [this_ = OwnerAs<C>(), method](const std::string& argument) {
                             (this_->*method)(argument.empty() ? 0 : std::stoi(argument));
                         }});
    }
    template <class C>
    void Action(const char* name, void (C::*method)(const std::string&)) {
        calls.push_back({name, [this_ = OwnerAs<C>(), method](const std::string& argument) {
                             (this_->*method)(argument);
                         }});
    }

    explicit FieldList(Component* owner) : component(owner) {}

  private:
    template <class C>
    C* OwnerAs() const {
        return dynamic_cast<C*>(component);
    }
    Component* component;
};

void ReadStruct(const SceneJson& value, FieldList& fields, FieldSource& source);

template <class T>
    requires requires(T& t, FieldList& f) { t.Fields(f); } && (!std::is_base_of_v<Component, T>)
void ReadField(const SceneJson& value, T& field, FieldSource& source) {
    FieldList fields(nullptr);
    field.Fields(fields);
    ReadStruct(value, fields, source);
}
