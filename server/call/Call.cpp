/*
 * Takes values out of the JSON that a call carries and throws a Refusal when one does not fit. The
 * free functions check any record; the methods of Call apply the same checks to its own parameter.
 * Lookups by name go through member(), which turns a missing name into null, so the type check
 * after it covers both cases. Two more functions measure and filter UTF-8 text.
 */
#include "server/call/Call.h"

#include <algorithm>
#include <bit>
#include <charconv>

namespace {

[[noreturn]] void refuse(const char* name, const char* what) {
  throw Refusal(Code::refused, std::string(name) + " " + what);
}

// Returns a reference either into the record or to one static null, so no lookup copies a value.
// The record must outlive the result.
const Json& member(const Json& record, const char* name) {
  static const Json nothing;
  if (!record.is_object()) return nothing;
  const auto found = record.find(name);
  return found == record.end() ? nothing : *found;
}

}  // namespace

// Both bounds are themselves allowed. The JSON type decides, not the value, so 2.0 is refused
// although it is whole.
std::int64_t numberOf(const Json& record, const char* name, std::int64_t least, std::int64_t most) {
  const Json& value = member(record, name);
  // An unsigned number above the signed range would turn negative when read.
  if (!value.is_number_integer() || (value.is_number_unsigned() && value.get<std::uint64_t>() > INT64_MAX))
    refuse(name, "is no whole number");
  const auto number = value.get<std::int64_t>();
  if (number < least || number > most) refuse(name, "is out of bounds");
  return number;
}

bool flagOf(const Json& record, const char* name) {
  const Json& value = member(record, name);
  if (!value.is_boolean()) refuse(name, "is no truth value");
  return value.get<bool>();
}

// The limit counts bytes, not characters: one kana takes three of them.
std::string textOf(const Json& record, const char* name, std::size_t longest) {
  const Json& value = member(record, name);
  if (value.is_null()) return "";
  if (!value.is_string()) refuse(name, "is no text");
  const auto& text = value.get_ref<const std::string&>();
  if (text.size() > longest) refuse(name, "is too long");
  return text;
}

std::size_t unitsOf(const std::string& text) {
  std::size_t units = 0;
  // Continuation bytes (10xxxxxx) count nothing, and a lead byte from F0 on starts a character
  // that UTF-16 stores as two units. So "aあ" has four bytes but two units, and a single emoji of
  // four bytes also has two.
  for (const unsigned char byte : text) units += (byte & 0xC0) == 0x80 ? 0 : byte >= 0xF0 ? 2 : 1;
  return units;
}

std::string visiblePartOf(std::string_view text) {
  constexpr std::pair<std::string_view, std::string_view> ranges[] = {
      {"\x7f", "\u009f"},   {"\u00ad", "\u00ad"}, {"\u034f", "\u034f"}, {"\u061c", "\u061c"},
      {"\u115f", "\u1160"}, {"\u180b", "\u180f"}, {"\u200b", "\u200f"}, {"\u2028", "\u202e"},
      {"\u2060", "\u206f"}, {"\u2800", "\u2800"}, {"\u3164", "\u3164"}, {"\ufe00", "\ufe0f"},
      {"\ufeff", "\ufeff"}, {"\uffa0", "\uffa0"}, {"\ufff9", "\ufffb"}};
  std::string visible;
  while (!text.empty()) {  // comparing UTF-8 bytes gives the same order as comparing code points
    // The leading one bits of the first byte give the length: E3 is 11100011, so three bytes.
    // ASCII has none, hence the minimum of 1, without which the loop would never end.
    const int length = std::max(1, std::countl_one(static_cast<unsigned char>(text[0])));
    const std::string_view character = text.substr(0, static_cast<std::size_t>(length));
    if (character >= " " && std::ranges::none_of(ranges, [character](const auto& range) {
          return character >= range.first && character <= range.second;
        }))
      visible += character;
    text.remove_prefix(character.size());
  }
  return visible;
}

std::int64_t Call::idInPath(std::size_t index) const {
  const std::string& part = parts.at(index);
  std::int64_t id = 0;
  // The whole part must be digits: from_chars stops at the first other character, so "12x" fails
  // on the end, while an empty part or a number too large sets the fault.
  const auto [end, fault] = std::from_chars(part.data(), part.data() + part.size(), id);
  if (fault != std::errc() || end != part.data() + part.size() || id < 0) refuse("the path", "holds no id");
  return id;
}

std::int64_t Call::number(const char* name, std::int64_t least, std::int64_t most) const {
  return numberOf(param, name, least, most);
}

bool Call::flag(const char* name) const { return flagOf(param, name); }

std::string Call::text(const char* name, std::size_t longest) const { return textOf(param, name, longest); }

const Json& Call::object(const char* name) const {
  const Json& value = member(param, name);
  if (!value.is_object()) refuse(name, "is no object");
  return value;
}

const Json& Call::list(const char* name, std::size_t longest) const {
  const Json& value = member(param, name);
  if (!value.is_array()) refuse(name, "is no list");
  if (value.size() > longest) refuse(name, "is too long");
  return value;
}
