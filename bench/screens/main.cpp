#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <vector>

#include "engine/draw/Screen.h"
#include "game/core/App.h"
#include "game/ui/UIDialog.h"
#include "game/ui/UIFade.h"

// How long a dialog takes to open, and the frames of a fade with their drawing.

namespace {

using Clock = std::chrono::steady_clock;

double milliseconds(Clock::time_point from) {
  return std::chrono::duration<double, std::milli>(Clock::now() - from).count();
}

void report(const char* what, std::vector<double> times) {
  std::sort(times.begin(), times.end());
  fmt::print("{}: median {:.2f} ms, 95% {:.2f} ms, longest {:.2f} ms\n", what, times[times.size() / 2],
             times[times.size() * 95 / 100], times.back());
}

}  // namespace

int main() {
  Orvane::App::Options options;
  options.data = BUILD_DIR "/data";
  options.scene = "Stage";
  options.virtualTime = true;
  Orvane::App app(options);
  Screen screen({.title = "bench", .visible = false, .vsync = false});
  for (int i = 0; i < 10; ++i) app.frame(), screen.draw(world());

  std::vector<double> openings, frames;
  const auto play = [&](int count) {
    for (int i = 0; i < count; ++i) {
      const auto start = Clock::now();
      app.frame();
      screen.draw(world());
      frames.push_back(milliseconds(start));
    }
  };
  for (int i = 0; i < 100; ++i) {
    const auto start = Clock::now();
    UIDialog* dialog = Dialog(UIDialog::LARGE).head("確認").text("この操作はもとにもどせません。\nよろしいですか？").yes([] {}).no().open();
    app.frame();  // its first one
    openings.push_back(milliseconds(start));
    play(8);
    dialog->InvokeOKButton();
    play(8);
  }
  report("a dialog opens", openings);
  report("a frame of its fades", frames);
  frames.clear();
  for (int i = 0; i < 50; ++i) {
    Orvane::UIFade* curtain = Orvane::UIFade::create();
    curtain->startFadeOut();
    play(8);
    curtain->startFadeIn();
    play(8);
    Orvane::UIFade::destroy(curtain);
  }
  report("a frame of the curtain", frames);
}
