// Measures what it costs the frame thread to open the portals' lists with 100 entries, and to scroll them to
// the end.
#include <fmt/format.h>

#include <algorithm>

#include "bench/Drawing.h"
#include "bench/Measure.h"
#include "engine/ui/ScriptedPlayer.h"
#include "game/portal/lists/RowList.h"
#include "game/scenes/App.h"
#include "game/scenes/LocalContent.h"
#include "tests/PortalSamples.h"

using namespace PortalSamples;

// Times come from threadMilliseconds(), so work done by other threads is not in the figures.
int main() {
  App::Options options;
  options.data = BUILD_DIR "/data";
  options.scene = "Stage";
  options.virtualTime = true;
  App app(options);
  Screen screen({.title = "bench", .visible = false, .vsync = false});
  std::vector<double> frames;
  double logic = 0;  // the longest frame without its drawing
  ScriptedPlayer player([&] {
    const double start = threadMilliseconds();
    app.frame();
    // Read before draw(), so it holds the game's share alone, while the entry in frames spans
    // both.
    logic = std::max(logic, threadMilliseconds() - start);
    draw(screen);
    frames.push_back(threadMilliseconds() - start);
  });
  player.wait(2);
  loadLocalContent(options.data);

  const std::pair<const char*, ListView& (*)()> lists[] = {
      {"shares", []() -> ListView& { return openShares(100); }},
      {"rescue", []() -> ListView& { return openFights("Prefabs/UI/Relief/UIReliefList", 100); }},
      {"bosses", []() -> ListView& { return openFights("Prefabs/UI/PortalDetail/PortalBossList", 100); }}};
  for (int round = 0; round < 2; ++round)  // the first round also loads pictures and glyphs
    for (const auto& [name, open] : lists) {
      const double start = threadMilliseconds();
      ListView& list = open();
      player.wait(1);
      // Covers building the list and the frames run by the first wait.
      const double opening = threadMilliseconds() - start;
      player.wait(15);
      // Frames of opening and settling must not count as scrolling, so both figures start anew
      // here.
      frames.clear();
      logic = 0;
      // Rows join the content while the list is scrolled, so the end is reached once all 100 are
      // there. The number must match the one given to the openers above.
      while (list.LeftFrame->get<RowList>().content->children().size() < 100) {
        player.drag({-90, -300}, {-90, 260}, 6);
        player.wait(20);
      }
      // Sorted, the frames give their ranks by index: of 200, frames[100] is the median,
      // frames[198] the 99% mark and the last one the longest.
      std::ranges::sort(frames);
      fmt::print(
          "{}: opens in {:5.1f} ms; {} frames of scrolling, median {:4.1f}, 99% {:4.1f}, longest {:4.1f}"
          " ({:.1f} without drawing)\n",
          name, opening, frames.size(), frames[frames.size() / 2], frames[frames.size() * 99 / 100],
          frames.back(), logic);
      list.object().destroy();
      player.wait(2);
    }
}
