#pragma once
#include <cstdint>

// Bonuses, campaigns and trophies go by the calendar, so game and server begin every test at noon of one Monday.
inline constexpr std::int64_t newYear = 1798729200;  // when 2027 begins in Japan
inline constexpr std::int64_t testsBegin = newYear - 18 * 86400 + 43200;
