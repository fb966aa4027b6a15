#pragma once
#include <cstdint>
#include <string>

#include "engine/draw/Drawable.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"

// The mark that bounces while a text waits for a touch.
class TapMark : public Component {
 protected:
  void created() override { rest_ = object().localPosition(); }
  void switchedOn() override { runWhileOn(bounce()); }
  void switchedOff() override;

 private:
  Step<> bounce();
  Vec2 rest_;
};

// A plain text box that a tap anywhere leads on, with a bouncing mark.
class TalkWindow : public Component {
 public:
  static TalkWindow* Create(Object& parent);

  Ref<TapMark> tap;
  Ref<Text> headtxt, maintxt;
  FIELDS(tap, headtxt, maintxt)

  // From the texts that came with the game, or (bAsset) from the server's.
  void setTextAsset(const std::string& id, bool bAsset);
  bool isEndScenario() const { return ended_; }
  bool isEndAction = false;                                   // the mark goes with the last page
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

// Tips that follow one another in a line of text.
class TipsObject : public Component {
 public:
  float _ViewingTime = 3, _OutAnimTime = 0.5f, _InAnimTime = 0.5f;
  FIELDS(_ViewingTime, _OutAnimTime, _InAnimTime)

 protected:
  void started() override { runLasting(showTips()); }

 private:
  Step<> showTips();
};
