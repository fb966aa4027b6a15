#pragma once
#include <algorithm>
#include <chrono>
#include <ctime>
#include <fstream>
#include <vector>

// The processor time that this thread has used. It does not depend on other programs.
inline double threadMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// The milliseconds of the fastest of several runs, because other programs only make a run slower.
template <class Run>
double milliseconds(int runs, Run run) {
  double best = 1e9;
  for (int i = 0; i < runs; ++i) {
    const auto start = std::chrono::steady_clock::now();
    run();
    best = std::min(
        best, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  return best;
}

inline double residentMegabytes() {
  double all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return resident * 4096 / 1e6;
}

// Measures runs one by one: their wall time, and the processor time of all threads, which does not depend on other
// programs.
struct Samples {
  std::vector<double> wall, processor;

  template <class Run>
  void add(Run run) {
    const auto start = std::chrono::steady_clock::now();
    const std::clock_t work = std::clock();
    run();
    processor.push_back(static_cast<double>(std::clock() - work) * 1000 / CLOCKS_PER_SEC);
    wall.push_back(
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  void sort() {
    std::ranges::sort(wall);
    std::ranges::sort(processor);
  }
};
