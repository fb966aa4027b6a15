#pragma once
#include <algorithm>
#include <chrono>

// Milliseconds that the fastest of several runs took: what else the machine does only ever adds to it.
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
