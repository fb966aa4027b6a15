#pragma once
#include <string>
#include <string_view>

// Single signs of a text, and where a line may end.
namespace engine {

// Takes the next sign off the front; damaged bytes give U+FFFD.
char32_t nextSign(std::string_view& utf8);
std::u32string toSigns(std::string_view utf8);
std::string toUtf8(std::u32string_view signs);
bool isSpace(char32_t sign);  // of any script

// Whether a line may end between two signs: not before 。 or small kana, not after （, not inside Latin words
// and numbers. Blanks stay at the end of their line.
bool mayBreak(char32_t before, char32_t after);

}  // namespace engine
