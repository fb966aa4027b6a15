#pragma once
#include <functional>

#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"
#include "game/battle_view/result/ResultViewState.h"

namespace Orvane {

// One page of the result screen. `show` is written once, with the steps below. After a skip these steps
// take no time, so that `show` reaches its end within the same frame. So a skipped page always ends
// with the same picture.
class ResultPage : public Component {
 public:
  virtual void initialize(const ResultViewState& state) = 0;  // behind the curtain; `state` outlives the page
  virtual bool isReady() const { return true; }
  virtual Step<> show() = 0;
  virtual Step<> close() { co_return; }  // only needed on pages that have a next page

  void skipAnimation() { skipped_ = true; }

 protected:
  static constexpr float beat = OrvaneCommon::UIMoveTime;

  bool skipped() const { return skipped_; }
  void resumeAnimation() { skipped_ = false; }
  Step<> animate(float duration, Ease ease, TweenStep step);  // `step` gets values from 0 to 1
  Step<> pause(float duration);
  Step<> openWindow(Ref<Object> window);
  Step<> countUp(Ref<Text> text, int value);
  static Tween closeWindow(Object& window);

 private:
  bool skipped_ = false;
};

}  // namespace Orvane
