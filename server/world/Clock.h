#pragma once

#include <cstdint>
#include <string>

// The server's idea of now. Tests start it at a moment of their choice, or hand it a file that they write.
class Clock {
 public:
  Clock() = default;
  // `file`, when given, holds the Unix seconds and is read on each call; else `start`, when not 0, is now.
  Clock(std::int64_t start, std::string file);

  std::int64_t now() const;

 private:
  std::int64_t offset = 0;
  std::string file;
};

// The number of the calendar day in Japan: what is daily begins anew at midnight there.
constexpr std::int64_t dayOf(std::int64_t time) { return (time + 9 * 3600) / 86400; }

// The number of the calendar week in Japan, which begins on Monday.
constexpr std::int64_t weekOf(std::int64_t time) { return (dayOf(time) + 3) / 7; }

// A moment as the tables of the content write it, "2026/01/31 18:00:00" in Japan; `otherwise` for an empty
// text.
std::int64_t timeOf(const std::string& text, std::int64_t otherwise);
