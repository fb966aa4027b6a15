#pragma once

#include <sys/types.h>

#include <algorithm>
#include <ctime>
#include <functional>
#include <vector>

// The processor time that the server has used so far. It does not depend on other programs.
inline double processorMilliseconds(pid_t process) {
  clockid_t clock;
  timespec time{};
  if (clock_getcpuclockid(process, &clock) != 0 || clock_gettime(clock, &time) != 0) return 0;
  return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
}

inline double medianOf(std::vector<double> all) {
  std::nth_element(all.begin(), all.begin() + all.size() / 2, all.end());
  return all[all.size() / 2];
}

// Prints what a call costs in worlds with these numbers of players. The worlds are sixty days old, and
// upgraded from the first version.
void measureWorlds(const std::vector<int>& sizes);
