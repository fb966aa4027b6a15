#include "server/world/Clock.h"

#include <ctime>
#include <fstream>
#include <utility>

Clock::Clock(std::int64_t start, std::string from)
    : offset(start ? start - std::time(nullptr) : 0), file(std::move(from)) {}

std::int64_t Clock::now() const {
  std::int64_t time = 0;
  if (!file.empty() && std::ifstream(file) >> time) return time;
  return std::time(nullptr) + offset;
}
