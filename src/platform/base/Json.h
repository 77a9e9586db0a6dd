// JSON that may be damaged or unexpected, such as server responses, downloads and saved games. Reading never fails:
// missing values and values that can't be converted return the caller's fallback.
//
//     Json response = Json::Parse(body);
//     if (response["status"].Text() == "success") userId = response["data"]["user_id"].Int();
//
// Objects keep the order of their fields. 3 stays an integer and 3.0 a floating-point number, even after parsing
// and serializing.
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
    Json(bool value) : content(value) {}
    Json(int number) : content(int64_t{number}) {}
    Json(int64_t number) : content(number) {}
    Json(double number) : content(number) {}
    Json(const char* text) : content(std::string(text)) {}
    Json(std::string text) : content(std::move(text)) {}
    Json(List list) : content(std::move(list)) {}
    Json(Object object) : content(std::move(object)) {}

    static Json Parse(std::string_view text);  // null if it is not valid JSON
    std::string Serialize() const;             // on a single line

    bool IsNull() const { return Is<std::monostate>(); }
    bool IsInteger() const { return Is<int64_t>(); }
    bool IsFloat() const { return Is<double>(); }
    bool IsObject() const { return Is<Object>(); }

    // Int and Number also read numbers from strings such as "12". Int drops any fraction: 2.7 gives 2.
    int64_t Int(int64_t fallback = 0) const;
    double Number(double fallback = 0) const;
    bool Bool(bool fallback = false) const;
    // Returns strings as they are, the fallback for null, and all other values as JSON: 12, true, [1,2].
    std::string Text(const std::string& fallback = "") const;

    const Json& operator[](std::string_view key) const&;  // null if missing
    const Json& operator[](size_t index) const&;          // list item; null if out of range
    // On a temporary, [], Items and Fields return copies, so that loops are safe:
    // for (auto& item : Json::Parse(text).Items())
    Json operator[](std::string_view key) && { return std::as_const(*this)[key]; }
    Json operator[](size_t index) && { return std::as_const(*this)[index]; }
    // Turns this into an object if it isn't one. Returns the stored value, not this object.
    Json& Set(const std::string& key, Json value);
    const List& Items() const&;     // empty unless this is a list
    const Object& Fields() const&;  // empty unless this is an object
    List Items() && { return std::as_const(*this).Items(); }
    Object Fields() && { return std::as_const(*this).Fields(); }

    friend bool operator==(const Json&, const Json&) = default;

  private:
    template <class T>
    bool Is() const {
        return std::holds_alternative<T>(content);
    }
    std::variant<std::monostate, bool, int64_t, double, std::string, List, Object> content;
};
