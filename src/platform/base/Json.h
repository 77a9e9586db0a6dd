// JSON from outside: answers of servers, downloaded files. Reading never fails: what is missing or of another
// kind gives the caller's default, so a strange answer cannot break the game.
//
//     Json answer = Json::Parse(body);
//     if (answer["status"].Text() == "success") userId = answer["data"]["user_id"].Int();
//
// Objects keep their order, and 3 stays a whole number while 3.0 is a decimal one.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

class Json {
  public:
    using List = std::vector<Json>;
    using Object = std::vector<std::pair<std::string, Json>>;

    Json() = default;  // null
    Json(bool value) : held(value) {}
    Json(int number) : held(int64_t{number}) {}
    Json(int64_t number) : held(number) {}
    Json(double number) : held(number) {}
    Json(const char* text) : held(std::string(text)) {}
    Json(std::string text) : held(std::move(text)) {}
    Json(List list) : held(std::move(list)) {}
    Json(Object object) : held(std::move(object)) {}

    static Json Parse(std::string_view text);  // null if it is no JSON
    std::string Write() const;                 // in one line

    bool IsNull() const { return Is<std::monostate>(); }
    bool IsWhole() const { return Is<int64_t>(); }
    bool IsDecimal() const { return Is<double>(); }
    bool IsObject() const { return Is<Object>(); }

    // Numbers are read from numbers and from texts that hold one: servers mix them up.
    int64_t Int(int64_t otherwise = 0) const;
    double Number(double otherwise = 0) const;
    bool Bool(bool otherwise = false) const;
    std::string Text(const std::string& otherwise = "") const;  // a text as it is, anything but null as Write has it

    const Json& operator[](std::string_view key) const&;  // null if there is none
    const Json& operator[](size_t index) const&;          // of a list
    Json operator[](std::string_view key) && { return std::as_const(*this)[key]; }
    Json operator[](size_t index) && { return std::as_const(*this)[index]; }
    Json& Set(const std::string& key, Json to);  // makes this an object if it is none
    const List& Items() const&;                  // empty unless this is a list
    const Object& Fields() const&;               // empty unless this is an object
    // For loops over what was just parsed: for (auto& one : Json::Parse(text).Items())
    List Items() && { return std::as_const(*this).Items(); }
    Object Fields() && { return std::as_const(*this).Fields(); }

    friend bool operator==(const Json&, const Json&) = default;

  private:
    template <class Kind>
    bool Is() const {
        return std::holds_alternative<Kind>(held);
    }
    std::variant<std::monostate, bool, int64_t, double, std::string, List, Object> held;
};
