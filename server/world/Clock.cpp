/*
 * Tells the server's time, which a start value or a file can shift, and turns written dates into
 * seconds since 1970.
 */
#include "server/world/Clock.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <stdexcept>
#include <utility>

Clock::Clock(std::int64_t start, std::string file)
    : offset_(start ? start - std::time(nullptr) : 0), file_(std::move(file)) {}

std::int64_t Clock::now() const {
  std::int64_t time = 0;
  // The file is read at each call and goes before the offset, so the time can be changed while the
  // server runs.
  if (!file_.empty() && std::ifstream(file_) >> time) return time;
  return std::time(nullptr) + offset_;
}

std::int64_t timeOf(const std::string& text, std::int64_t otherwise) {
  if (text.empty()) return otherwise;
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
  // The time of day may be missing and then counts as midnight.
  if (std::sscanf(text.c_str(), "%d/%d/%d %d:%d:%d", &year, &month, &day, &hour, &minute, &second) < 3)
    throw std::runtime_error("this is no date: " + text);
  const std::chrono::year_month_day date{std::chrono::year(year),
                                         std::chrono::month(static_cast<unsigned>(month)),
                                         std::chrono::day(static_cast<unsigned>(day))};
  // Dates are written nine hours ahead of UTC: 1970/1/1 9:00:00 gives 0.
  return std::chrono::sys_days(date).time_since_epoch().count() * 86400LL + (hour - 9) * 3600 + minute * 60 +
         second;
}
