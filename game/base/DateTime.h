#pragma once
#include <chrono>
#include <string>
#include <string_view>

#include "engine/fields/Fields.h"

namespace Orvane {

// A date and time of day as the player's own calendar and clock show it.
using DateTime = std::chrono::local_time<std::chrono::milliseconds>;

// The ends of the calendar stand for "no date given".
inline constexpr DateTime minimumDate = std::chrono::local_days(std::chrono::year(1) / 1 / 1);
inline constexpr DateTime maximumDate =
    std::chrono::local_days(std::chrono::year(9999) / 12 / 31) + std::chrono::seconds(86399);

enum class DayOfWeek : int { EVERY = -1, SUNDAY, MONDAY, TUESDAY, WEDNESDAY, THURSDAY, FRIDAY, SATURDAY };
DayOfWeek dayOfWeek(DateTime date);

// Formats a date. yyyy, MM, dd, HH, mm, ss and ddd (the weekday in one character) are filled in, all other
// text is copied.
std::string formatDate(DateTime date, std::string_view pattern);

}  // namespace Orvane

// Reads dates like "2016/7/1 9:00:00". Year, month and day may also be separated by "-" or "_", and the time
// of day may be missing.
template <>
struct engine::TextForm<Orvane::DateTime> {
  static bool parse(Orvane::DateTime& date, std::string_view text);
  static std::string print(const Orvane::DateTime& date);
};

// Reads a weekday as "日", "日曜", "日曜日", "SUN", "sunday" or its number.
template <>
struct engine::TextForm<Orvane::DayOfWeek> {
  static bool parse(Orvane::DayOfWeek& day, std::string_view text);
  static std::string print(const Orvane::DayOfWeek& day);
};
