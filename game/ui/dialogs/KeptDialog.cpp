#include "game/ui/dialogs/KeptDialog.h"

#include "game/core/GameManager.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;

bool KeptDialog::open(bool setsBusy) {
  if (object().activeSelf()) return false;
  isView = true;
  if ((setsBusy_ = setsBusy)) game().state.isDialog = true;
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
  if (!isView || controller.state() != UIController::WAIT) return false;
  ended();
  controller.startFadeOut();
  return true;
}

bool KeptDialog::backPressed() {
  if (isView && !game().state.isConnect) back();
  return true;
}

void KeptDialog::destroyed() { ended(); }

// A dialog that has not set the busy flag leaves the flag alone: somebody else may have set it.
void KeptDialog::ended() {
  if (std::exchange(isView, false) && setsBusy_) game().state.isDialog = false;
}
