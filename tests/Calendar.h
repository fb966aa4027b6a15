#pragma once
#include <cstdint>

// Bonuses, campaigns and trophies depend on the date, so the game and the server begin every test at noon on
// the same Monday.
inline constexpr std::int64_t newYear = 1798729200;  // the beginning of 2027 in Japan
inline constexpr std::int64_t testsBegin = newYear - 18 * 86400 + 43200;
