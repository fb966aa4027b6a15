#pragma once
#include <ostream>
#include <vector>

#include "engine/object/Object.h"
#include "game/base/MENUTYPE.h"

// Opens a screen in a sample state: with everything that it can show, and the longest texts that it may get.
// ScreensTest opens all samples. Every screen of the menu table has one that names its menu type:
//
//   SCREEN(SellDialog) { Dialog().text(…).open(); }
//   SCREEN(Options, OPTION) { openScreen("Prefabs/UI/MainMenu/UIConfigDialog"); }
struct ScreenSample {
  const char* name;
  void (*open)();
  std::vector<Orvane::MENUTYPE> menus;
};
inline void PrintTo(const ScreenSample& sample, std::ostream* out) { *out << sample.name; }
std::vector<ScreenSample>& screenSamples();
inline int addScreen(ScreenSample sample) {
  screenSamples().push_back(std::move(sample));
  return 0;
}

// For windows that are no screens themselves: the test destroys them, as their owner would.
void closedByItsOwner(engine::Object& window);

#define SCREEN(Name, ...)                                        \
  static void open##Name();                                      \
  [[maybe_unused]] static const int added##Name = addScreen([] { \
    using enum Orvane::MENUTYPE;                                 \
    return ScreenSample{#Name, open##Name, {__VA_ARGS__}};       \
  }());                                                          \
  static void open##Name()
