#include "server/rules/Wording.h"

namespace {

// Converts capital letters and the full-width letters of Japanese keyboards to small ones, so that they don't
// hide a forbidden word.
std::string inSmallLetters(const std::string& text) {
  std::string plain;
  for (std::size_t at = 0; at < text.size(); ++at) {
    const auto byte = [&](std::size_t ahead) {
      return at + ahead < text.size() ? static_cast<unsigned char>(text[at + ahead]) : 0;
    };
    char character = text[at];
    // U+FF21 to U+FF3A and U+FF41 to U+FF5A, in UTF-8.
    const bool isWideCapital = byte(0) == 0xEF && byte(1) == 0xBC && byte(2) >= 0xA1 && byte(2) <= 0xBA;
    const bool isWideSmall = byte(0) == 0xEF && byte(1) == 0xBD && byte(2) >= 0x81 && byte(2) <= 0x9A;
    if (isWideCapital || isWideSmall) {
      character = static_cast<char>('a' + byte(2) - (isWideCapital ? 0xA1 : 0x81));
      at += 2;
    }
    plain += character >= 'A' && character <= 'Z' ? static_cast<char>(character + 32) : character;
  }
  return plain;
}

}  // namespace

bool mayBeRead(Call& call, const std::string& text, Written as) {
  if (holdsInvisibleCharacters(text)) return false;
  const std::string plain = inSmallLetters(text);
  for (const Table::Row& row : call.world.masters.table("forbidden_word")) {
    if (as == Written::comment && row.number("namesOnly")) continue;
    if (plain.find(inSmallLetters(row.text("word"))) != std::string::npos) return false;
  }
  return true;
}
