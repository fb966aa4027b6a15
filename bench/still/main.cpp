/*
 * Compares the processor time of a frame under four conditions: as played, without drawing, with
 * every frame drawn, and with hidden parts drawn as well. The one test opens the home scene and
 * then seven menus. For each, measure switches the shared screen and images from one condition to
 * the next and back, so the order of its steps matters.
 */
#include <fmt/format.h>

#include <ctime>

#include "bench/Drawing.h"
#include "engine/draw/Image.h"
#include "tests/HomeTest.h"
#include "tests/PreparedWorld.h"

// Measures what the game costs while the player reads a screen on which nothing moves: the processor time of
// all threads. For comparison, it also measures drawing everything in every frame, including what is not
// visible.

namespace {

class Still : public HomeTest {
 protected:
  Still() { PreparedWorld(server).monsters(30).fullTeam(); }

  static double millisecondsAFrame(const std::function<void()>& frame) {
    constexpr int frames = 90;
    // std::clock counts the whole process, not only this thread. finishDrawing runs before the
    // second reading, so its cost is spread over the 90 frames.
    const std::clock_t start = std::clock();
    for (int i = 0; i < frames; ++i) frame();
    finishDrawing(screen());
    return static_cast<double>(std::clock() - start) * 1000 / CLOCKS_PER_SEC / frames;
  }
  static void setOpaque(bool opaque) {
    for (const auto& root : engine::world().roots())
      for (const engine::Image* image : root->allInChildren<engine::Image>())
        if (image->sprite && image->sprite->name == "menu")
          const_cast<engine::Image*>(image)->opaque = opaque;
  }
  void measure(const char* what) {
    const auto drawn = [this] {
      app.frame();
      screen().draw(engine::world());
    };
    // These frames aren't counted; they give the screen time to come to rest.
    for (int i = 0; i < 90; ++i) drawn();
    const double now = millisecondsAFrame(drawn), logic = millisecondsAFrame([this] { app.frame(); });
    screen().restless = true;
    const double restless = millisecondsAFrame(drawn);
    // restless is still on here, so this figure adds the hidden parts to the work of the previous
    // one.
    setOpaque(false);
    const double all = millisecondsAFrame(drawn);
    // Both switches go back, or the next menu would be measured in this state.
    setOpaque(true);
    screen().restless = false;
    fmt::print(
        "{:<10} {:5.2f} ms a frame, {:5.2f} of them without drawing; every frame drawn {:5.2f}, with what "
        "is hidden {:5.2f}\n",
        what, now, logic, restless, all);
  }
};

TEST_F(Still, Menus) {
  goHome();
  measure("home");
  for (const auto& [name, menu] : {std::pair("main menu", MENUTYPE::MAINMENU),
                                   {"presents", MENUTYPE::PRESENT},
                                   {"friends", MENUTYPE::FRIENDMENU},
                                   {"profile", MENUTYPE::PROFILE},
                                   {"shop", MENUTYPE::SHOPMENU},
                                   {"monsters", MENUTYPE::MONSTERMENU},
                                   {"options", MENUTYPE::OPTION}}) {
    game().setUITransition(menu);
    player.wait(120);
    measure(name);
  }
}

}  // namespace

int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  return RUN_ALL_TESTS();
}
