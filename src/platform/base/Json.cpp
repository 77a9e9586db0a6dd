#include "platform/base/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>
#include <optional>
#include <system_error>
#include <unordered_map>

namespace {
using NlohmannJson = nlohmann::json;

// Builds Json values directly from the parser's events. Converting a finished nlohmann::json would be slower,
// and a saved game can have hundreds of keys.
class Reader : public nlohmann::json_sax<NlohmannJson> {
  public:
    Json Result() { return stack.front().items.empty() ? Json() : std::move(stack.front().items.front()); }

    bool null() override { return Add({}); }
    bool boolean(bool value) override { return Add(value); }
    bool number_integer(int64_t number) override { return Add(number); }
    bool number_unsigned(uint64_t number) override {
        return number > INT64_MAX ? Add(static_cast<double>(number)) : Add(static_cast<int64_t>(number));
    }
    bool number_float(double number, const std::string&) override { return Add(number); }
    bool string(std::string& text) override { return Add(std::move(text)); }
    bool binary(NlohmannJson::binary_t&) override { return false; }  // JSON text can't contain binary data

    bool start_object(size_t) override { return Open({.isObject = true}); }
    bool key(std::string& name) override {
        stack.back().key = std::move(name);
        return true;
    }
    bool end_object() override { return Close(std::move(stack.back().fields)); }
    bool start_array(size_t) override { return Open({}); }
    bool end_array() override { return Close(std::move(stack.back().items)); }
    bool parse_error(size_t, const std::string&, const NlohmannJson::exception&) override { return false; }

  private:
    // Text with deeper nesting counts as invalid. Copying, serializing and destroying a Json are recursive, so
    // hostile input could otherwise overflow the call stack.
    static constexpr size_t MaxDepth = 100;

    struct Container {  // an array or object that is not closed yet
        bool isObject = false;
        Json::List items{};
        Json::Object fields{};
        std::string key{};
        std::unordered_map<std::string, size_t> indexes{};  // in `fields`, by key
    };

    bool Add(Json value) {
        Container& container = stack.back();
        if (!container.isObject) {
            container.items.push_back(std::move(value));
            return true;
        }
        auto [entry, isNew] = container.indexes.try_emplace(container.key, container.fields.size());
        if (isNew) container.fields.emplace_back(std::move(container.key), std::move(value));
        else container.fields[entry->second].second = std::move(value);  // the last of duplicate keys wins
        return true;
    }
    bool Open(Container container) {
        stack.push_back(std::move(container));
        return stack.size() <= MaxDepth;
    }
    bool Close(Json value) {
        stack.pop_back();
        return Add(std::move(value));
    }

    std::vector<Container> stack{1};  // the first is a list that receives the result
};

template <class Number>
std::optional<Number> ParseNumber(const std::string& text) {
    Number number;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // std::from_chars also accepts "inf" and "nan".
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number)) return {};
    return number;
}

struct Writer {  // a visitor of Json::content
    std::string operator()(std::monostate) const { return "null"; }
    std::string operator()(const Json::List& list) const {
        std::string text = "[";
        for (auto& item : list) text += (text.size() > 1 ? "," : "") + item.Serialize();
        return text + "]";
    }
    std::string operator()(const Json::Object& object) const {
        std::string text = "{";
        for (auto& [key, item] : object)
            text += (text.size() > 1 ? "," : "") + (*this)(key) + ":" + item.Serialize();
        return text + "}";
    }
    std::string operator()(int64_t number) const { return std::to_string(number); }
    std::string operator()(const std::string& text) const {
        bool canBeCopied =
            std::ranges::all_of(text, [](char c) { return c >= ' ' && c <= '~' && c != '"' && c != '\\'; });
        return canBeCopied ? '"' + text + '"' : Dump(text);
    }
    std::string operator()(const auto& boolOrDouble) const { return Dump(boolOrDouble); }

    // For bools, doubles, and strings that can't be copied as they are. Replaces invalid UTF-8.
    static std::string Dump(const NlohmannJson& value) {
        return value.dump(-1, ' ', false, NlohmannJson::error_handler_t::replace);
    }
};

const Json nullValue;
}

Json Json::Parse(std::string_view text) {
    Reader reader;
    return NlohmannJson::sax_parse(text, &reader) ? reader.Result() : Json();
}

std::string Json::Serialize() const { return std::visit(Writer{}, content); }

int64_t Json::Int(int64_t fallback) const {
    if (auto integer = std::get_if<int64_t>(&content)) return *integer;
    if (auto text = std::get_if<std::string>(&content))
        if (auto integer = ParseNumber<int64_t>(*text)) return *integer;
    constexpr double SafeLimit = 9e18;     // slightly below the largest int64_t
    double number = Number(std::nan(""));  // NaN if this isn't a number; the comparison below is then false
    return std::abs(number) < SafeLimit ? static_cast<int64_t>(number) : fallback;
}

double Json::Number(double fallback) const {
    if (auto number = std::get_if<double>(&content)) return *number;
    if (auto integer = std::get_if<int64_t>(&content)) return static_cast<double>(*integer);
    if (auto text = std::get_if<std::string>(&content)) return ParseNumber<double>(*text).value_or(fallback);
    return fallback;
}

bool Json::Bool(bool fallback) const {
    auto value = std::get_if<bool>(&content);
    return value ? *value : fallback;
}

std::string Json::Text(const std::string& fallback) const {
    if (auto text = std::get_if<std::string>(&content)) return *text;
    return IsNull() ? fallback : Serialize();
}

const Json& Json::operator[](std::string_view key) const& {
    for (auto& [name, item] : Fields())
        if (name == key) return item;
    return nullValue;
}

const Json& Json::operator[](size_t index) const& {
    return index < Items().size() ? Items()[index] : nullValue;
}

Json& Json::Set(const std::string& key, Json value) {
    if (!IsObject()) content = Object();
    auto& object = std::get<Object>(content);
    for (auto& [name, item] : object)
        if (name == key) return item = std::move(value);
    return object.emplace_back(key, std::move(value)).second;
}

const Json::List& Json::Items() const& {
    static const List empty;
    auto list = std::get_if<List>(&content);
    return list ? *list : empty;
}

const Json::Object& Json::Fields() const& {
    static const Object empty;
    auto object = std::get_if<Object>(&content);
    return object ? *object : empty;
}
