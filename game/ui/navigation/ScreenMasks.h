#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/text/Text.h"
#include "game/base/Engine.h"

// A full-screen background that swallows touches, placed behind a window. Of several only the newest shows.
class ScreenBgMask : public Component {
 public:
  using FuncOnClickDelegate = std::function<void(Object&)>;
  FuncOnClickDelegate funcOnClick;

  static ScreenBgMask* Create();
  static ScreenBgMask* CreateWithTarget(Object& target, FuncOnClickDelegate funcOnClick);
  void OnClick();
  void operations(Operations& list) override { OPERATION(OnClick) }

 protected:
  void destroyed() override;

 private:
  static std::vector<Ref<ScreenBgMask>> masks_;  // oldest first
};

// A single full-screen object that blocks touches in front of everything.
class ScreenFrontMask : public Component {
 public:
  static void SetActive(bool bact);
  static bool Status();
};

// A message in front of everything, which can only be closed by code.
class NotificationWindow : public Component {
 public:
  static void Open(const std::string& text);  // replaces the text when a window is already open
  static void Close();

  Ref<Text> msgText;
  FIELDS(msgText)
};
