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

// Writes a date by a pattern of yyyy MM dd HH mm ss and ddd (the weekday's character); all else stands as it is.
std::string formatDate(DateTime date, std::string_view pattern);

}  // namespace Orvane

// "2016/7/1 9:00:00", also with "-" or "_" between the numbers of the day, and without a time of day.
template <>
struct engine::TextForm<Orvane::DateTime> {
  static bool parse(Orvane::DateTime& date, std::string_view text);
  static std::string print(const Orvane::DateTime& date);
};

// "日", "日曜", "日曜日", "SUN", "sunday", or the day's number.
template <>
struct engine::TextForm<Orvane::DayOfWeek> {
  static bool parse(Orvane::DayOfWeek& day, std::string_view text);
  static std::string print(const Orvane::DayOfWeek& day);
};
