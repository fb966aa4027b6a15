/*
 * Registers the samples for presents, login bonuses, trophies and campaigns. Each one instantiates
 * a prefab at UIPoint through openScreen(), takes the component it needs from the new object and
 * fills it with sample data; the present summary opens its own dialog instead. longBonus()
 * supplies the data of the three login bonus samples, and those windows go to closedByItsOwner().
 */
#include "game/core/GameManager.h"
#include "game/rewards/EventDetailObject.h"
#include "game/rewards/LoginBonusGetView.h"
#include "game/rewards/LoginBonusSheet.h"
#include "game/rewards/PresentMenuManager.h"
#include "game/rewards/PresentReceiveDialog.h"
#include "game/rewards/UITrophy.h"
#include "game/ui/navigation/LayerSet.h"
#include "tests/game_screens/Screens.h"

// Presents, the login bonus, trophies and campaigns.
namespace {

using namespace Orvane;

Object& openScreen(const char* screen) {
  return Template(screen).instantiate(LayerSet::getParentCanvasPoint("UIPoint"));
}

// A login bonus of ten days with an end date; one day gives a monster.
loginBonusState longBonus() {
  // value() needs of(3, 4) to give a bonus. The loop then appends days 8 and 9 with 50000 of item
  // "1", and day 10 with a single "101000010".
  loginBonusState bonus = loginBonusState::of(3, 4).value();
  for (int day = 8; day <= 10; ++day)
    bonus.m_loginBonusDayList.push_back(
        {day, day == 10, day == 10 ? "101000010" : "1", day == 10 ? 1 : 50000});
  // Must follow the loop, since only then is the last entry day 10. The next day is the first of
  // the list, as if the bonus started over.
  bonus.today = bonus.m_loginBonusDayList.back();
  bonus.next = bonus.m_loginBonusDayList.front();
  return bonus;
}

}  // namespace

SCREEN(PresentBox, PRESENT) {
  PresentMenuManager::Presents presents;
  for (const char* id : {"203", "1", "423", "503", "802", "6"}) {
    auto& present = presents.emplace_back();
    // The new entry is already in the list, so its size gives the ids 1 to 6.
    present.present_id = std::ssize(presents);
    present.item = {shareRecord(game().master.getItemInfo(id)), "", 9999};
    present.message = "ボックスがいっぱいなので\nおあずかりしました";
  }
  // The same six presents fill both lists that the menu takes.
  openScreen("Prefabs/UI/MainMenu/Present/PresentMenuManager")
      .get<PresentMenuManager>()
      .show(presents, presents);
}
SCREEN(PresentBoxEmpty) {
  openScreen("Prefabs/UI/MainMenu/Present/PresentMenuManager").get<PresentMenuManager>().show({}, {});
}

SCREEN(PresentSummary) {
  PresentReceiveDialog::Receipt receipt;
  receipt.received_counts = 28, receipt.failed_counts = 2;
  // Adds one row for each entry of the master table, so a new category shows up here without a
  // change to the sample.
  for (const auto& [category, type] : *game().master.dicItemRecieveType)
    receipt.received_summary.push_back({category, 999999});
  PresentReceiveDialog::open(receipt);
}

SCREEN(LoginBonusSheet) {
  Object& sheet = openScreen("bundle:ui/loginbonus/UILoginBonusSheet");
  sheet.get<LoginBonusSheet>().SetLoginBonusInfo(longBonus());
  // Makes the sheet fully opaque, because the checks in ScreensTest pass over drawables with alpha
  // 0.
  sheet.get<CanvasGroup>().alpha = 1;
  closedByItsOwner(sheet);
}

SCREEN(LoginBonusReward) {
  auto& view = openScreen("bundle:ui/loginbonus/LoginBonusGetView").get<LoginBonusGetView>();
  view.init(longBonus());
  view.run(view.ItemGetMain());
  closedByItsOwner(view.object());
}

SCREEN(LoginBonusCoins) {
  loginBonusState bonus = longBonus();
  // Replaces only today's reward, by money on day 4. Members that the initializer doesn't name
  // keep their defaults, so nothing of the monster from day 10 remains.
  bonus.today = loginBonusDayState{.m_day = 4, .m_money = 99999999};
  auto& view = openScreen("bundle:ui/loginbonus/LoginBonusGetView").get<LoginBonusGetView>();
  view.init(bonus);
  view.run(view.ItemGetMain());
  closedByItsOwner(view.object());
}

SCREEN(TreasureBox) { closedByItsOwner(openScreen("bundle:ui/trophy/UITreasureBox")); }

SCREEN(Trophies, TROPHY) {
  // A reference into the opened screen: the loop below fills the screen's own trophy data, not a
  // copy.
  auto& status = openScreen("bundle:ui/trophy/UITrophy").get<UITrophy>().response_trophy;
  status.success = true;
  for (const auto& [id, trophies] : *game().master.dicTrophyInfo) {
    // Puts each group one step before its end: if the last trophy has level 5, the player is at 4
    // and that trophy is still to be achieved. Indexing creates the group's entry. back() requires
    // every group of the master table to hold at least one trophy.
    status.trophy_group_list[id].now_level = trophies.back().TrophyLevel - 1;
    status.trophy_group_list[id].notachieved_trophy_ids = {trophies.back().TrophyID};
  }
}

SCREEN(Campaigns, CAMPAIGN) { openScreen("bundle:ui/event/CollaboListObject"); }
SCREEN(CampaignPlain, CAMPAIGNDETAIL) {
  openScreen("bundle:ui/event/EventDetailObject").get<EventDetailObject>().SetInit(1);
}
SCREEN(CampaignCoupons) {
  openScreen("bundle:ui/event/EventDetailObject").get<EventDetailObject>().SetInit(2);
}
