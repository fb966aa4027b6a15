#include <fmt/format.h>
#include <sys/resource.h>
#include <unistd.h>

#include <chrono>
#include <ctime>
#include <fstream>
#include <string>

#include "engine/draw/Screen.h"
#include "game/core/App.h"

// Starts the game as a player does, in a hidden window, up to the first frame that shows a scene, and prints
// how long it took and the memory then. The processor's time counts all threads; the time on the clock is
// longer on a busy machine.
//   bench-firstframe [SCENE] [FRAMES]

namespace {

double processorMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
}

// From the start of the process, which the system notes in ticks since it booted.
double clockMilliseconds() {
  std::ifstream in("/proc/self/stat");
  std::string word;
  for (int i = 0; i < 22; ++i) in >> word;
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) * 1000 + static_cast<double>(now.tv_nsec) / 1e6 -
         std::stod(word) * 1000 / static_cast<double>(sysconf(_SC_CLK_TCK));
}

// Megabytes: all that is in memory, and what of it belongs to this process alone.
std::pair<double, double> memory() {
  std::ifstream in("/proc/self/smaps_rollup");
  std::string line;
  double all = 0, own = 0;
  while (std::getline(in, line)) {
    if (line.starts_with("Rss:")) all = std::stod(line.substr(4)) / 1024;
    if (line.starts_with("Private_")) own += std::stod(line.substr(line.find(':') + 1)) / 1024;
  }
  return {all, own};
}

void report(const char* what) {
  const auto [all, own] = memory();
  fmt::print(
      "{}: {:.0f} ms on the clock, {:.0f} ms of the processor, {:.0f} MB in memory, {:.0f} MB its own\n",
      what, clockMilliseconds(), processorMilliseconds(), all, own);
}

}  // namespace

int main(int count, char** arguments) {
  report("main");
  Orvane::App::Options options;
  options.data = BUILD_DIR "/data";
  options.scene = count > 1 ? arguments[1] : "Stage";
  options.virtualTime = true;
  Orvane::App app(options);
  report("app");
  Screen screen({.title = "bench", .visible = false, .vsync = false});
  report("window");
  const int frames = count > 2 ? std::stoi(arguments[2]) : 2;  // the first one loads the scene
  for (int i = 0; i < frames; ++i) {
    app.frame();
    screen.draw(world());
    report(("frame " + std::to_string(i + 1)).c_str());
  }
}
