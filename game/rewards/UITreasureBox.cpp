/*
 * Waits a second, starts the opening animation, and calls the stored callback one second after
 * that.
 */
#include "game/rewards/UITreasureBox.h"

COMPONENT(UITreasureBox)

void UITreasureBox::Play(std::function<void()> complete) {
  onComplete = std::move(complete);
  run(open());
}

Step<> UITreasureBox::open() {
  co_await seconds(1);
  chest->play("open_chest", false);
  co_await seconds(1);
  if (onComplete) onComplete();
}
