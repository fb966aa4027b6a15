/*
 * Sorts texts by pattern without regular expressions. Most tests first turn the text into a shape
 * with shapeOf(), one byte per character, and compare that or consume it from the front with
 * skip() and take(). The URL test works on the text itself and the HTML test is a single pass over
 * its bytes. isCheck() picks one test by its enum value, or tries them all.
 */
#include "game/ui/texts/InputFilter.h"

#include <algorithm>
#include <string>

#include "engine/text/Utf8.h"
#include "game/ui/texts/SurrogateCheck.h"

namespace {

struct Range {
  char32_t first, last;
};

// Character ranges that the game's fonts can show.
constexpr Range digits[] = {{'0', '9'}, {0xff10, 0xff19}};
constexpr Range blanks[] = {{9, 13},          {' ', ' '},       {0x85, 0x85},
                            {0xa0, 0xa0},     {0x2000, 0x200a}, {0x2028, 0x2029},
                            {0x202f, 0x202f}, {0x205f, 0x205f}, {0x3000, 0x3000}};
constexpr Range letters[] = {{'A', 'Z'},       {'_', '_'},       {'a', 'z'},       {0xc0, 0xd6},
                             {0xd8, 0xf6},     {0xf8, 0x2c1},    {0x388, 0x481},   {0x3005, 0x3006},
                             {0x3041, 0x3096}, {0x309d, 0x309f}, {0x30a1, 0x30fa}, {0x30fc, 0x30ff},
                             {0x3400, 0x9fff}, {0xff21, 0xff3a}, {0xff3f, 0xff3f}, {0xff41, 0xff5a},
                             {0xff66, 0xff9f}};

template <std::size_t count>
bool among(const Range (&ranges)[count], char32_t character) {
  return std::ranges::any_of(
      ranges, [character](Range range) { return character >= range.first && character <= range.last; });
}

// Replaces each character by one byte: "9" for a digit, " " for white space, "a" for a letter; other ASCII
// characters stay, all others become "?".
std::string shapeOf(std::string_view text) {
  // "１２3-4567" gives "999-9999", which is how full-width digits match too. A full-width hyphen
  // becomes "?" and so doesn't count as a separator.
  std::string shape;
  for (const char32_t character : engine::toCodePoints(text))
    shape += among(digits, character)    ? '9'
             : among(blanks, character)  ? ' '
             : among(letters, character) ? 'a'
             : character < 0x80          ? static_cast<char>(character)
                                         : '?';
  return shape;
}

// Removes leading characters that are in the set `characters`, and returns their number.
std::size_t skip(std::string_view& text, std::string_view characters) {
  // When the whole text is in the set, the search returns npos, and min() turns that into the
  // text's length.
  const std::size_t count = std::min(text.find_first_not_of(characters), text.size());
  text.remove_prefix(count);
  return count;
}

bool take(std::string_view& text, std::string_view front) {
  // On failure the text stays as it was, so another prefix can be tried.
  if (!text.starts_with(front)) return false;
  text.remove_prefix(front.size());
  return true;
}

bool isThreeGroups(std::string_view shape, std::string_view between) {
  // Each of the first two groups has one to four digits and a separator after it; the last has
  // exactly four. "99-9999-9999" loses "99-", then "9999-", and the "9999" left over matches.
  for (int group = 0; group < 2; ++group)
    if (const std::size_t count = skip(shape, "9"); count < 1 || count > 4 || !take(shape, between))
      return false;
  return shape == "9999";
}

}  // namespace

bool InputFilter::isCheck(std::string_view text, FilterName filterName) {
  // Indexed by FilterName, so the order must be that of the enum, with ALL behind the last test.
  constexpr bool (*tests[])(std::string_view) = {isMatchUrl,  isMatchPostalCode,
                                                 isMatchTel,  isMatchAddress,
                                                 isMatchHtml, SurrogateCheck::CheckStringIsSurrogate};
  if (filterName != ALL) return tests[filterName](text);
  return std::ranges::any_of(tests, [text](auto test) { return test(text); });
}

bool InputFilter::isMatchUrl(std::string_view text) {
  take(text, "s");
  if (!take(text, "http://") && !take(text, "https://")) return false;
  // At least one character must follow the scheme, and one outside this set, such as a space or a
  // kana, makes the text no URL.
  return skip(text, "-_.!~*'();/?:@&=+$,%#0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ") &&
         text.empty();
}

bool InputFilter::isMatchPostalCode(std::string_view text) { return shapeOf(text) == "999-9999"; }

bool InputFilter::isMatchTel(std::string_view text) {
  const std::string shape = shapeOf(text);
  // The shape no longer tells which digits there were, so the prefix is looked up in the text.
  const bool mobile = (text.starts_with("080") || text.starts_with("090")) && shape == "99999999999";
  return mobile || isThreeGroups(shape, "-") || isThreeGroups(shape, " ") || shape == "99999999" ||
         shape == "9999-9999" || shape == "9999 9999";
}

bool InputFilter::isMatchAddress(std::string_view text) {
  const std::string shape = shapeOf(text);
  std::string_view rest = shape;
  return skip(rest, "a9.-") && take(rest, "@") && skip(rest, "a9-") && take(rest, ".") &&
         skip(rest, "a9.-") && rest.empty();
}

bool InputFilter::isMatchHtml(std::string_view text) {
  bool open = false;
  for (const char character : text) {
    if (open && character == '>') return true;
    // A "<" stays open until a line break, so "<b>" and even "<>" match, but not a ">" on the next
    // line.
    open = character == '<' || (open && character != '\n');
  }
  return false;
}
