#include <fmt/format.h>
#include <unistd.h>

#include <ctime>
#include <fstream>
#include <string>

#include "engine/draw/Screen.h"
#include "game/scenes/App.h"

// Starts the game like its real program, in a hidden window. Prints when the first frames of a scene were
// drawn, and the memory at that moment. The processor time is that of all threads; the wall time includes
// other programs' work.
//   bench-firstframe [SCENE] [FRAMES]

namespace {

double milliseconds(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
}

// The milliseconds since this process started. The system gives the start in ticks since it was booted.
double sinceStart() {
  std::ifstream in("/proc/self/stat");
  std::string word;
  for (int i = 0; i < 22; ++i) in >> word;
  return milliseconds(CLOCK_BOOTTIME) - std::stod(word) * 1000 / static_cast<double>(sysconf(_SC_CLK_TCK));
}

void report(const std::string& what) {
  std::ifstream in("/proc/self/smaps_rollup");
  double all = 0, own = 0;
  for (std::string line; std::getline(in, line);) {
    if (line.starts_with("Rss:")) all = std::stod(line.substr(4)) / 1024;
    if (line.starts_with("Private_")) own += std::stod(line.substr(line.find(':') + 1)) / 1024;
  }
  fmt::print("{:<9} clock {:4.0f} ms, processor {:4.0f} ms, memory {:3.0f} MB, {:3.0f} MB of it its own\n",
             what, sinceStart(), milliseconds(CLOCK_PROCESS_CPUTIME_ID), all, own);
}

}  // namespace

int main(int count, char** arguments) {
  report("main");
  Orvane::App::Options options;
  options.data = BUILD_DIR "/data";
  options.scene = count > 1 ? arguments[1] : "Logo";
  Orvane::App app(options);
  app.frame();
  report("scene");
  Screen screen({.title = "bench", .visible = false, .vsync = false});
  report("window");
  const int frames = count > 2 ? std::stoi(arguments[2]) : 1;
  for (int i = 1; i <= frames; ++i) {
    app.frame();
    screen.draw(world());
    report("frame " + std::to_string(i));
  }
}
