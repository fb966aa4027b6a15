#pragma once
#include <ostream>
#include <vector>

#include "engine/object/Object.h"

// How a screen opens with a sample state: with everything that it can show, and the longest texts that it may
// get. Every screen of the game has one; ScreensTest opens them all.
//
//   SCREEN(SellDialog) { Dialog().text(…).open(); }
struct ScreenSample {
  const char* name;
  void (*open)();
};
inline void PrintTo(const ScreenSample& sample, std::ostream* out) { *out << sample.name; }
std::vector<ScreenSample>& screenSamples();
inline int addScreen(const char* name, void (*open)()) {
  screenSamples().push_back({name, open});
  return 0;
}

// For windows that are no screens of their own: the test destroys them, as their owner would.
void closedByItsOwner(engine::Object& window);

#define SCREEN(Name)                                                            \
  static void open##Name();                                                     \
  [[maybe_unused]] static const int added##Name = addScreen(#Name, open##Name); \
  static void open##Name()
