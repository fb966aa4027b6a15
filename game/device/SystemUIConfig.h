#pragma once
#include <cstdint>

// The look of the phone's status bar and navigation bar. Only changes are sent to the device.
class SystemUIConfig {
 public:
  enum class States { Unknown, Visible, VisibleOverContent, TranslucentOverContent, Hidden };
  static constexpr std::uint32_t DEFAULT_BACKGROUND_COLOR = 0xff000000;

  // The device's names and values.
  static constexpr int VIEW_SYSTEM_UI_FLAG_VISIBLE = 0, VIEW_SYSTEM_UI_FLAG_LOW_PROFILE = 1,
                       VIEW_SYSTEM_UI_FLAG_HIDE_NAVIGATION = 2, VIEW_SYSTEM_UI_FLAG_FULLSCREEN = 4,
                       VIEW_SYSTEM_UI_FLAG_LAYOUT_STABLE = 256,
                       VIEW_SYSTEM_UI_FLAG_LAYOUT_HIDE_NAVIGATION = 512,
                       VIEW_SYSTEM_UI_FLAG_LAYOUT_FULLSCREEN = 1024,
                       VIEW_SYSTEM_UI_FLAG_IMMERSIVE_STICKY = 4096;
  static constexpr int WINDOW_FLAG_FULLSCREEN = 0x400, WINDOW_FLAG_FORCE_NOT_FULLSCREEN = 0x800,
                       WINDOW_FLAG_LAYOUT_IN_SCREEN = 0x100, WINDOW_FLAG_TRANSLUCENT_STATUS = 0x4000000,
                       WINDOW_FLAG_TRANSLUCENT_NAVIGATION = 0x8000000,
                       WINDOW_FLAG_DRAWS_SYSTEM_BAR_BACKGROUNDS = int(0x80000000);
  static constexpr int WINDOW_FLAG_SOFT_INPUT_ADJUST_NOTHING = 48;

  static States statusBarState() { return state().status; }
  static States navigationBarState() { return state().navigation; }
  static bool dimmed() { return state().dimmed; }
  static std::uint32_t statusBarColor() { return state().statusColor; }
  static std::uint32_t navigationBarColor() { return state().navigationColor; }
  static void statusBarState(States value);
  static void navigationBarState(States value);
  static void dimmed(bool value);
  static void statusBarColor(std::uint32_t argb);
  static void navigationBarColor(std::uint32_t argb);

  static void applyUIStates();
  static void applyUIColors();
  static void setFlags(int value);
  static void setSystemUiVisibility(int value);
  // The keyboard then lies over the game instead of squeezing it.
  static void setNotScreenResizeAndroidSetting();

 private:
  struct State {
    States status = States::Unknown, navigation = States::Unknown;
    std::uint32_t statusColor = DEFAULT_BACKGROUND_COLOR, navigationColor = DEFAULT_BACKGROUND_COLOR;
    bool dimmed = false;
    // Whether a hidden bar will be translucent when it is shown again.
    bool translucentStatus = false, translucentNavigation = false;
    int flags = 0, visibility = 0;  // the values sent last
  };
  static State& state();
  static State& rawState();
};
