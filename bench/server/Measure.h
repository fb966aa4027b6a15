#pragma once

#include <sys/types.h>

#include <algorithm>
#include <ctime>
#include <functional>
#include <vector>

// What the server's own work has cost so far, however busy the machine is with other things.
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

// What a call costs in worlds of these many players, sixty days old and carried over from the first version.
void measureWorlds(const std::vector<int>& sizes);
