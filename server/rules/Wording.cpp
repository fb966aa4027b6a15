#include "server/rules/Wording.h"

#include <algorithm>

namespace {

// Capital letters make no other word. In UTF-8 none of these bytes is a part of any other sign.
std::string inSmallLetters(std::string text) {
  std::ranges::transform(text, text.begin(),
                         [](char sign) { return sign >= 'A' && sign <= 'Z' ? char(sign + 32) : sign; });
  return text;
}

}  // namespace

bool mayBeRead(Call& call, const std::string& text, Written as) {
  if (holdsInvisibleSigns(text)) return false;
  const std::string plain = inSmallLetters(text);
  for (const Table::Row& row : call.world.masters.table("forbidden_word")) {
    if (as == Written::comment && row.number("namesOnly")) continue;
    if (plain.find(inSmallLetters(row.text("word"))) != std::string::npos) return false;
  }
  return true;
}
