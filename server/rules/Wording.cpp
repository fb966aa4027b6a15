#include "server/rules/Wording.h"

#include <vector>

namespace {

bool isSmallLetter(char character) { return character >= 'a' && character <= 'z'; }

// A text with small letters for capitals and for the full-width letters of Japanese keyboards, so that these
// don't hide a forbidden word.
struct Plain {
  std::string text;
  std::vector<std::size_t> places;  // of each of its bytes in the original, and at last of the original's end

  explicit Plain(const std::string& original) {
    for (std::size_t at = 0; at < original.size(); ++at) {
      places.push_back(at);
      const auto byte = [&](std::size_t ahead) {
        return at + ahead < original.size() ? static_cast<unsigned char>(original[at + ahead]) : 0;
      };
      char character = original[at];
      // U+FF21 to U+FF3A and U+FF41 to U+FF5A, in UTF-8.
      const bool isWideCapital = byte(0) == 0xEF && byte(1) == 0xBC && byte(2) >= 0xA1 && byte(2) <= 0xBA;
      const bool isWideSmall = byte(0) == 0xEF && byte(1) == 0xBD && byte(2) >= 0x81 && byte(2) <= 0x9A;
      if (isWideCapital || isWideSmall) {
        character = static_cast<char>('a' + byte(2) - (isWideCapital ? 0xA1 : 0x81));
        at += 2;
      }
      text += character >= 'A' && character <= 'Z' ? static_cast<char>(character + 32) : character;
    }
    places.push_back(original.size());
  }

  // Whether a word in Latin letters is only a part of a longer one here, as in "Yoshito".
  bool isPartOfAWord(std::size_t begin, std::size_t end) const {
    return (begin > 0 && isSmallLetter(text[begin - 1]) && isSmallLetter(text[begin])) ||
           (end < text.size() && isSmallLetter(text[end - 1]) && isSmallLetter(text[end]));
  }
};

}  // namespace

std::string readablePartOf(Call& call, const std::string& written, Written as) {
  std::string text = visiblePartOf(written);
  Plain plain(text);
  for (const Table::Row& row : call.world.masters.table("forbidden_word")) {
    const std::string word = Plain(row.text("word")).text;
    if (word.empty() || (as == Written::comment && row.number("namesOnly"))) continue;
    for (std::size_t at = 0; (at = plain.text.find(word, at)) != std::string::npos; ++at) {
      const std::size_t end = at + word.size();
      if (plain.isPartOfAWord(at, end)) continue;
      text.replace(plain.places[at], plain.places[end] - plain.places[at], "＊");
      plain = Plain(text);
    }
  }
  return text;
}

bool mayBeRead(Call& call, const std::string& text, Written as) {
  return readablePartOf(call, text, as) == text;
}
