#pragma once

#include <cstdint>
#include <string>

// The server's time. Tests start it at a chosen moment, or control it through a file.
class Clock {
 public:
  Clock() = default;
  // `file`, if not empty, holds the time in Unix seconds and is read at each call. Otherwise the clock starts
  // at `start`, or at the real time when `start` is 0.
  Clock(std::int64_t start, std::string file);

  std::int64_t now() const;

 private:
  std::int64_t offset_ = 0;
  std::string file_;
};

constexpr std::int64_t day = 86400;

// The number of the calendar day in Japan. Everything daily starts again at midnight there.
constexpr std::int64_t dayOf(std::int64_t time) { return (time + 9 * 3600) / day; }

// The number of the calendar week in Japan. Weeks begin on Monday.
constexpr std::int64_t weekOf(std::int64_t time) { return (dayOf(time) + 3) / 7; }

// Reads a time of the content's tables, "2026/01/31 18:00:00" in Japan. Returns `otherwise` for an empty
// text.
std::int64_t timeOf(const std::string& text, std::int64_t otherwise);
