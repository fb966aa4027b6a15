#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/fields/Fields.h"
#include "engine/fields/OrderedMap.h"

namespace engine {

// Thrown when a text is not JSON, or when a value has a different type than the record's member. The message
// says where.
struct JsonError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A JSON value. Objects keep the order of their members; whole numbers keep all 64 bits.
class Json {
 public:
  using List = std::vector<Json>;
  using Object = OrderedMap<std::string, Json>;

  Json() = default;
  Json(std::nullptr_t) {}
  Json(bool value) : value_(value) {}
  template <class T>
  requires(std::is_integral_v<T> && !std::is_same_v<T, bool>) Json(T value)
      : value_(static_cast<std::int64_t>(value)) {}
  Json(double value) : value_(value) {}
  Json(const char* value) : value_(std::string(value)) {}
  Json(std::string_view value) : value_(std::string(value)) {}
  Json(std::string value) : value_(std::move(value)) {}
  Json(List value) : value_(std::move(value)) {}
  Json(Object value) : value_(std::move(value)) {}

  static Json parse(std::string_view text);  // throws JsonError
  std::string dump() const;

  bool isNull() const { return std::holds_alternative<std::monostate>(value_); }
  bool isBool() const { return std::holds_alternative<bool>(value_); }
  bool isWhole() const { return std::holds_alternative<std::int64_t>(value_); }
  bool isNumber() const { return isWhole() || std::holds_alternative<double>(value_); }
  bool isText() const { return std::holds_alternative<std::string>(value_); }
  bool isList() const { return std::holds_alternative<List>(value_); }
  bool isObject() const { return std::holds_alternative<Object>(value_); }

  // These return the value as the named type, and throw JsonError when the value has another type.
  bool truth() const;
  std::int64_t whole() const;  // a real number is cut to its whole part
  double real() const;
  const std::string& text() const;
  const List& list() const;
  const Object& object() const;
  List& list();
  Object& object();

  // Finds a member of an object. Null when the member is missing or this value is not an object.
  const Json* find(std::string_view name) const;
  const Json& operator[](std::string_view name) const;  // a null value when missing
  // Turns a null value into an object first; returns this.
  Json& set(std::string name, Json value);

  friend bool operator==(const Json& a, const Json& b) { return a.value_ == b.value_; }

 private:
  std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Object> value_;
};

// Fills a record's members by name. Missing members keep their value, unknown ones are ignored. Null clears
// optional values, lists and maps and leaves all other members as they are. Any number fits any number type,
// enumerations are numbers, and the keys of a map are texts. Throws JsonError with the place
// ("members[2].level: not a whole number").
void readJson(const Json& json, void* record, const Type& type);
Json writeJson(const void* record, const Type& type);

template <class T>
void fromJson(const Json& json, T& record) {
  readJson(json, &record, *typeOf<T>());
}
template <class T>
T fromJson(const Json& json) {
  T record{};
  fromJson(json, record);
  return record;
}
template <class T>
Json toJson(const T& record) {
  return writeJson(&record, *typeOf<T>());
}

// Lets a record have a member that is raw JSON.
template <>
struct TextForm<Json> {
  static bool parse(Json& value, std::string_view text);
  static std::string print(const Json& value) { return value.dump(); }
};

}  // namespace engine
