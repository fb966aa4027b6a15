/*
 * Provides the timed steps from which the pages build their `show`. Pauses, opening windows and
 * counting all run through `animate`, so one flag cuts them short together.
 */
#include "game/battle_view/result/ResultPage.h"

namespace Orvane {

Step<> ResultPage::animate(float duration, Ease ease, TweenStep step) {
  for (float passed = 0; passed < duration && !skipped_; passed += world().frameSeconds()) {
    step(eased(ease, passed / duration));
    co_await nextFrame();
  }
  // Runs after a skip and for a duration of zero too, so the end state is reached exactly.
  step(1);
}

Step<> ResultPage::pause(float duration) {
  co_await animate(duration, Ease::linear, [](float) {});
}

Step<> ResultPage::openWindow(Ref<Object> window) {
  window->setActive(true);
  co_await animate(beat, Ease::outCubic, [window](float open) { window->setScale({1, open}); });
}

Step<> ResultPage::countUp(Ref<Text> text, int value) {
  co_await animate(beat, Ease::linear, [text, value](float share) {
    text->text = std::to_string(static_cast<int>(static_cast<double>(share) * value));
  });
}

// A plain tween that does not look at the skip flag, so closing keeps its full length.
Tween ResultPage::closeWindow(Object& window) { return scaleY(window, 0, beat).ease(Ease::outCubic); }

}  // namespace Orvane
