#pragma once
#include <string>
#include <string_view>

// Single characters of a text, and where a line may end.
namespace engine {

// Takes the next character off the front; damaged bytes give U+FFFD.
char32_t nextCodePoint(std::string_view& utf8);
std::u32string toCodePoints(std::string_view utf8);
std::string toUtf8(std::u32string_view characters);
bool isSpace(char32_t character);  // of any script

// Whether a line may end between two characters: not before 。 or small kana, not after （, not inside Latin words
// and numbers. Blanks stay at the end of their line.
bool mayBreak(char32_t before, char32_t after);

}  // namespace engine
