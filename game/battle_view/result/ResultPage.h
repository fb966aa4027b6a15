#pragma once
#include <functional>

#include "engine/text/Text.h"
#include "game/base/Engine.h"
#include "game/base/OrvaneCommon.h"
#include "game/battle_view/result/ResultViewState.h"

namespace Orvane {

// One page of the result screen. A page tells its show once, in the steps below. After a skip these take no
// time any more, so that the show runs to its end within the frame: there is no second way to the last
// picture that could differ from the first.
class ResultPage : public Component {
 public:
  virtual void initialize(const ResultViewState& state) = 0;  // behind the curtain; the state outlives it
  virtual bool isReady() const { return true; }
  virtual Step<> show() = 0;
  virtual Step<> close() { co_return; }  // only pages that another one follows need to

  void skipAnimation() { skipped_ = true; }

 protected:
  static constexpr float beat = OrvaneCommon::UIMoveTime;

  bool skipped() const { return skipped_; }
  void resumeAnimation() { skipped_ = false; }
  Step<> animate(float duration, Ease ease, TweenStep step);  // from 0 to 1
  Step<> pause(float duration);
  Step<> openWindow(Ref<Object> window);
  Step<> countUp(Ref<Text> text, int value);
  static Tween closeWindow(Object& window);

 private:
  bool skipped_ = false;
};

}  // namespace Orvane
