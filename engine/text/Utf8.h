#pragma once
#include <string>
#include <string_view>

// Converts between UTF-8 and code points, and knows where a line may end.
namespace engine {

// Removes the next character from the front and returns it; damaged bytes give U+FFFD.
char32_t nextCodePoint(std::string_view& utf8);
std::u32string toCodePoints(std::string_view utf8);
std::string toUtf8(std::u32string_view characters);
bool isSpace(char32_t character);  // in any script
bool isOneOf(std::u32string_view characters, char32_t character);

// Whether a line may end between two characters: not before 。 or small kana, not after （, and not inside
// Latin words and numbers. Spaces stay at the end of their line.
bool mayBreak(char32_t before, char32_t after);

}  // namespace engine
