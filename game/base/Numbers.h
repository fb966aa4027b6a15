#pragma once
#include <fmt/format.h>

#include <string>

namespace Orvane {

// Formats a number with at most two decimals and no trailing zeros: 1.5, 2, 1.26.
inline std::string shortDecimal(float value) {
  std::string text = fmt::format("{:.2f}", value);
  text.erase(text.find_last_not_of('0') + 1);
  if (text.ends_with('.')) text.pop_back();
  return text;
}

}  // namespace Orvane
