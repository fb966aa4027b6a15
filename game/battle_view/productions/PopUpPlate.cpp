/*
 * Runs a plate's opening, pause and closing as one step, which hides the plate again at the end.
 */
#include "game/battle_view/productions/PopUpPlate.h"

namespace Orvane {

void PopUpPlate::StartAppearance() {
  Hide();
  object().setActive(true);
  runWhileOn(appear());
}

Step<> PopUpPlate::appear() {
  // Full width, no height: the plate unfolds vertically.
  object().setScale({1, 0});
  co_await scaleY(object(), 1, m_animationTime);
  co_await seconds(m_showingTime);
  co_await scaleTo(object(), 0, m_animationTime);
  Hide();
}

void PopUpPlate::Hide() {
  cancelTweens(object());
  object().setActive(false);
}

}  // namespace Orvane
