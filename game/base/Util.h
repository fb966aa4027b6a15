#pragma once
#include <atomic>
#include <cstdint>
#include <string>

#include "game/base/DateTime.h"

namespace Orvane {

struct Color {
  float r = 0, g = 0, b = 0, a = 1;
  friend bool operator==(const Color&, const Color&) = default;
};

// The game's "now", which follows the server's clock, and a few small conversions.
struct Util {
  // Seconds by which the server's clock is ahead of the device's; measured on successful replies.
  static std::atomic<std::int64_t> TimeBaseDelta;

  static DateTime Now();
  static std::int64_t UnixNow();
  static std::int64_t DTtoUT(DateTime date);  // Unix seconds, cut toward zero
  static DateTime UTtoDT(std::int64_t seconds);

  // Dates and weekdays of master tables and of the server are Japan's, wherever the device is.
  static DateTime nowInJapan();
  static DateTime inJapan(std::int64_t seconds);  // from Unix seconds
  static DateTime fromJapan(DateTime date);       // the same moment on the device's clock, to be shown

  static bool isNullOrEmpty(const std::string& text) { return text.empty(); }
  // Percent-encodes a text for use in a URL. Letters, digits and "-_.~" stay as they are.
  static std::string EscapeURI(const std::string& text);
  // Below 0x1000000 the number is 0xRRGGBB and the colour opaque, else it is 0xRRGGBBAA.
  static Color GetRGBAColor(std::uint32_t val);
};

}  // namespace Orvane
