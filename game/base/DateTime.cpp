/*
 * Turns dates and weekdays into text and back. Reading shortens a string_view from the front with
 * each number or separator it accepts, so every step goes on where the last one stopped. Failure
 * comes back as an empty optional or false, and the caller's value is written only on success.
 * Writing splits a date into calendar day and clock time and fills a pattern from a table of
 * pieces.
 */
#include "game/base/DateTime.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <optional>

namespace Orvane {
namespace {

// Rows follow DayOfWeek from SUNDAY at 0. Formatting prints the first column, parsing accepts all
// three.
constexpr std::array<std::array<std::string_view, 3>, 7> dayNames = {{{"日", "SUN", "SUNDAY"},
                                                                      {"月", "MON", "MONDAY"},
                                                                      {"火", "TUE", "TUESDAY"},
                                                                      {"水", "WED", "WEDNESDAY"},
                                                                      {"木", "THU", "THURSDAY"},
                                                                      {"金", "FRI", "FRIDAY"},
                                                                      {"土", "SAT", "SATURDAY"}}};

struct Parts {
  std::chrono::year_month_day day;
  std::chrono::hh_mm_ss<std::chrono::milliseconds> time;
};
Parts partsOf(DateTime date) {
  // Rounding down, not toward zero, keeps the time of day positive before 1970: one millisecond
  // before the epoch is 23:59:59.999 of the day before.
  const auto day = std::chrono::floor<std::chrono::days>(date);
  return {std::chrono::year_month_day(day), std::chrono::hh_mm_ss<std::chrono::milliseconds>(date - day)};
}

bool isDigit(char character) { return character >= '0' && character <= '9'; }

// Takes the digits at the front of the text.
std::optional<int> takeNumber(std::string_view& text) {
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // from_chars also accepts a minus sign, which the digit test refuses. On empty text it reports
  // an error first, so front() is not reached. A number too large for int fails as well.
  if (error != std::errc() || !isDigit(text.front())) return std::nullopt;
  text.remove_prefix(static_cast<std::size_t>(end - text.data()));
  return number;
}
bool takeCharacter(std::string_view& text, std::string_view characters) {
  if (text.empty() || characters.find(text.front()) == text.npos) return false;
  text.remove_prefix(1);
  return true;
}

// Reads `count` numbers with one of the given characters between them. The last `optional`
// numbers may be missing.
template <std::size_t count>
std::optional<std::array<int, count>> takeNumbers(std::string_view& text, std::string_view characters,
                                                  std::size_t optional = 0) {
  // Numbers that are missing at the end stay 0.
  std::array<int, count> numbers{};
  for (std::size_t i = 0; i < count; ++i) {
    std::string_view rest = text;
    // With three numbers of which one is optional, "9:00" stops at i = 2 and gives 9, 0, 0, while
    // "9" stops at i = 1 and fails.
    if (i > 0 && !takeCharacter(rest, characters))
      return i + optional >= count ? std::optional(numbers) : std::nullopt;
    const std::optional<int> number = takeNumber(rest);
    // A separator promises a number, so "9:00:" fails even where the seconds may be missing.
    if (!number) return std::nullopt;
    numbers[i] = *number;
    text = rest;
  }
  return numbers;
}

}  // namespace

DayOfWeek dayOfWeek(DateTime date) {
  const std::chrono::weekday day(std::chrono::floor<std::chrono::days>(date));
  // c_encoding counts from Sunday as 0 to Saturday as 6, just as the enum does.
  return static_cast<DayOfWeek>(day.c_encoding());
}

std::string formatDate(DateTime date, std::string_view pattern) {
  const auto [day, time] = partsOf(date);
  // The first match wins, so a longer piece must stand before its own beginnings: ddd, dd, d. With
  // "d" in front, "dd" would print the day twice.
  const std::pair<std::string_view, std::string> pieces[] = {
      {"yyyy", fmt::format("{:04}", static_cast<int>(day.year()))},
      {"ddd", std::string(dayNames[static_cast<std::size_t>(dayOfWeek(date))][0])},
      {"MM", fmt::format("{:02}", static_cast<unsigned>(day.month()))},
      {"dd", fmt::format("{:02}", static_cast<unsigned>(day.day()))},
      {"HH", fmt::format("{:02}", time.hours().count())},
      {"mm", fmt::format("{:02}", time.minutes().count())},
      {"ss", fmt::format("{:02}", time.seconds().count())},
      {"M", fmt::format("{}", static_cast<unsigned>(day.month()))},
      {"d", fmt::format("{}", static_cast<unsigned>(day.day()))},
      {"H", fmt::format("{}", time.hours().count())},
      {"m", fmt::format("{}", time.minutes().count())}};
  std::string text;
  while (!pattern.empty()) {
    const auto piece = std::find_if(std::begin(pieces), std::end(pieces),
                                    [&](const auto& entry) { return pattern.starts_with(entry.first); });
    if (piece == std::end(pieces)) {
      // Copying byte by byte keeps UTF-8 text whole, because the pieces are plain ASCII and cannot
      // match inside a multibyte character.
      text += pattern.front();
      pattern.remove_prefix(1);
    } else {
      text += piece->second;
      pattern.remove_prefix(piece->first.size());
    }
  }
  return text;
}

}  // namespace Orvane

// Skips everything before the first digit, then reads the date and, after a blank or "T", the
// time. Text left over behind them is ignored.
bool engine::TextForm<Orvane::DateTime>::parse(Orvane::DateTime& date, std::string_view text) {
  using namespace std::chrono;
  while (!text.empty() && !Orvane::isDigit(text.front())) text.remove_prefix(1);
  const auto day = Orvane::takeNumbers<3>(text, "/-_");
  if (!day) return false;
  const year_month_day calendar(year((*day)[0]), month(static_cast<unsigned>((*day)[1])),
                                std::chrono::day(static_cast<unsigned>((*day)[2])));
  // Refuses days that the month does not have, such as 2016/2/30.
  if (!calendar.ok()) return false;
  Orvane::DateTime result = local_days(calendar);
  // Without a time the result stays at midnight. Once a separator has been taken, a time must
  // follow.
  if (Orvane::takeCharacter(text, " \tT")) {
    while (Orvane::takeCharacter(text, " \t")) {
    }
    const auto time = Orvane::takeNumbers<3>(text, ":", 1);
    if (!time) return false;
    // Hours past 23 count into the next day.
    result += hours((*time)[0]) + minutes((*time)[1]) + std::chrono::seconds((*time)[2]);
  }
  date = result;
  return true;
}

// Drops the milliseconds, so reading the text back gives the start of that second.
std::string engine::TextForm<Orvane::DateTime>::print(const Orvane::DateTime& date) {
  return Orvane::formatDate(date, "yyyy/MM/dd HH:mm:ss");
}

bool engine::TextForm<Orvane::DayOfWeek>::parse(Orvane::DayOfWeek& day, std::string_view text) {
  std::string name(text);
  // Only ASCII letters change. The bytes of Japanese characters lie outside this range.
  for (char& character : name)
    if (character >= 'a' && character <= 'z') character = static_cast<char>(character - 'a' + 'A');
  // Cuts the name down to the first column of the table: "日曜日" and "日曜" both become "日".
  for (std::string_view ending : {"曜日", "曜"})
    if (name.ends_with(ending)) {
      name.resize(name.size() - ending.size());
      break;
    }
  for (std::size_t i = 0; i < Orvane::dayNames.size(); ++i)
    for (std::string_view known : Orvane::dayNames[i])
      if (name == known) return day = static_cast<Orvane::DayOfWeek>(i), true;
  return false;
}

std::string engine::TextForm<Orvane::DayOfWeek>::print(const Orvane::DayOfWeek& day) {
  return std::to_string(static_cast<int>(day));
}
