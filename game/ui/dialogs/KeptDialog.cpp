/*
 * Shows and hides a dialog that stays in its screen. isOpen_ and busy_ end together in ended(),
 * which close(), the end of a fade and destruction all reach; calling it twice does no harm.
 */
#include "game/ui/dialogs/KeptDialog.h"

#include "game/core/GameManager.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;

bool KeptDialog::open(bool setsBusy) {
  // Tests the object, not isOpen_: during the fade-out isOpen_ is already false, but the object is
  // still active.
  if (object().activeSelf()) return false;
  isOpen_ = true;
  if (setsBusy) busy_.emplace();
  // Lets the derived dialog fill in its content before it becomes visible.
  opening();
  object().toLast();
  object().setActive(true);
  UIController& controller = object().get<UIController>();
  controller.setFadeOutEnd([this](UIController&) {
    ended();  // when a switch of screens has faded the dialog out
    object().setActive(false);
  });
  controller.startFadeIn();
  return true;
}

bool KeptDialog::close() {
  UIController& controller = object().get<UIController>();
  if (!isOpen_ || controller.state() != UIController::WAIT) return false;
  ended();
  controller.startFadeOut();
  return true;
}

bool KeptDialog::backPressed() {
  // While a server call runs the key does nothing, but it is still used up.
  if (isOpen_ && !game().state.isConnect) back();
  return true;
}

void KeptDialog::destroyed() { ended(); }

void KeptDialog::ended() {
  isOpen_ = false;
  busy_.reset();
}
