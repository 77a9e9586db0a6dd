#include "platform/base/Json.h"

#include <charconv>
#include <nlohmann/json.hpp>

namespace {
using Library = nlohmann::json;

// Builds Json values directly from parser events, without an intermediate tree: a saved game has more than a thousand keys.
class Reader : public nlohmann::json_sax<Library> {
  public:
    Json Result() { return levels.front().items.empty() ? Json() : std::move(levels.front().items.front()); }

    bool null() override { return Add({}); }
    bool boolean(bool value) override { return Add(value); }
    bool number_integer(int64_t number) override { return Add(number); }
    bool number_unsigned(uint64_t number) override {
        return number > INT64_MAX ? Add(static_cast<double>(number)) : Add(static_cast<int64_t>(number));
    }
    bool number_float(double number, const std::string&) override { return Add(number); }
    bool string(std::string& text) override { return Add(std::move(text)); }
    bool binary(Library::binary_t&) override { return false; }

    bool start_object(size_t) override { return levels.push_back({.isObject = true}), true; }
    bool key(std::string& name) override { return levels.back().key = std::move(name), true; }
    bool end_object() override { return Close(std::move(levels.back().fields)); }
    bool start_array(size_t) override { return levels.push_back({}), true; }
    bool end_array() override { return Close(std::move(levels.back().items)); }
    bool parse_error(size_t, const std::string&, const Library::exception&) override { return false; }

  private:
    // Values nested deeper than this are dropped, so that hostile input cannot exhaust the stack.
    static constexpr size_t MaxDepth = 100;

    struct Level {
        bool isObject = false;
        Json::List items{};
        Json::Object fields{};
        std::string key{};
        std::unordered_map<std::string, size_t> indexes{};  // by key; the last duplicate wins
    };

    bool Add(Json value) {
        if (levels.size() > MaxDepth) return true;
        Level& level = levels.back();
        if (!level.isObject) return level.items.push_back(std::move(value)), true;
        auto [entry, isNew] = level.indexes.try_emplace(level.key, level.fields.size());
        if (isNew) level.fields.emplace_back(std::move(level.key), std::move(value));
        else level.fields[entry->second].second = std::move(value);
        return true;
    }
    bool Close(Json value) { return levels.pop_back(), Add(std::move(value)); }

    std::vector<Level> levels{1};  // the first level holds the result
};

template <class Number>
std::optional<Number> ParseNumber(const std::string& text) {
    Number number;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number))
        return {};  // "inf", "nan"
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
    std::string operator()(int64_t number) const { return std::to_string(number); }
    std::string operator()(const std::string& text) const {
        bool isPlain =
            std::ranges::all_of(text, [](char c) { return c >= ' ' && c <= '~' && c != '"' && c != '\\'; });
        return isPlain ? '"' + text + '"' : Escaped(text);
    }
    std::string operator()(const auto& other) const { return Escaped(other); }

    static std::string Escaped(const Library& value) {
        return value.dump(-1, ' ', false, Library::error_handler_t::replace);
    }
};

const Json nullValue;
}

Json Json::Parse(std::string_view text) {
    Reader reader;
    return Library::sax_parse(text, &reader) ? reader.Result() : Json();
}

std::string Json::Write() const { return std::visit(Writer{}, held); }

int64_t Json::Int(int64_t fallback) const {
    if (auto whole = std::get_if<int64_t>(&held)) return *whole;
    if (auto text = std::get_if<std::string>(&held))
        if (auto whole = ParseNumber<int64_t>(*text)) return *whole;
    double number = Number(std::nan(""));
    return std::abs(number) < 9e18 ? static_cast<int64_t>(number) : fallback;
}

double Json::Number(double fallback) const {
    if (auto decimal = std::get_if<double>(&held)) return *decimal;
    if (auto whole = std::get_if<int64_t>(&held)) return static_cast<double>(*whole);
    if (auto text = std::get_if<std::string>(&held)) return ParseNumber<double>(*text).value_or(fallback);
    return fallback;
}

bool Json::Bool(bool fallback) const {
    auto found = std::get_if<bool>(&held);
    return found ? *found : fallback;
}

std::string Json::Text(const std::string& fallback) const {
    if (auto text = std::get_if<std::string>(&held)) return *text;
    return IsNull() ? fallback : Write();
}

const Json& Json::operator[](std::string_view key) const& {
    for (auto& [name, item] : Fields())
        if (name == key) return item;
    return nullValue;
}

const Json& Json::operator[](size_t index) const& {
    return index < Items().size() ? Items()[index] : nullValue;
}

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
