#include "game/ui/dialogs/KeptDialog.h"

#include "game/core/GameManager.h"
#include "game/ui/navigation/UIController.h"

using namespace Orvane;

bool KeptDialog::open(bool setsBusy) {
  if (object().activeSelf()) return false;
  isView = true;
  if (setsBusy) game().state.isDialog = true;
  opening();
  object().toLast();
  object().setActive(true);
  UIController& controller = object().get<UIController>();
  controller.setFadeOutEnd([this](UIController&) {
    // A switch of screens has faded the dialog out.
    if (std::exchange(isView, false)) game().state.isDialog = false;
    object().setActive(false);
  });
  controller.startFadeIn();
  return true;
}

bool KeptDialog::close() {
  UIController& controller = object().get<UIController>();
  if (!isView || controller.state() != UIController::WAIT) return false;
  isView = game().state.isDialog = false;
  controller.startFadeOut();
  return true;
}

bool KeptDialog::backPressed() {
  if (isView && !game().state.isConnect) back();
  return true;
}

void KeptDialog::destroyed() {
  if (isView) game().state.isDialog = false;
}
