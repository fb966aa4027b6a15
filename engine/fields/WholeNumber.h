#pragma once
#include <charconv>
#include <optional>
#include <string_view>

namespace engine {

// The whole number that a text consists of. Nothing for any other text, an empty one and a number that does not fit
// included.
template <class Number>
std::optional<Number> wholeNumber(std::string_view text) {
  Number number{};
  const char* end = text.data() + text.size();
  const auto [rest, error] = std::from_chars(text.data(), end, number);
  if (error != std::errc() || rest != end) return {};
  return number;
}

}  // namespace engine
