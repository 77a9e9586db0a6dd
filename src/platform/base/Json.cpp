#include "platform/base/Json.h"

#include <charconv>
#include <nlohmann/json.hpp>

namespace {
using Library = nlohmann::json;

// Builds Json values directly from parser events, without an intermediate tree: a saved game has more than a thousand keys.
class Reader : public nlohmann::json_sax<Library> {
  public:
    Json Whole() { return open.front().items.empty() ? Json() : std::move(open.front().items.front()); }

    bool null() override { return Add({}); }
    bool boolean(bool value) override { return Add(value); }
    bool number_integer(int64_t number) override { return Add(number); }
    bool number_unsigned(uint64_t number) override {
        return number > INT64_MAX ? Add(static_cast<double>(number)) : Add(static_cast<int64_t>(number));
    }
    bool number_float(double number, const std::string&) override { return Add(number); }
    bool string(std::string& text) override { return Add(std::move(text)); }
    bool binary(Library::binary_t&) override { return false; }

    bool start_object(size_t) override { return open.push_back({.isObject = true}), true; }
    bool key(std::string& name) override { return open.back().key = std::move(name), true; }
    bool end_object() override { return Close(std::move(open.back().fields)); }
    bool start_array(size_t) override { return open.push_back({}), true; }
    bool end_array() override { return Close(std::move(open.back().items)); }
    bool parse_error(size_t, const std::string&, const Library::exception&) override { return false; }

  private:
    // Values nested deeper than this are dropped, so that hostile input cannot exhaust the stack.
    static constexpr size_t Deepest = 100;

    struct Level {
        bool isObject = false;
        Json::List items{};
        Json::Object fields{};
        std::string key{};
        std::unordered_map<std::string, size_t> places{};  // by key; the last duplicate wins
    };

    bool Add(Json value) {
        if (open.size() > Deepest) return true;
        Level& level = open.back();
        if (!level.isObject) return level.items.push_back(std::move(value)), true;
        auto [place, isNew] = level.places.try_emplace(level.key, level.fields.size());
        if (isNew) level.fields.emplace_back(std::move(level.key), std::move(value));
        else level.fields[place->second].second = std::move(value);
        return true;
    }
    bool Close(Json value) { return open.pop_back(), Add(std::move(value)); }

    std::vector<Level> open{1};  // the first level holds the result
};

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

const Json none;
}

Json Json::Parse(std::string_view text) {
    Reader reader;
    return Library::sax_parse(text, &reader) ? reader.Whole() : Json();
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
