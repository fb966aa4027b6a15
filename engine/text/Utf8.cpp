/*
 * Decodes UTF-8 into code points, encodes them back, and decides where a line may end.
 * nextCodePoint takes one character off the front of the caller's view, and toCodePoints repeats
 * it until the view is empty. Damaged input never stops decoding, because even a bad byte is
 * consumed. mayBreak combines the two character lists with a test for Latin words.
 */
#include "engine/text/Utf8.h"

#include <algorithm>

namespace engine {
namespace {

constexpr std::u32string_view neverFirst =
    U"、。，．・：；？！゛゜ヽヾゝゞ々ー」』）】〉》〕｝］〟’”…‥％℃′″〜～／"
    U"ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ"
    U")]},.!?:;%/";
constexpr std::u32string_view neverLast = U"「『（【〈《〔｛［〝‘“￥＄＃([{$#";

// Characters of Latin words and numbers, including accented letters.
bool inLatinWord(char32_t character) {
  return (character >= '0' && character <= '9') || (character >= 'A' && character <= 'Z') ||
         (character >= 'a' && character <= 'z') || (character >= 0xc0 && character < 0x250) ||
         isOneOf(U"'+-.,:/_@&=", character);
}

}  // namespace

// The view must not be empty, because the first byte is read at once. That byte gives the length:
// 0xE3 announces three bytes, so E3 81 82 joins the bits 3, 1 and 2 to 0x3042.
char32_t nextCodePoint(std::string_view& utf8) {
  const auto byte = [&](std::size_t at) { return static_cast<unsigned char>(utf8[at]); };
  const unsigned char lead = byte(0);
  const std::size_t length = lead < 0x80 ? 1 : lead >= 0xf0 && lead < 0xf8 ? 4 : lead >= 0xe0 ? 3 : 2;
  // The smallest value that needs each length. E0 80 80 decodes to 0, which is below 0x800, so
  // this overlong form is refused.
  static constexpr char32_t lowest[] = {0, 0, 0x80, 0x800, 0x10000};
  char32_t character = lead < 0x80 ? lead : lead & (0x7fu >> length);
  bool good = lead < 0x80 || (lead >= 0xc2 && lead < 0xf5 && utf8.size() >= length);
  for (std::size_t i = 1; good && i < length; ++i) {
    good = (byte(i) & 0xc0) == 0x80;
    character = character << 6 | (byte(i) & 0x3fu);
  }
  good = good && character >= lowest[length] && character < 0x110000 &&
         (character < 0xd800 || character > 0xdfff);
  // After damage only one byte goes, so a good character right behind it is still found.
  utf8.remove_prefix(good ? length : 1);
  return good ? character : 0xfffd;
}

std::u32string toCodePoints(std::string_view utf8) {
  std::u32string characters;
  // Enough for any input, since each code point takes at least one byte.
  characters.reserve(utf8.size());
  while (!utf8.empty()) characters += nextCodePoint(utf8);
  return characters;
}

std::string toUtf8(std::u32string_view characters) {
  std::string text;
  for (const char32_t character : characters) {
    const auto tail = [&](int shift) { text += static_cast<char>(0x80 | (character >> shift & 0x3f)); };
    if (character < 0x80) {
      text += static_cast<char>(character);
    } else if (character < 0x800) {
      text += static_cast<char>(0xc0 | character >> 6);
      tail(0);
    } else if (character < 0x10000) {
      text += static_cast<char>(0xe0 | character >> 12);
      tail(6), tail(0);
    } else {
      text += static_cast<char>(0xf0 | character >> 18);
      tail(12), tail(6), tail(0);
    }
  }
  return text;
}

bool isSpace(char32_t character) {
  return (character >= 9 && character <= 13) || character == ' ' || character == 0x85 || character == 0xa0 ||
         character == 0x1680 || (character >= 0x2000 && character <= 0x200a) || character == 0x2028 ||
         character == 0x2029 || character == 0x202f || character == 0x205f || character == 0x3000;
}

bool isOneOf(std::u32string_view characters, char32_t character) {
  return characters.find(character) != characters.npos;
}

bool mayBreak(char32_t before, char32_t after) {
  // This test precedes the next, so a run of spaces stays together and the break comes after its
  // last space.
  if (after == ' ' || after == U'　') return false;
  if (before == ' ' || before == U'　') return true;
  if (isOneOf(neverFirst, after) || isOneOf(neverLast, before)) return false;
  return !(inLatinWord(before) && inLatinWord(after));
}

}  // namespace engine
