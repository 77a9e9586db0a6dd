#include "platform/base/Json.h"

#include <charconv>
#include <nlohmann/json.hpp>

namespace {
using Parsed = nlohmann::ordered_json;

Json From(const Parsed& parsed) {
    if (parsed.is_boolean()) return parsed.get<bool>();
    if (parsed.is_number_unsigned() && parsed.get<uint64_t>() > INT64_MAX) return parsed.get<double>();
    if (parsed.is_number_integer()) return parsed.get<int64_t>();
    if (parsed.is_number()) return parsed.get<double>();
    if (parsed.is_string()) return parsed.get<std::string>();
    if (parsed.is_array()) {
        Json::List list;
        for (auto& item : parsed) list.push_back(From(item));
        return list;
    }
    if (!parsed.is_object()) return {};
    Json::Object object;
    for (auto& [key, item] : parsed.items()) object.emplace_back(key, From(item));
    return object;
}

template <class Number>
std::optional<Number> NumberIn(const std::string& text) {
    Number number;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

struct Writer {
    std::string operator()(std::monostate) const { return "null"; }
    std::string operator()(const Json::List& list) const {
        std::string text = "[";
        for (auto& item : list) text += (text.size() > 1 ? "," : "") + item.Write();
        return text + "]";
    }
    std::string operator()(const Json::Object& object) const {
        std::string text = "{";
        for (auto& [key, item] : object)
            text += (text.size() > 1 ? "," : "") + (*this)(key) + ":" + item.Write();
        return text + "}";
    }
    std::string operator()(const auto& plain) const {
        return Parsed(plain).dump(-1, ' ', false, Parsed::error_handler_t::replace);
    }
};

const Json none;
}

Json Json::Parse(std::string_view text) {
    // What is nested deeper than any honest answer is dropped: a tower of brackets must not exhaust the
    // stack.
    auto shallow = [](int depth, Parsed::parse_event_t, Parsed&) { return depth < 100; };
    return From(Parsed::parse(text, shallow, false));
}

std::string Json::Write() const { return std::visit(Writer{}, held); }

int64_t Json::Int(int64_t otherwise) const {
    if (auto whole = std::get_if<int64_t>(&held)) return *whole;
    if (auto text = std::get_if<std::string>(&held))
        if (auto whole = NumberIn<int64_t>(*text)) return *whole;
    double number = Number(std::nan(""));
    return std::abs(number) < 9e18 ? static_cast<int64_t>(number) : otherwise;
}

double Json::Number(double otherwise) const {
    if (auto decimal = std::get_if<double>(&held)) return *decimal;
    if (auto whole = std::get_if<int64_t>(&held)) return static_cast<double>(*whole);
    if (auto text = std::get_if<std::string>(&held)) return NumberIn<double>(*text).value_or(otherwise);
    return otherwise;
}

bool Json::Bool(bool otherwise) const {
    auto found = std::get_if<bool>(&held);
    return found ? *found : otherwise;
}

std::string Json::Text(const std::string& otherwise) const {
    if (auto text = std::get_if<std::string>(&held)) return *text;
    return IsNull() ? otherwise : Write();
}

const Json& Json::operator[](std::string_view key) const& {
    for (auto& [name, item] : Fields())
        if (name == key) return item;
    return none;
}

const Json& Json::operator[](size_t index) const& { return index < Items().size() ? Items()[index] : none; }

Json& Json::Set(const std::string& key, Json to) {
    if (!IsObject()) held = Object();
    auto& object = std::get<Object>(held);
    for (auto& [name, item] : object)
        if (name == key) return item = std::move(to);
    return object.emplace_back(key, std::move(to)).second;
}

const Json::List& Json::Items() const& {
    static const List empty;
    auto list = std::get_if<List>(&held);
    return list ? *list : empty;
}

const Json::Object& Json::Fields() const& {
    static const Object empty;
    auto object = std::get_if<Object>(&held);
    return object ? *object : empty;
}
