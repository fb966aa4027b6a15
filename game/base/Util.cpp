/*
 * Converts between Unix time, the device's local time and Japan's, and encodes URLs and colours.
 * Each reading of the current time adds TimeBaseDelta, so a new correction takes effect at once. A
 * DateTime does not carry its zone, so callers must keep track of whose calendar it shows.
 */
#include "game/base/Util.h"

#include <ctime>

#include "engine/platform/Clock.h"

namespace Orvane {
namespace {

using std::chrono::floor;
using std::chrono::milliseconds;
using std::chrono::seconds;

// Can be fixed because Japan has no daylight saving time.
constexpr std::chrono::hours japanAhead(9);

DateTime toLocal(milliseconds universal) {
  const std::time_t whole = floor<seconds>(universal).count();
  std::tm local{};
  localtime_r(&whole, &local);
  // Only the offset is taken from localtime_r, which keeps the milliseconds.
  return DateTime(universal + seconds(local.tm_gmtoff));
}

// The offset from UTC depends on the date (daylight saving time), so mktime works it out for this very date.
milliseconds toUniversal(DateTime date) {
  const milliseconds local = date.time_since_epoch();
  const std::time_t asUniversal = floor<seconds>(local).count();
  std::tm parts{};
  gmtime_r(&asUniversal, &parts);
  // gmtime_r has set this to 0, which would claim standard time. With -1, mktime decides for
  // itself.
  parts.tm_isdst = -1;
  return seconds(std::mktime(&parts)) + (local - floor<seconds>(local));
}

}  // namespace

std::atomic<std::int64_t> Util::TimeBaseDelta = 0;

DateTime Util::Now() { return toLocal(milliseconds(engine::Clock::now()) + seconds(TimeBaseDelta)); }
std::int64_t Util::UnixNow() { return engine::Clock::now() / 1000 + TimeBaseDelta; }
std::int64_t Util::DTtoUT(DateTime date) { return toUniversal(date).count() / 1000; }
DateTime Util::UTtoDT(std::int64_t unixSeconds) { return toLocal(seconds(unixSeconds)); }

DateTime Util::nowInJapan() {
  return DateTime(milliseconds(engine::Clock::now()) + seconds(TimeBaseDelta) + japanAhead);
}

DateTime Util::inJapan(std::int64_t unixSeconds) { return DateTime(seconds(unixSeconds) + japanAhead); }

DateTime Util::fromJapan(DateTime date) {
  // The ends of the calendar mean "no date", so they must not shift, or comparisons with them
  // would fail.
  return date == minimumDate || date == maximumDate ? date : toLocal(date.time_since_epoch() - japanAhead);
}

std::string Util::EscapeURI(const std::string& text) {
  constexpr char digits[] = "0123456789ABCDEF";
  std::string out;
  for (const char letter : text) {
    // A negative char would be invalid for isalnum and as an index. A space becomes "%20".
    const auto byte = static_cast<unsigned char>(letter);
    if (std::isalnum(byte) || letter == '-' || letter == '_' || letter == '.' || letter == '~')
      out += letter;
    else
      out.append({'%', digits[byte >> 4], digits[byte & 15]});
  }
  return out;
}

Color Util::GetRGBAColor(std::uint32_t val) {
  // 0xFF8000 becomes 0xFF8000FF, so both forms are read by the same shifts below.
  if (val < 0x1000000) val = val << 8 | 0xff;
  const auto channel = [&](int shift) { return static_cast<float>(val >> shift & 0xff) / 255; };
  return {channel(24), channel(16), channel(8), channel(0)};
}

}  // namespace Orvane
