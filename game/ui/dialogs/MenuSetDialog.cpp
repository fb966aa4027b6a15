/*
 * Unfolds the dialog, then lets its buttons rise one by one. The grid computes their places once
 * and is switched off during the animation, because it would otherwise put the buttons back
 * itself.
 */
#include "game/ui/dialogs/MenuSetDialog.h"

#include "engine/ui/Layout.h"

COMPONENT(MenuSetDialog)

void MenuSetDialog::FadeInStart() {
  GridLayout& grid = _Content->get<GridLayout>();
  // A new dialog has no layout yet, and inactive buttons get no position.
  for (const Ref<Object>& button : _ButtonSet) button->setActive(true);
  grid.arrange();
  grid.setEnabled(false);
  // Filled anew at each opening, in the order of _ButtonSet; ButtonMove() uses the same index for
  // both.
  orgPosSet_.clear();
  for (const Ref<Object>& button : _ButtonSet) {
    const Vec2 place = button->localPosition();
    orgPosSet_.push_back(place.y);
    // Each button starts 600 below its place: one that belongs at y = -100 starts at -700.
    button->setLocalPosition({place.x, place.y - 600});
    button->setActive(false);
  }
  _Dialog->setScale({orgScale_.x, 0});
  scaleY(*_Dialog, 1, m_moveTime).then([this] { run(ButtonMove()); });
}

Step<> MenuSetDialog::ButtonMove() {
  for (std::size_t i = 0; i < _ButtonSet.size(); ++i) {
    _ButtonSet[i]->setActive(true);
    moveY(*_ButtonSet[i], orgPosSet_[i], 0.3f).ease(Ease::outQuad);
    // A move takes 0.3 s but the next begins after 0.1 s, so the movements overlap.
    co_await seconds(0.1);
  }
  _Content->get<GridLayout>().setEnabled(true);
}
