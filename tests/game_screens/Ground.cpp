#include "game/core/AppManager.h"
#include "game/ui/Connecting_Anim.h"
#include "game/ui/LayerSet.h"
#include "game/ui/ScreenMasks.h"
#include "game/ui/TalkWindow.h"
#include "game/ui/UIDialog.h"
#include "tests/game_screens/Screens.h"

// The dialogs and windows that every part of the game uses.

namespace {

std::string lines(int count) {
  std::string text = "この操作は、もとにもどせません。";
  for (int i = 1; i < count; ++i) text += "\nよろしいか、もういちどみてください。";
  return text;
}

}  // namespace

SCREEN(SmallDialog) {
  Dialog(UIDialog::SMALL).head("モンスターの売却確認").text(lines(4)).yes([] {}).no().open();
}
SCREEN(SmallDialogWithOneButton) { Dialog(UIDialog::SMALL).head("おしらせ").text(lines(6)).close().open(); }
SCREEN(MediumDialog) {
  Dialog(UIDialog::MEDIUM).head("モンスターの売却確認").text(lines(9)).yes([] {}).no().open();
}
SCREEN(LargeDialog) {
  Dialog(UIDialog::LARGE).head("モンスターの売却確認").text(lines(16)).ok(UIPageFooter::AGREE).cancel(UIPageFooter::DISAGREE).open();
}
SCREEN(MaintenanceDialog) { UIDialog::createMaintenanceDialog(lines(40), "メンテナンス中", {}); }
SCREEN(ErrorDialog) { Orvane::AppManager::getInstance().checkFatalError(209999, true); }
SCREEN(ExitDialog) { Orvane::AppManager::getInstance().createAppExitDialog(); }
SCREEN(Connecting) {
  Connecting_Anim::create();
  Connecting_Anim::getInstance()->show(true);
}
SCREEN(Talk) {
  static constexpr const char* id = "initsylph";
  TalkWindow::Create(*Orvane::LayerSet::getParentCanvasPoint("UIPoint"))->setTextAsset(id, false);
}
SCREEN(Footer) {
  Object& page = Template("Prefabs/Test/Page").instantiate(Orvane::LayerSet::getParentCanvasPoint("UIPoint"));
  UIPageFooter* footer = UIPageFooter::Create(page);
  footer->SetReturnEvent([] {});
  footer->SetExtraEvent1([] {});
  footer->SetExtraLabel1(UIPageFooter::EVOLUTION_CONFIRMATION);
  footer->SetExtraEvent2([] {});
  footer->SetExtraLabel2(UIPageFooter::OBSERVATION);
}
SCREEN(Notification) { NotificationWindow::Open("データを準備しています。\nしばらくおまちください。"); }
