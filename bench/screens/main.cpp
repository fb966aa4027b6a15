/*
 * Runs the application on virtual time with an invisible window, and opens and confirms a dialog
 * 60 times, then runs a curtain out and in 30 times. Each measured piece of work goes into one of
 * several sample sets, which are printed at the end. The first 20 frames have a set of their own
 * that is not printed, so the costs of starting up stay out of the results.
 */
#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <vector>

#include "bench/Measure.h"
#include "engine/draw/Screen.h"
#include "game/scenes/App.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/UIFade.h"

// Measures how long a dialog takes to open, and the drawn frames of a fade.

namespace {

// print() sorts first, because its indices are ranks: of 60 openings it shows number 30 as the
// median and number 57 for 95%. It needs at least one sample.
struct Times : Samples {
  void print(const char* what) {
    sort();
    fmt::print("{:<22} least {:6.2f}  median {:6.2f}  95% {:6.2f}  processor: median {:6.2f}  95% {:6.2f}\n",
               what, wall.front(), wall[wall.size() / 2], wall[wall.size() * 95 / 100],
               processor[processor.size() / 2], processor[processor.size() * 95 / 100]);
  }
};

}  // namespace

int main() {
  Orvane::App::Options options;
  options.data = BUILD_DIR "/data";
  options.scene = "Stage";
  options.virtualTime = true;
  Orvane::App app(options);
  Screen screen({.title = "bench", .visible = false, .vsync = false});
  const auto play = [&](int count, Times& times) {
    for (int i = 0; i < count; ++i)
      times.add([&] {
        app.frame();
        screen.shot(world());  // reads the picture back, so it must have been drawn
      });
  };
  Times first, openings, fades, curtains;
  play(20, first);
  for (int i = 0; i < 60; ++i) {
    UIDialog* dialog = nullptr;
    openings.add([&] {
      dialog = Dialog(UIDialog::LARGE).head("確認").text("よろしいですか？").yes([] {}).no().open();
      app.frame();
    });
    play(8, fades);
    dialog->InvokeOKButton();
    play(8, fades);
  }
  for (int i = 0; i < 30; ++i) {
    Orvane::UIFade* curtain = Orvane::UIFade::create();
    curtain->startFadeOut();
    play(8, curtains);
    curtain->startFadeIn();
    play(8, curtains);
    Orvane::UIFade::destroy(curtain);
  }
  fmt::print("milliseconds\n");
  openings.print("a dialog opens");
  fades.print("a frame of its fades");
  curtains.print("a frame of the curtain");
}
