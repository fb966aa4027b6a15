/*
 * Registers the step counter's screens and the QR reader. longDay() supplies a day with many
 * rewards, and openDialog() opens a body and returns its component for the sample to fill.
 */
#include "game/device/QRReaderMenu.h"
#include "game/steps/StepCounterMenu.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/LayerSet.h"
#include "tests/game_screens/Screens.h"

namespace {
using namespace Orvane;

StepRewardInfo longDay() {
  StepRewardInfo day{"20260512", 58, 100000};
  // Each number of steps becomes a key with a list of one reward, so the day has six rows.
  for (const int steps : {3000, 5000, 8000, 10000, 15000, 20000})
    day.items[steps] = {{.item_category = 12, .item_id = "301", .value = 300}};
  return day;
}

// The caller names the component type. The returned reference belongs to the opened body, not to
// the local Dialog, so it can still be used after the return.
template <class Body>
Body& openDialog(UIDialog::UI_DIALOG_SIZE size, const std::string& body) {
  Dialog dialog(size);
  dialog.head("過去の報酬受け取り").body(Template("Prefabs/UI/StepCounterMenu/" + body)).close().open();
  return dialog.openedBody()->get<Body>();
}

}  // namespace

SCREEN(StepCounter, RUZAROVODE) {
  StepCounterMenu::Reply reply;
  // The values before and after are equal, so the menu has no gain to show.
  reply.today_walk_counts = reply.today_walk_counts_before = 10000;
  reply.total_walk_counts = reply.total_walk_counts_before = 99999999;
  reply.monp_before = reply.monp_after = 100;
  Template("Prefabs/UI/StepCounterMenu/StepCounterMenu")
      .instantiate<StepCounterMenu>(LayerSet::getParentCanvasPoint("UIPoint"))
      .SetStart(reply);
}
SCREEN(StepsToday) { openDialog<ToDayRewardDialog>(UIDialog::MEDIUM, "Today").SetInit(longDay()); }
SCREEN(StepsPast) {
  // The middle day has neither rewards nor a full count, between two long ones.
  openDialog<PastRewardDialog>(UIDialog::LARGE, "PastRewards")
      .SetInit({longDay(), {"20260513", 0, 999}, longDay()});
}
SCREEN(StepsHistory) {
  openDialog<RuzarOvode_History>(UIDialog::LARGE, "History").SetInit({{"20260512", 100000}, {"20260513", 0}});
}
SCREEN(QrReader) { QRReaderMenu::Create(); }
