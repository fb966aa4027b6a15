/*
 * Converts between UTF-8 and single code points and decides where a line of mixed Japanese and
 * Latin text may end. Decoding goes through nextSign(), which shortens the caller's view, so that
 * toSigns() can simply repeat it until nothing is left. The line rules look at two neighbouring
 * signs only and keep no state.
 */
#include "engine/text/Signs.h"

#include <algorithm>

namespace engine {
namespace {

constexpr std::u32string_view neverFirst =
    U"、。，．・：；？！゛゜ヽヾゝゞ々ー」』）】〉》〕｝］〟’”…‥％℃′″〜～／"
    U"ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ"
    U")]},.!?:;%/";
constexpr std::u32string_view neverLast = U"「『（【〈《〔｛［〝‘“￥＄＃([{$#";

bool within(std::u32string_view signs, char32_t sign) { return signs.find(sign) != signs.npos; }

// What words and numbers of Latin script are made of, accented letters too.
bool latin(char32_t sign) {
  // The punctuation keeps "12,345" whole: the comma counts as Latin, so there is no break before
  // the 3.
  return (sign >= '0' && sign <= '9') || (sign >= 'A' && sign <= 'Z') || (sign >= 'a' && sign <= 'z') ||
         (sign >= 0xc0 && sign < 0x250) || within(U"'+-.,:/_@&=", sign);
}

}  // namespace

// The view must not be empty. The bytes E3 81 82 give 3, then 0xc1, then 0x3042 (あ).
char32_t nextSign(std::string_view& utf8) {
  const auto byte = [&](std::size_t at) { return static_cast<unsigned char>(utf8[at]); };
  const unsigned char lead = byte(0);
  const std::size_t length = lead < 0x80 ? 1 : lead >= 0xf0 && lead < 0xf8 ? 4 : lead >= 0xe0 ? 3 : 2;
  static constexpr char32_t lowest[] = {0, 0, 0x80, 0x800, 0x10000};
  char32_t sign = lead < 0x80 ? lead : lead & (0x7fu >> length);
  bool good = lead < 0x80 || (lead >= 0xc2 && lead < 0xf5 && utf8.size() >= length);
  for (std::size_t i = 1; good && i < length; ++i) {
    good = (byte(i) & 0xc0) == 0x80;
    sign = sign << 6 | (byte(i) & 0x3fu);
  }
  // Refuses overlong forms, surrogates and values beyond Unicode.
  good = good && sign >= lowest[length] && sign < 0x110000 && (sign < 0xd800 || sign > 0xdfff);
  // After damage only one byte is dropped, so reading resumes at the next intact sign; a lone E3
  // 81 gives U+FFFD twice.
  utf8.remove_prefix(good ? length : 1);
  return good ? sign : 0xfffd;
}

std::u32string toSigns(std::string_view utf8) {
  std::u32string signs;
  signs.reserve(utf8.size());
  while (!utf8.empty()) signs += nextSign(utf8);
  return signs;
}

std::string toUtf8(std::u32string_view signs) {
  std::string text;
  for (const char32_t sign : signs) {
    const auto tail = [&](int shift) { text += static_cast<char>(0x80 | (sign >> shift & 0x3f)); };
    if (sign < 0x80) {
      text += static_cast<char>(sign);
    } else if (sign < 0x800) {
      text += static_cast<char>(0xc0 | sign >> 6);
      tail(0);
    } else if (sign < 0x10000) {
      text += static_cast<char>(0xe0 | sign >> 12);
      tail(6), tail(0);
    } else {
      text += static_cast<char>(0xf0 | sign >> 18);
      tail(12), tail(6), tail(0);
    }
  }
  return text;
}

bool isSpace(char32_t sign) {
  return (sign >= 9 && sign <= 13) || sign == ' ' || sign == 0x85 || sign == 0xa0 || sign == 0x1680 ||
         (sign >= 0x2000 && sign <= 0x200a) || sign == 0x2028 || sign == 0x2029 || sign == 0x202f ||
         sign == 0x205f || sign == 0x3000;
}

bool mayBreak(char32_t before, char32_t after) {
  // Tested first, so that in a row of blanks only the place after the last one is a break.
  if (after == ' ' || after == U'　') return false;
  if (before == ' ' || before == U'　') return true;
  if (within(neverFirst, after) || within(neverLast, before)) return false;
  return !(latin(before) && latin(after));
}

}  // namespace engine
