/*
 * Turns the wanted look of the two system bars into Android window flags and sends them to the
 * device. The setters compare the new value with the old one and, on a change, have
 * applyUIStates() recompute both flag words from the whole state; setFlags() and
 * setSystemUiVisibility() then drop values equal to those sent last. Colours go out separately
 * through applyUIColors(). All of it shares one static state, which the public accessors reach
 * through state() and the sending code through rawState().
 */
#include "game/device/SystemUIConfig.h"

#include <utility>

#include "game/device/Plugin.h"

namespace {

using Orvane::Plugin;

void tellWindow(const char* method, const Plugin::Arguments& arguments) {
  // The activity is looked up for each call; where there is none, the call is dropped.
  if (const auto activity = Plugin::create(Orvane::currentActivity)) activity->call(method, arguments);
}

std::int64_t number(std::int64_t value) { return value; }
// The device expects colours as signed numbers.
std::int64_t signedColor(std::uint32_t argb) { return static_cast<std::int32_t>(argb); }

}  // namespace

// The apply functions use this accessor because state() itself calls them on its first use.
SystemUIConfig::State& SystemUIConfig::rawState() {
  static State state;
  return state;
}

// The first call makes both bars black.
SystemUIConfig::State& SystemUIConfig::state() {
  static bool used = false;
  if (!used) {
    used = true;
    // With untouched defaults both flag words are 0, equal to the stored ones, so this sends
    // nothing and only the colours go out.
    applyUIStates();
    applyUIColors();
  }
  return rawState();
}

void SystemUIConfig::statusBarState(States value) {
  if (std::exchange(state().status, value) != value) applyUIStates();
}
void SystemUIConfig::navigationBarState(States value) {
  if (std::exchange(state().navigation, value) != value) applyUIStates();
}
void SystemUIConfig::dimmed(bool value) {
  if (std::exchange(state().dimmed, value) != value) applyUIStates();
}
void SystemUIConfig::statusBarColor(std::uint32_t argb) {
  if (std::exchange(state().statusColor, argb) == argb) return;
  applyUIColors();
  // The flags depend on the colours too: a colour other than the default turns on the drawing of
  // bar backgrounds.
  applyUIStates();
}
void SystemUIConfig::navigationBarColor(std::uint32_t argb) {
  if (std::exchange(state().navigationColor, argb) == argb) return;
  applyUIColors();
  applyUIStates();
}

void SystemUIConfig::applyUIStates() {
  State& now = rawState();
  const bool coloured =
      now.statusColor != DEFAULT_BACKGROUND_COLOR || now.navigationColor != DEFAULT_BACKGROUND_COLOR;
  int flags = coloured ? WINDOW_FLAG_DRAWS_SYSTEM_BAR_BACKGROUNDS : 0;
  int visibility = now.dimmed ? VIEW_SYSTEM_UI_FLAG_LOW_PROFILE : 0;

  // Hidden leaves the remembered translucency as it was, so a bar that was translucent before it
  // was hidden keeps its translucent flag.
  if (now.status != States::Unknown && now.status != States::Hidden)
    now.translucentStatus = now.status == States::TranslucentOverContent;
  if (now.status == States::Hidden)
    flags |= WINDOW_FLAG_FULLSCREEN | WINDOW_FLAG_LAYOUT_IN_SCREEN;
  else if (now.status != States::Unknown)
    flags |= WINDOW_FLAG_FORCE_NOT_FULLSCREEN;
  // TranslucentOverContent alone, with default colours, gives flags 0x800 | 0x100 | 0x4000000 =
  // 0x4000900 and visibility 1024.
  if (now.status == States::VisibleOverContent || now.status == States::TranslucentOverContent) {
    flags |= WINDOW_FLAG_LAYOUT_IN_SCREEN;
    visibility |= VIEW_SYSTEM_UI_FLAG_LAYOUT_FULLSCREEN;
  }
  if (now.status != States::Unknown && now.translucentStatus) flags |= WINDOW_FLAG_TRANSLUCENT_STATUS;

  if (now.navigation != States::Unknown && now.navigation != States::Hidden) {
    now.translucentNavigation = now.navigation == States::TranslucentOverContent;
    visibility |= VIEW_SYSTEM_UI_FLAG_LAYOUT_STABLE;
  }
  if (now.navigation == States::VisibleOverContent || now.navigation == States::TranslucentOverContent)
    visibility |= VIEW_SYSTEM_UI_FLAG_LAYOUT_HIDE_NAVIGATION;
  // Hiding the navigation bar gives 4 | 2 | 4096 = 4102.
  if (now.navigation == States::Hidden)
    visibility |= VIEW_SYSTEM_UI_FLAG_FULLSCREEN | VIEW_SYSTEM_UI_FLAG_HIDE_NAVIGATION |
                  VIEW_SYSTEM_UI_FLAG_IMMERSIVE_STICKY;
  if (now.navigation != States::Unknown && now.translucentNavigation)
    flags |= WINDOW_FLAG_TRANSLUCENT_NAVIGATION;

  setFlags(flags);
  setSystemUiVisibility(visibility);
}

void SystemUIConfig::applyUIColors() {
  // The default 0xff000000 goes out as -16777216.
  tellWindow("setStatusBarColor", {signedColor(rawState().statusColor)});
  tellWindow("setNavigationBarColor", {signedColor(rawState().navigationColor)});
}

void SystemUIConfig::setFlags(int value) {
  if (std::exchange(rawState().flags, value) == value) return;
  // The second argument is Android's mask, so the call touches just the bits set in value.
  tellWindow("setFlags", {number(value), number(value)});
  tellWindow("setSoftInputMode", {number(WINDOW_FLAG_SOFT_INPUT_ADJUST_NOTHING)});
}

void SystemUIConfig::setSystemUiVisibility(int value) {
  if (std::exchange(rawState().visibility, value) == value) return;
  tellWindow("setSystemUiVisibility", {number(value)});
}

// These calls go straight to the window and leave the stored flags alone, so the comparison in
// setFlags() doesn't take them into account.
void SystemUIConfig::setNotScreenResizeAndroidSetting() {
  tellWindow("setSoftInputMode", {number(WINDOW_FLAG_SOFT_INPUT_ADJUST_NOTHING)});
  tellWindow("addFlags", {number(WINDOW_FLAG_FORCE_NOT_FULLSCREEN)});
  tellWindow("clearFlags", {number(WINDOW_FLAG_FULLSCREEN)});
}
