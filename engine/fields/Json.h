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

// The text is no JSON, or a value has not the type that a record's member wants. Says where.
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

  // The value as that type; throws JsonError when it is another one.
  bool truth() const;
  std::int64_t whole() const;  // a real number is cut to its whole part
  double real() const;
  const std::string& text() const;
  const List& list() const;
  const Object& object() const;
  List& list();
  Object& object();

  // A member of an object: null when this is no object or lacks it.
  const Json* find(std::string_view name) const;
  const Json& operator[](std::string_view name) const;  // a null value when missing
  Json& set(std::string name, Json value);              // makes an object of a null value; returns this

  friend bool operator==(const Json& a, const Json& b) { return a.value_ == b.value_; }

 private:
  std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Object> value_;
};

// Fills a record's members by name: missing members keep their value, unknown ones are ignored, null empties
// what may be absent and leaves the rest. Numbers go into any number type, enumerations are numbers, a map's
// keys are texts. Throws JsonError naming the place ("members[2].level: not a whole number").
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

// A raw JSON value may itself be a member.
template <>
struct TextForm<Json> {
  static bool parse(Json& value, std::string_view text);
  static std::string print(const Json& value) { return value.dump(); }
};

}  // namespace engine
