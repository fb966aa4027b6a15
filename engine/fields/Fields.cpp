/*
 * Moves values into and between members known only by a Slot, that is an address and a Type whose
 * function pointers do the typed work. Both setFromText and copyValue switch on the kind and call
 * themselves for the values inside; text reaches only optional values and lists, while copying
 * also walks maps and records. A text that fails can leave its target changed, because containers
 * are cleared or filled before their text is read.
 */
#include "engine/fields/Fields.h"

#include <charconv>
#include <stdexcept>

namespace engine {
namespace detail {

bool parseWhole(std::string_view text, std::int64_t& out) {
  // from_chars accepts a minus sign but no plus sign, so "+5" must lose its first character.
  if (text.starts_with('+')) text.remove_prefix(1);
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), out);
  // The whole text must be used up: "12x" yields 12 but stops before the x, so the result is
  // false.
  return error == std::errc() && end == text.data() + text.size();
}

void appendSlots(Slots& slots, std::string_view names, const Slot* members, std::size_t count) {
  for (std::size_t i = 0; i < count; ++i) {
    // With "id, name" the first round finds the comma at 2 and takes "id", then drops the comma
    // and the space. The last name has no comma, so min() takes the rest. Slots keep views into
    // this text, which must therefore outlive them.
    const std::size_t comma = std::min(names.find(','), names.size());
    slots.push_back({names.substr(0, comma), members[i].at, members[i].type});
    names.remove_prefix(comma);
    while (!names.empty() && (names.front() == ',' || names.front() == ' ')) names.remove_prefix(1);
  }
  if (!names.empty()) throw std::logic_error("more field names than members: " + std::string(names));
}

}  // namespace detail

namespace {

bool setReal(const Slot& slot, std::string_view text) {
  double value = 0;
  if (text.starts_with('+')) text.remove_prefix(1);
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  slot.type->setReal(slot.at, value);
  return true;
}

bool setList(const Slot& slot, std::string_view text) {
  slot.type->clear(slot.at);
  // An empty text gives an empty list, and "1,2," gives two elements because nothing is left after
  // the last comma. In "1,,2" the middle value is empty, which a number type rejects.
  while (!text.empty()) {
    const std::size_t end = std::min(text.find(','), text.size());
    std::string_view value = text.substr(0, end);
    while (value.starts_with(' ')) value.remove_prefix(1);
    while (value.ends_with(' ')) value.remove_suffix(1);
    if (!setFromText({slot.name, slot.type->append(slot.at), slot.type->element}, value)) return false;
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return true;
}

}  // namespace

bool setFromText(const Slot& slot, std::string_view text) {
  const Type& type = *slot.type;
  switch (type.kind) {
    case Type::Kind::truth:
      if (text != "true" && text != "false" && text != "1" && text != "0") return false;
      return type.setWhole(slot.at, text == "true" || text == "1");
    case Type::Kind::whole: {
      // Names come first for an enumeration; a text that is none of them may still be its number.
      if (type.parse && type.parse(slot.at, text)) return true;
      std::int64_t value = 0;
      return detail::parseWhole(text, value) && type.setWhole(slot.at, value);
    }
    case Type::Kind::real:
      return setReal(slot, text);
    case Type::Kind::text:
      *static_cast<std::string*>(slot.at) = text;
      return true;
    case Type::Kind::maybe:
      return setFromText({slot.name, type.fill(slot.at), type.element}, text);
    case Type::Kind::list:
      return setList(slot, text);
    case Type::Kind::special:
      return type.parse && type.parse(slot.at, text);
    case Type::Kind::map:
    case Type::Kind::record:
      return false;
  }
  return false;
}

void copyValue(const Type& type, void* to, void* from, const Copies& copies) {
  struct Target {
    const Type& type;
    void* at;
    const Copies& copies;
  } target{type, to, copies};
  switch (type.kind) {
    case Type::Kind::truth:
    case Type::Kind::whole:
      type.setWhole(to, type.whole(from));
      break;
    case Type::Kind::real:
      type.setReal(to, type.real(from));
      break;
    case Type::Kind::text:
      *static_cast<std::string*>(to) = *static_cast<const std::string*>(from);
      break;
    case Type::Kind::maybe:
      type.clear(to);
      if (void* held = type.held(from)) copyValue(*type.element, type.fill(to), held, copies);
      break;
    case Type::Kind::list:
    case Type::Kind::map:
      type.clear(to);
      type.each(from, &target, [](void* context, const std::string& key, void* value) {
        const Target& into = *static_cast<Target*>(context);
        // Only a map has entry, so its absence marks a list, whose keys are empty and whose values
        // keep their order through append.
        void* place = into.type.entry ? into.type.entry(into.at, key) : into.type.append(into.at);
        copyValue(*into.type.element, place, value, into.copies);
      });
      break;
    case Type::Kind::record: {
      Slots targets, sources;
      type.fields(to, targets);
      type.fields(from, sources);
      // Both lists come from the same fields function, so equal indexes mean the same member.
      for (std::size_t i = 0; i < targets.size(); ++i)
        copyValue(*targets[i].type, targets[i].at, sources[i].at, copies);
      break;
    }
    case Type::Kind::special:
      type.copy(to, from, copies);
      break;
  }
}

}  // namespace engine
