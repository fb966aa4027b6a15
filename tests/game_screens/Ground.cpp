/*
 * Opens the shared dialogs, windows and parts one at a time, without the screens that normally use
 * them. Text of a chosen length comes from lines, so each dialog size can be filled to suit it.
 * Plain parts are placed on a page from addPage, while windows that create themselves are fetched
 * afterwards, by instance or by name, and handed to closedByItsOwner.
 */
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/dialogs/NaviWindow.h"
#include "game/ui/dialogs/TalkWindow.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/ScreenMasks.h"
#include "game/ui/widgets/ToggleSwitchBase.h"
#include "tests/GamePage.h"
#include "tests/game_screens/Screens.h"

// The dialogs and windows that all parts of the game use.

namespace {

// The first line is always there, so the loop adds count minus one more: 4 gives one opening line
// and three repeats. A count of 0 still gives one line. No line break follows the last line.
std::string lines(int count) {
  std::string text = "この操作は、もとにもどせません。";
  for (int i = 1; i < count; ++i) text += "\nよろしいか、もういちどみてください。";
  return text;
}

}  // namespace

SCREEN(SmallDialog) {
  Dialog(UIDialog::SMALL).head("モンスターの売却確認").text(lines(4)).yes([] {}).no().open();
}
// Six lines against the four of the dialog with two buttons.
SCREEN(SmallDialogWithOneButton) { Dialog(UIDialog::SMALL).head("お知らせ").text(lines(6)).close().open(); }
SCREEN(MediumDialog) {
  Dialog(UIDialog::MEDIUM).head("モンスターの売却確認").text(lines(9)).yes([] {}).no().open();
}
SCREEN(LargeDialog) {
  // The buttons take their captions from the footer's label constants here, instead of the plain
  // yes and no used above.
  Dialog(UIDialog::LARGE)
      .head("モンスターの売却確認")
      .text(lines(16))
      .ok(UIPageFooter::AGREE)
      .cancel(UIPageFooter::DISAGREE)
      .open();
}
// Forty lines, by far the longest text here, to show how the dialog copes with overflow.
SCREEN(MaintenanceDialog) { UIDialog::createMaintenanceDialog(lines(40), "メンテナンス中", {}); }
SCREEN(ErrorDialog) { Orvane::AppManager::getInstance().checkFatalError(209999, true); }
SCREEN(ExitDialog) { Orvane::AppManager::getInstance().createAppExitDialog(); }
SCREEN(Connecting) {
  // The instance is used straight after create(), so the order matters.
  Connecting_Anim::create();
  Connecting_Anim::getInstance()->show(true);
  closedByItsOwner(Connecting_Anim::getInstance()->object());
}
SCREEN(Guide) {
  NaviWindow* guide = NaviWindow::Create();
  guide->setTextAsset("FstMyPage");
  closedByItsOwner(guide->object());
}
SCREEN(Talk) {
  TalkWindow* talk = TalkWindow::Create(*Orvane::LayerSet::getParentCanvasPoint("UIPoint"));
  talk->setTextAsset("initsylph", false);
  closedByItsOwner(talk->object());
}
SCREEN(Footer) {
  // The side bars are created before createSideUI is called on the controller.
  closedByItsOwner(Template("Prefabs/Parts/SideBars").instantiate());
  Orvane::GameController::getInstance()->createSideUI();
  Object& page = addPage("Page");
  UIPageFooter* footer = UIPageFooter::Create(page);
  // The empty handlers give the buttons something to call, so pressing them does nothing.
  footer->SetReturnEvent([] {});
  footer->SetExtraEvent1([] {});
  footer->SetExtraLabel1(UIPageFooter::EVOLUTION_CONFIRMATION);
  footer->SetExtraEvent2([] {});
  footer->SetExtraLabel2(UIPageFooter::OBSERVATION);
}
SCREEN(List) {
  Object& page = addPage("いろいろな部品");
  // The return type is spelled out because a lambda would otherwise return the object by value.
  // The reference lets callers go on to reach into the part they just placed.
  const auto add = [&page](const char* part, Vec2 position) -> Object& {
    Object& made = Template(std::string("Prefabs/Parts/") + part).instantiate(&page);
    made.setLocalPosition(position);
    return made;
  };
  Object& rows = add("ScrollList", {0, 60}).child("Viewport/Content");
  // Eight rows go into the scrolling content, not onto the page itself.
  for (int i = 0; i < 8; ++i) {
    Object& row = Template("Prefabs/Parts/Row").instantiate(&rows);
    row.child("Name").get<Text>().text = "ふしぎなおくりもの";
    row.child("Line").get<Text>().text = "なかまになりやすくなる";
    row.child("Button/Label").get<Text>().text = "使う";
  }
  // Two switches side by side, started with opposite values so that both states can be compared.
  add("ToggleSwitch", {-180, -300}).get<ToggleSwitchBase>().Init(true, {});
  add("ToggleSwitch", {-20, -300}).get<ToggleSwitchBase>().Init(false, {});
  UIPageFooter::Create(page)->SetReturnEvent([] {});
}
SCREEN(MenuSet) { Template("Prefabs/UI/General/MenuSetDialog").instantiate(&addPage("メニュー")); }
SCREEN(Widgets) { Template("Prefabs/Parts/Widgets").instantiate(&addPage("うごく部品")); }
SCREEN(Notification) {
  NotificationWindow::Open("データを準備しています。\nしばらくおまちください。");
  // Open's result is not used, so the window is found by its clone name, which has to match the
  // prefab.
  closedByItsOwner(*world().find("NotificationWindow(Clone)"));
}
