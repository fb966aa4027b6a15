#pragma once
#include <concepts>
#include <cstdint>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/fields/OrderedMap.h"

// One description of a class's members, written once, serves every reader and writer: templates, JSON,
// master tables, local saves and test output. A class lists its members:
//
//   struct Card { int id = 0; std::string name; std::vector<int> costs; FIELDS(id, name, costs) };
//   struct Boss : Card { float rage = 0; FIELDS_OF(Card, rage) };        // the base's members first
//   struct Odd { int kind = 0; FIELDS_AS("type, value", kind, value) };  // names that differ
//
// Readers get type-erased slots and are ordinary functions, never templates.
namespace engine {

struct Type;

// One member of one object.
struct Slot {
  std::string_view name;
  void* at;
  const Type* type;
};
using Slots = std::vector<Slot>;

// When objects are copied: maps each original to its copy, so that references between the originals can
// become references between the copies.
using Copies = std::unordered_map<const void*, void*>;

// What a reader may do with a member of one type. Only the operations that fit its kind are set; the others
// are null.
struct Type {
  enum class Kind {
    truth,    // bool
    whole,    // integers and enumerations
    real,     // float, double
    text,     // std::string
    maybe,    // std::optional, std::shared_ptr: a value that may be absent
    list,     // std::vector
    map,      // OrderedMap with text or whole-number keys
    record,   // a class with FIELDS
    special,  // has its own text form (TextForm), or is bound to an object of the template (Bound)
  };
  Kind kind;

  std::int64_t (*whole)(const void*) = nullptr;
  bool (*setWhole)(void*, std::int64_t) = nullptr;  // false when the value does not fit
  double (*real)(const void*) = nullptr;
  void (*setReal)(void*, double) = nullptr;

  const Type* element = nullptr;                // the type of the values in a maybe, list or map
  void* (*held)(void*) = nullptr;               // maybe: the value inside, or null
  void* (*fill)(void*) = nullptr;               // maybe: puts a new value inside
  void (*clear)(void*) = nullptr;               // maybe, list, map
  void* (*append)(void*) = nullptr;             // list: adds a new last element
  std::size_t (*count)(const void*) = nullptr;  // list and map
  // Map: the entry, made if missing; null when the text is no valid key.
  void* (*entry)(void*, std::string_view key) = nullptr;
  using Visit = void (*)(void* context, const std::string& key, void* value);
  void (*each)(void*, void* context, Visit visit) = nullptr;  // list (with empty keys) and map

  void (*fields)(void*, Slots&) = nullptr;  // record

  bool (*parse)(void*, std::string_view) = nullptr;  // special, and enumerations with names
  std::string (*print)(const void*) = nullptr;
  // Special: owner is the engine::Object of the component.
  void (*bind)(void*, void* owner, std::string_view) = nullptr;
  void (*copy)(void* to, const void* from, const Copies&) = nullptr;  // special

  std::string_view name = {};  // the class's name with its namespace: "Orvane::MonsterInfo"
};

// Specialise this for a type with a text form: static bool parse(T&, std::string_view); static std::string
// print(const T&).
template <class T>
struct TextForm;
// Specialise this for a type whose value a template binds to an object: static void bind(T&, Object& owner,
// std::string_view), which throws with the reason. Add static void copy(T& to, const T& from, const Copies&)
// when copying an object takes more than an assignment.
template <class T>
struct Bound;

template <class T>
const Type* typeOf();

namespace detail {

bool parseWhole(std::string_view text, std::int64_t& out);

template <class T>
struct Maybe : std::false_type {};
template <class T>
struct Maybe<std::optional<T>> : std::true_type {
  using Value = T;
  static void* fill(void* at) { return &static_cast<std::optional<T>*>(at)->emplace(); }
  static void* held(void* at) {
    auto& value = *static_cast<std::optional<T>*>(at);
    return value ? &*value : nullptr;
  }
};
template <class T>
struct Maybe<std::shared_ptr<T>> : std::true_type {
  using Value = std::remove_const_t<T>;
  static void* fill(void* at) {
    auto made = std::make_shared<Value>();
    *static_cast<std::shared_ptr<T>*>(at) = made;
    return made.get();
  }
  static void* held(void* at) { return const_cast<Value*>(static_cast<std::shared_ptr<T>*>(at)->get()); }
};
template <class T>
struct List : std::false_type {};
template <class T>
struct List<std::vector<T>> : std::true_type {
  using Value = T;
};
template <class T>
struct Map : std::false_type {};
template <class K, class V>
struct Map<OrderedMap<K, V>> : std::true_type {
  using Key = K;
  using Value = V;
};

template <class T>
concept HasTextForm = requires(T& value) {
  TextForm<T>::parse(value, std::string_view());
};
template <class T>
concept IsBound = requires {
  &Bound<T>::bind;
};
template <class T>
concept IsRecord = requires(T& value, Slots& slots) {
  value.fields(slots);
};

template <class T>
Type describe() {
  if constexpr (std::is_same_v<T, bool>) {
    Type type{Type::Kind::truth};
    type.whole = [](const void* at) -> std::int64_t { return *static_cast<const bool*>(at); };
    type.setWhole = [](void* at, std::int64_t value) { return *static_cast<bool*>(at) = value != 0, true; };
    return type;
  } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
    Type type{Type::Kind::whole};
    type.whole = [](const void* at) { return static_cast<std::int64_t>(*static_cast<const T*>(at)); };
    type.setWhole = [](void* at, std::int64_t value) {
      if constexpr (std::is_integral_v<T>)
        if (!std::in_range<T>(value)) return false;
      *static_cast<T*>(at) = static_cast<T>(value);
      return true;
    };
    if constexpr (HasTextForm<T>) {
      type.parse = [](void* at, std::string_view text) {
        return TextForm<T>::parse(*static_cast<T*>(at), text);
      };
      type.print = [](const void* at) { return TextForm<T>::print(*static_cast<const T*>(at)); };
    }
    return type;
  } else if constexpr (std::is_floating_point_v<T>) {
    Type type{Type::Kind::real};
    type.real = [](const void* at) { return static_cast<double>(*static_cast<const T*>(at)); };
    type.setReal = [](void* at, double value) { *static_cast<T*>(at) = static_cast<T>(value); };
    return type;
  } else if constexpr (std::is_same_v<T, std::string>) {
    return Type{Type::Kind::text};
  } else if constexpr (Maybe<T>::value) {
    Type type{Type::Kind::maybe};
    type.element = typeOf<typename Maybe<T>::Value>();
    type.fill = Maybe<T>::fill;
    type.held = Maybe<T>::held;
    type.clear = [](void* at) { static_cast<T*>(at)->reset(); };
    return type;
  } else if constexpr (List<T>::value) {
    Type type{Type::Kind::list};
    type.element = typeOf<typename List<T>::Value>();
    type.clear = [](void* at) { static_cast<T*>(at)->clear(); };
    type.append = [](void* at) -> void* { return &static_cast<T*>(at)->emplace_back(); };
    type.count = [](const void* at) { return static_cast<const T*>(at)->size(); };
    type.each = [](void* at, void* context, Type::Visit visit) {
      for (auto& value : *static_cast<T*>(at)) visit(context, {}, &value);
    };
    return type;
  } else if constexpr (Map<T>::value) {
    using K = typename Map<T>::Key;
    Type type{Type::Kind::map};
    type.element = typeOf<typename Map<T>::Value>();
    type.count = [](const void* at) { return static_cast<const T*>(at)->size(); };
    type.clear = [](void* at) { static_cast<T*>(at)->clear(); };
    type.entry = [](void* at, std::string_view text) -> void* {
      auto& map = *static_cast<T*>(at);
      if constexpr (std::is_same_v<K, std::string>) {
        return &map[std::string(text)];
      } else {
        std::int64_t key = 0;
        if (!parseWhole(text, key)) return nullptr;
        if constexpr (std::is_integral_v<K>)
          if (!std::in_range<K>(key)) return nullptr;
        return &map[static_cast<K>(key)];
      }
    };
    type.each = [](void* at, void* context, Type::Visit visit) {
      for (auto& [key, value] : *static_cast<T*>(at)) {
        if constexpr (std::is_same_v<K, std::string>)
          visit(context, key, &value);
        else
          visit(context, std::to_string(static_cast<std::int64_t>(key)), &value);
      }
    };
    return type;
  } else if constexpr (IsBound<T>) {
    Type type{Type::Kind::special};
    type.bind = [](void* at, void* owner, std::string_view text) {
      Bound<T>::bind(*static_cast<T*>(at), owner, text);
    };
    type.copy = [](void* to, const void* from, [[maybe_unused]] const Copies& copies) {
      if constexpr (requires { &Bound<T>::copy; })
        Bound<T>::copy(*static_cast<T*>(to), *static_cast<const T*>(from), copies);
      else
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    };
    return type;
  } else if constexpr (HasTextForm<T>) {
    Type type{Type::Kind::special};
    type.parse = [](void* at, std::string_view text) {
      return TextForm<T>::parse(*static_cast<T*>(at), text);
    };
    type.print = [](const void* at) { return TextForm<T>::print(*static_cast<const T*>(at)); };
    type.copy = [](void* to, const void* from, const Copies&) {
      *static_cast<T*>(to) = *static_cast<const T*>(from);
    };
    return type;
  } else {
    static_assert(IsRecord<T>, "a member's class needs FIELDS, a TextForm or a Bound");
    Type type{Type::Kind::record};
    type.fields = [](void* at, Slots& slots) { static_cast<T*>(at)->fields(slots); };
    return type;
  }
}

template <class T>
constexpr std::string_view nameOf() {
  std::string_view name = __PRETTY_FUNCTION__;  // "… [with T = Card; …]", "… [T = Card]"
  name.remove_prefix(name.find("T = ") + 4);
  return name.substr(0, name.find_first_of(";]"));
}

// Appends one slot for each member; `names` is the list as written in the source: "id, name, costs".
void appendSlots(Slots& slots, std::string_view names, const Slot* members, std::size_t count);

template <class... T>
void listFields(Slots& slots, std::string_view names, T&... member) {
  const Slot members[] = {
      {{}, const_cast<std::remove_const_t<T>*>(&member), typeOf<std::remove_const_t<T>>()}...};
  appendSlots(slots, names, members, sizeof...(T));
}

}  // namespace detail

template <class T>
const Type* typeOf() {
  static const Type type = [] {
    Type made = detail::describe<T>();
    made.name = detail::nameOf<T>();
    return made;
  }();
  return &type;
}

// The members of any record, in the order of its FIELDS.
template <class T>
Slots fieldsOf(T& record) {
  Slots slots;
  const_cast<std::remove_const_t<T>&>(record).fields(slots);
  return slots;
}

// Sets a member from text as written in tables and templates ("12", "0.5", "true", "warm gold"). Lists are
// separated by commas. Returns false when the text is not a value of the member's type.
bool setFromText(const Slot& slot, std::string_view text);

// Copies a value between two members of the same type.
void copyValue(const Type& type, void* to, void* from, const Copies& copies = {});

}  // namespace engine

#define FIELDS(...) \
  void fields(::engine::Slots& slots) { ::engine::detail::listFields(slots, #__VA_ARGS__, __VA_ARGS__); }
#define FIELDS_OF(Base, ...)                                        \
  void fields(::engine::Slots& slots) {                             \
    Base::fields(slots);                                            \
    ::engine::detail::listFields(slots, #__VA_ARGS__, __VA_ARGS__); \
  }
#define FIELDS_AS(names, ...) \
  void fields(::engine::Slots& slots) { ::engine::detail::listFields(slots, names, __VA_ARGS__); }
#define FIELDS_OF_AS(Base, names, ...)                       \
  void fields(::engine::Slots& slots) {                      \
    Base::fields(slots);                                     \
    ::engine::detail::listFields(slots, names, __VA_ARGS__); \
  }
