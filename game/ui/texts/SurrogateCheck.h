#pragma once
#include <string_view>

// Names and comments are counted and stored in 16-bit units, so characters that need several units are not
// accepted.
struct SurrogateCheck {
  // Whether the text holds such a character: an emoji, or a letter with a combining mark.
  static bool CheckStringIsSurrogate(std::string_view text);
};
