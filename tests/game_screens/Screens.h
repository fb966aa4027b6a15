#pragma once
#include <ostream>
#include <vector>

#include "engine/object/Object.h"

// Opens a screen in a sample state: with everything that it can show, and the longest texts that it may get.
// ScreensTest opens all samples.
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

// For windows that are no screens themselves: the test destroys them, as their owner would.
void closedByItsOwner(engine::Object& window);

#define SCREEN(Name)                                                            \
  static void open##Name();                                                     \
  [[maybe_unused]] static const int added##Name = addScreen(#Name, open##Name); \
  static void open##Name()
