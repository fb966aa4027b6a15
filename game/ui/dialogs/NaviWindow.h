/*
 * Declares a component that leads through the numbered pages of one scenario, with texts, a
 * character and a picture. The caller hands in a scenario id and a completion callback, then can
 * poll the state through buttonEvent and isEndScenario. Some calls just store a wish for later,
 * such as setComplete and setAfterCompleteDestory, while setPosition and destroy act at once.
 */
#pragma once
#include <functional>
#include <string>

#include "engine/draw/Drawable.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/data/master/TextMasters.h"

// The window in which the guide explains something, page by page, sometimes with a picture.
class NaviWindow : public Component {
 public:
  using onCompleteCallback = std::function<void()>;
  static NaviWindow* Create();

  Ref<Object> panel, background;
  Ref<CanvasGroup> groupBG, group;
  Ref<Text> headText, mainText;
  Ref<Object> charPoint, picturePoint;
  Ref<Button> nextButton;
  FIELDS(panel, background, groupBG, group, headText, mainText, charPoint, picturePoint, nextButton)

  void setTextAsset(const std::string& id);  // shows nothing when the scenario has no pages
  // Holds a single callback, so a second call replaces the first.
  void setComplete(onCompleteCallback callback) { complete_ = std::move(callback); }
  // Takes no argument, so a caller cannot withdraw the wish through it.
  void setAfterCompleteDestory() { destroyAfter_ = true; }
  void fadeOut(bool bDestory);
  bool buttonEvent() const { return takesTaps_; }
  void onEventClick();
  void setActive(bool bActive);
  // Moves `panel` relative to its parent, unlike TalkWindow, which moves the component's own
  // object.
  void setPosition(float x, float y) { panel->setLocalPosition({x, y}); }
  void disableView();
  bool isEndScenario() const { return ended_; }
  bool isEndAction = false;
  void destroy() { object().destroy(); }
  void operations(Operations& list) override { OPERATION(onEventClick) }

 protected:
  void created() override;

 private:
  void show(int page);
  void showCharacter(const Orvane::MasterScenarioInfo& line);
  void showPicture(const std::string& bundle, const std::string& asset);
  void setMotion();
  void setAlpha(float alpha);

  onCompleteCallback complete_;
  std::string scenario_;
  int page_ = 0, pages_ = 0;
  bool enabled_ = false, ended_ = false, takesTaps_ = false, destroyAfter_ = false;

  Ref<Object> character_, picture_;
  std::string pictureName_;
  int characterId_ = 0, motion_ = 0, motionBefore_ = 0;
  std::string motionName_;
  bool characterLoads_ = false, pictureLoads_ = false;
};
