#pragma once
#include <cstdint>
#include <string>

#include "engine/draw/Drawable.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"

// A mark that bounces while a text waits for a touch.
class TapMark : public Component {
 protected:
  void created() override { rest_ = object().localPosition(); }
  void switchedOn() override { runWhileOn(bounce()); }
  void switchedOff() override;

 private:
  Step<> bounce();
  Vec2 rest_;
};

// A plain text box with a bouncing mark. A tap anywhere shows the next page.
class TalkWindow : public Component {
 public:
  static TalkWindow* Create(Object& parent);

  Ref<TapMark> tap;
  Ref<Text> headtxt, maintxt;
  FIELDS(tap, headtxt, maintxt)

  // Uses the built-in texts, or with `bAsset` those from the server.
  void setTextAsset(const std::string& id, bool bAsset);
  bool isEndScenario() const { return ended_; }
  bool isEndAction = false;                                   // hide the mark after the last page
  void setAction(bool bAction) { tap->setEnabled(bAction); }  // whether the mark bounces
  void setActive(bool bActive);
  void setPosition(float x, float y) { object().setLocalPosition({x, y}); }
  void destroy() { object().destroy(); }

 protected:
  void frame() override;

 private:
  void show(int page);

  std::string scenario_;
  int page_ = 0, pages_ = 0;
  bool asset_ = false, enabled_ = false, ended_ = false;
};

// A line of text that shows tips in turn.
class TipsObject : public Component {
 public:
  float _ViewingTime = 3, _OutAnimTime = 0.5f, _InAnimTime = 0.5f;
  FIELDS(_ViewingTime, _OutAnimTime, _InAnimTime)

 protected:
  void started() override { runLasting(showTips()); }

 private:
  Step<> showTips();
};
