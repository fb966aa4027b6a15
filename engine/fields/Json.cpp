/*
 * Turns JSON text into Json values and back, and moves those values into and out of C++ objects
 * through their Type descriptions. Json::parse lets the library's parser send events to Builder,
 * which grows the tree in place; dump writes a tree by recursion. For objects, read and writeJson
 * mirror each other: both switch on the kind, recurse into elements and fields, and treat a raw
 * Json member as a value to copy whole. Errors travel as JsonError, and read carries a path along
 * so that its own messages name the place.
 */
#include "engine/fields/Json.h"

#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

// Builds Json values from the parser's events.
class Builder : public nlohmann::json_sax<nlohmann::json> {
 public:
  Json root;
  std::string error;

  bool null() override { return put(Json()); }
  bool boolean(bool value) override { return put(value); }
  bool number_integer(std::int64_t value) override { return put(value); }
  bool number_unsigned(std::uint64_t value) override {
    // Whole numbers are stored signed, so one above 9223372036854775807 does not fit and is kept
    // as a double, with the rounding that brings.
    if (value <= static_cast<std::uint64_t>(std::numeric_limits<std::int64_t>::max()))
      return put(static_cast<std::int64_t>(value));
    return put(static_cast<double>(value));
  }
  bool number_float(double value, const std::string&) override { return put(value); }
  bool string(std::string& value) override { return put(std::move(value)); }
  bool binary(nlohmann::json::binary_t&) override { return false; }
  bool start_object(std::size_t) override { return open(Json(Json::Object())); }
  bool start_array(std::size_t) override { return open(Json(Json::List())); }
  bool key(std::string& value) override {
    // One key is enough for any depth: place() uses it as soon as the member's value starts,
    // before a nested object can overwrite it.
    key_ = std::move(value);
    return true;
  }
  bool end_object() override { return close(); }
  bool end_array() override { return close(); }
  bool parse_error(std::size_t position, const std::string&, const nlohmann::detail::exception&) override {
    error = "not JSON at byte " + std::to_string(position);
    return false;
  }

 private:
  // Stores a value in the innermost open container, or as the root, and returns its final address.
  // The pointers in open_ stay valid because new values go only into the innermost container, so
  // no outer one grows while a child of it is open.
  Json* place(Json value) {
    if (open_.empty()) return &(root = std::move(value));
    Json& parent = *open_.back();
    if (parent.isList()) return &parent.list().emplace_back(std::move(value));
    return &parent.object().insert_or_assign(key_, std::move(value));
  }
  // The address is never null, so it converts to true and tells the parser to go on.
  bool put(Json value) { return place(std::move(value)); }
  bool open(Json value) {
    // The 201st nested container still opens, as 200 are open then; the next one is refused.
    // Returning false stops the parser, and the message set here replaces the plain "not JSON" in
    // Json::parse.
    if (open_.size() > 200) {
      error = "nested too deeply";
      return false;
    }
    open_.push_back(place(std::move(value)));
    return true;
  }
  bool close() {
    open_.pop_back();
    return true;
  }

  std::vector<Json*> open_;
  std::string key_;
};

void writeText(std::string& out, const std::string& text) {
  // The library escapes the text and adds the quotes. With the replace handler, invalid UTF-8
  // becomes the replacement character instead of an exception.
  out += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

[[noreturn]] void wrong(const std::string& path, const char* what) {
  throw JsonError((path.empty() ? "value" : path) + ": " + what);
}

void read(const Json& json, void* at, const Type& type, const std::string& path) {
  using Kind = Type::Kind;
  // Special types come before the null check because a raw Json member must take null as its
  // value. Its parse function identifies it; other special types leave their member alone on null
  // and otherwise need a text that they can parse.
  if (type.kind == Kind::special) {
    if (type.parse == typeOf<Json>()->parse)
      *static_cast<Json*>(at) = json;
    else if (!json.isNull() && !(json.isText() && type.parse && type.parse(at, json.text())))
      wrong(path, "not in the form of its type");
    return;
  }
  if (json.isNull()) {
    // Only optional values, lists and maps have clear, so null leaves numbers, texts and records
    // unchanged.
    if (type.clear) type.clear(at);
    return;
  }
  switch (type.kind) {
    case Kind::truth:
      if (!json.isBool() && !json.isNumber()) wrong(path, "not true or false");
      // Numbers count as truth values too: 0 is false, and 0.5 is true.
      type.setWhole(at, json.isBool() ? json.truth() : json.real() != 0);
      return;
    case Kind::whole:
      if (!json.isNumber()) wrong(path, "not a whole number");
      // A real number is cut first, so 2.9 is stored as 2. The member's own type then decides the
      // range: 300 does not fit an 8-bit integer and throws.
      if (!type.setWhole(at, json.whole())) wrong(path, "out of range");
      return;
    case Kind::real:
      if (!json.isNumber()) wrong(path, "not a number");
      type.setReal(at, json.real());
      return;
    case Kind::text:
      if (!json.isText()) wrong(path, "not a text");
      *static_cast<std::string*>(at) = json.text();
      return;
    case Kind::maybe:
      read(json, type.fill(at), *type.element, path);
      return;
    case Kind::list: {
      if (!json.isList()) wrong(path, "not a list");
      type.clear(at);
      std::size_t index = 0;
      for (const Json& value : json.list()) {
        // For the third member this makes "members[2]", and the record below it adds ".level" to
        // that.
        const std::string place = path + "[" + std::to_string(index++) + "]";
        read(value, type.append(at), *type.element, place);
      }
      return;
    }
    case Kind::map:
      if (!json.isObject()) wrong(path, "not an object");
      type.clear(at);
      for (const auto& [key, value] : json.object()) {
        const std::string place = path.empty() ? key : path + "." + key;
        void* entry = type.entry(at, key);
        // A map with text keys accepts every key; only number keys can fail here, by not parsing
        // or not fitting.
        if (!entry) wrong(place, "a key that is no number");
        read(value, entry, *type.element, place);
      }
      return;
    case Kind::record: {
      if (!json.isObject()) wrong(path, "not an object");
      Slots slots;
      type.fields(at, slots);
      for (const Slot& slot : slots)
        if (const Json* value = json.find(slot.name))
          read(*value, slot.at, *slot.type,
               path.empty() ? std::string(slot.name) : path + "." + std::string(slot.name));
      return;
    }
    case Kind::special:
      return;
  }
}

}  // namespace

Json Json::parse(std::string_view text) {
  Builder builder;
  if (!nlohmann::json::sax_parse(text.begin(), text.end(), &builder))
    throw JsonError(builder.error.empty() ? "not JSON" : builder.error);
  return std::move(builder.root);
}

std::string Json::dump() const {
  std::string out;
  if (isNull()) {
    out = "null";
  } else if (isBool()) {
    out = truth() ? "true" : "false";
  } else if (isWhole()) {
    out = std::to_string(whole());
  } else if (isNumber()) {
    // The library writes 2.0 with its decimal point, so it reads back as a real number, and writes
    // NaN and infinity as null.
    out = nlohmann::json(real()).dump();
  } else if (isText()) {
    writeText(out, text());
  } else if (isList()) {
    out = "[";
    for (const Json& value : list()) {
      // Anything beyond the opening bracket means that a value was already written, so the comma
      // comes before each value but the first.
      if (out.size() > 1) out += ',';
      out += value.dump();
    }
    out += ']';
  } else {
    out = "{";
    for (const auto& [key, value] : object()) {
      if (out.size() > 1) out += ',';
      writeText(out, key);
      out += ':';
      out += value.dump();
    }
    out += '}';
  }
  return out;
}

bool Json::truth() const {
  if (const bool* value = std::get_if<bool>(&value_)) return *value;
  throw JsonError("not true or false");
}
std::int64_t Json::whole() const {
  if (const std::int64_t* value = std::get_if<std::int64_t>(&value_)) return *value;
  const double number = real();
  // The limit lies just under 2 to the power 63, so the cast below cannot overflow. The negated
  // comparison also catches NaN, for which every comparison is false.
  if (!(std::abs(number) < 9.2e18)) throw JsonError("number out of range");
  return static_cast<std::int64_t>(number);
}
double Json::real() const {
  if (const double* value = std::get_if<double>(&value_)) return *value;
  if (const std::int64_t* value = std::get_if<std::int64_t>(&value_)) return static_cast<double>(*value);
  throw JsonError("not a number");
}
const std::string& Json::text() const {
  if (const std::string* value = std::get_if<std::string>(&value_)) return *value;
  throw JsonError("not a text");
}
const Json::List& Json::list() const {
  if (const List* value = std::get_if<List>(&value_)) return *value;
  throw JsonError("not a list");
}
const Json::Object& Json::object() const {
  if (const Object* value = std::get_if<Object>(&value_)) return *value;
  throw JsonError("not an object");
}
// as_const selects the const overload, which does the check and throws; without it this function
// would call itself forever.
Json::List& Json::list() { return const_cast<List&>(std::as_const(*this).list()); }
Json::Object& Json::object() { return const_cast<Object&>(std::as_const(*this).object()); }

const Json* Json::find(std::string_view name) const {
  const Object* members = std::get_if<Object>(&value_);
  return members ? members->get(std::string(name)) : nullptr;
}
const Json& Json::operator[](std::string_view name) const {
  // Static, so the returned reference stays valid. Lookups can be chained: when "a" is missing,
  // json["a"]["b"] looks in this null value and gives null again.
  static const Json missing;
  const Json* value = find(name);
  return value ? *value : missing;
}
Json& Json::set(std::string name, Json value) {
  // Any other value that is not an object makes object() throw.
  if (isNull()) value_ = Object();
  object().insert_or_assign(name, std::move(value));
  return *this;
}

bool TextForm<Json>::parse(Json& value, std::string_view text) {
  try {
    // Json::parse throws before the assignment, so a bad text leaves the old value in place.
    value = Json::parse(text);
    return true;
  } catch (const JsonError&) {
    return false;
  }
}

void readJson(const Json& json, void* record, const Type& type) { read(json, record, type, ""); }

Json writeJson(const void* record, const Type& type) {
  // The functions in Type take mutable pointers because they serve readers too; here they are used
  // only to look.
  void* at = const_cast<void*>(record);
  switch (type.kind) {
    case Type::Kind::truth:
      // The comparison makes a bool; the plain integer would be written as 1 or 0.
      return type.whole(at) != 0;
    case Type::Kind::whole:
      return type.whole(at);
    case Type::Kind::real:
      return type.real(at);
    case Type::Kind::text:
      return *static_cast<const std::string*>(record);
    case Type::Kind::maybe: {
      const void* held = type.held(at);
      return held ? writeJson(held, *type.element) : Json();
    }
    case Type::Kind::list: {
      // Visit is a plain function pointer, so the lambda cannot capture; the growing list and the
      // element type reach it through this struct.
      struct Context {
        Json::List values;
        const Type* element;
      } context{{}, type.element};
      type.each(at, &context, [](void* to, const std::string&, void* value) {
        auto& list = *static_cast<Context*>(to);
        list.values.push_back(writeJson(value, *list.element));
      });
      return std::move(context.values);
    }
    case Type::Kind::map: {
      struct Context {
        Json::Object values;
        const Type* element;
      } context{{}, type.element};
      type.each(at, &context, [](void* to, const std::string& key, void* value) {
        auto& map = *static_cast<Context*>(to);
        map.values.insert_or_assign(key, writeJson(value, *map.element));
      });
      return std::move(context.values);
    }
    case Type::Kind::record: {
      Slots slots;
      type.fields(at, slots);
      Json::Object values;
      for (const Slot& slot : slots)
        values.insert_or_assign(std::string(slot.name), writeJson(slot.at, *slot.type));
      return values;
    }
    case Type::Kind::special:
      if (type.parse == typeOf<Json>()->parse) return *static_cast<const Json*>(record);
      // A bound type has no print and becomes null, which read() accepts and ignores.
      return type.print ? Json(type.print(record)) : Json();
  }
  return {};
}

}  // namespace engine
