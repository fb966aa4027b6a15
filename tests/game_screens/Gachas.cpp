/*
 * Shows what the player sees after a draw, along with the box gacha, the rates and the bonus list.
 * Most of the draws come from duplicates, which builds monsters from the master table with merged
 * and sold results in turn. The box gacha gets its contents as a server reply instead, so the
 * reply must be queued before its screen is set up.
 */
#include "game/core/GameManager.h"
#include "game/gacha/GachaBonusWindow.h"
#include "game/gacha/GachaNotices.h"
#include "game/gacha/UIDischargeRate.h"
#include "game/gacha/UIGachaResult.h"
#include "game/gacha/box/UIBoxGachaMenu.h"
#include "game/gacha/summon/MonPSummonResult.h"
#include "game/net/api/GetGachaInfo.h"
#include "game/ui/dialogs/UIDialog.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"
#include "tests/game_screens/SampleServer.h"
#include "tests/game_screens/Screens.h"

// The gachas but for the list of machines, which is in Menus.cpp.
namespace {

using namespace Orvane;
using UserMonster = Net::Api::UserData::UserMonster;

// Duplicates, alternately merged and sold.
std::vector<UserMonster> duplicates(std::size_t count) {
  // The size is read after the new entry is added, so the first monster is merged, the second
  // sold, the third merged and so on. A count above the number of kinds in the table gives a
  // shorter list, and a count of 0 an empty one, on which callers could not use front() or back().
  std::vector<UserMonster> monsters;
  for (const auto& [id, kind] : *game().master.dicMonster) {
    if (monsters.size() == count) break;
    UserMonster& one = monsters.emplace_back();
    one.monster_type = one.monster_uuid = id;
    one.level = 1;
    one.eaten = monsters.size() % 2 == 1;
    one.sold = !one.eaten;
    if (one.sold) one.soldInfo = {.money_get = 99999, .medal_get = 999};
    if (one.eaten)
      one.composedInfo = {.monster_id = id,
                          .monster_uuid = id,
                          .exp_get = 9999,
                          .level_before = 10,
                          .level_after = 20,
                          .askill_exp_get = 100,
                          .askill_level_before = 1,
                          .askill_level_after = 2};
  }
  return monsters;
}

// What a portal's box holds when nobody has drawn from it.
Net::Api::GetGachaInfo::Response fullBox() {
  Net::Api::GetGachaInfo::Response reply;
  auto& box = reply.gacha_box_info;
  // Equal totals mean that nothing has been drawn yet.
  box.num = box.remain_num = 9999;
  const std::pair<const char*, Net::Api::GachaData::GachaBoxItem> groups[] = {
      {"とくべつ賞", {ITEMTYPE::MONSTER, "101000050"}},
      {"きらきら賞", {ITEMTYPE::MONSTEREXP, "303"}},
      {"おつかれ賞", {ITEMTYPE::MONSTEREXP, "302"}}};
  for (const auto& [name, prize] : groups)
    box.items.push_back({.box_group_name = name, .remain_num = 999, .discharge_items = {prize}});
  // The price is one of item 203, which the BoxGacha screen gives the player beforehand.
  GachaInfo& gacha = box.gacha_info.emplace();
  gacha.value = 1, gacha.cost_id = "203";
  gacha.detail_type = "CAMPAINGPAGE", gacha.detail_value = "2";
  return reply;
}

}  // namespace

SCREEN(GachaResult, GACHARESULT) {
  UIGachaResult::Response reply;
  reply.get_monsters = duplicates(10);
  for (UserMonster& monster : reply.get_monsters) {
    monster.via_present = true;
    // The pointer difference is the monster's index. The first five lose both flags and count as
    // new; the sixth to tenth keep theirs, which makes three sold and two merged. Only the flags
    // are cleared, so the sale and merge details remain in the data.
    if (&monster - reply.get_monsters.data() < 5) monster.eaten = monster.sold = false;
  }
  GachaInfo& offer = reply.gachaInfo.emplace();
  offer.category = Net::Api::GachaData::coin;
  offer.roll = 10, offer.value = 50000;
  // Far more than the offer's value of 50,000, so the player can afford another draw.
  game().user->money = 99'999'999;
  auto& screen = Template("Prefabs/UI/Gacha/GachaResult")
                     .instantiate<UIGachaResult>(LayerSet::getParentCanvasPoint("UIPoint"));
  screen.SetDraw(reply, GachaLayoutData(offer, {}), 0);
  screen.object().get<UIController>().startFadeIn();
  screen.FadeIn();
}
SCREEN(BoxGacha, PORTALGACHA) {
  game().user->userItemInfo.addValue(*game().master.getItemInfo("203"), 999);
  // Must come before SetInit, so that the reply is ready when the menu asks for it.
  SampleServer::answer(engine::toJson(fullBox()));
  Template("bundle:ui/gacha/UIBoxGachaMenu")
      .instantiate<UIBoxGachaMenu>(LayerSet::getParentCanvasPoint("UIPoint"))
      .SetInit(4001);
}

// A list of one ends with a merged monster, and a list of two with a sold one. Changing the order
// in duplicates would swap these two screens.
SCREEN(GachaComposed) { SingleGachaReinfoce::open(duplicates(1).back()); }
SCREEN(GachaSold) { SingleGachaReinfoce::open(duplicates(2).back()); }
SCREEN(GachaDuplicates) { MultiGachaReinfoce::open(duplicates(10)); }

SCREEN(GachaRates) {
  UIDischargeRate::GachaRates rates;
  // The first monster of a rarity creates its entry through operator[]. Later ones write the same
  // rarity and rate again and add only their own id.
  for (const auto& [id, kind] : *game().master.dicMonster) {
    rates[kind.rare].rarity = kind.rare;
    rates[kind.rare].rare_rate = 20000;
    rates[kind.rare].monster_rate[id] = 12345;
  }
  UIDischargeRate::create(rates);
}

SCREEN(GachaBonus) {
  GachaBonusWindow::Items items;
  // The category comes from each item's own record, so it cannot disagree with the id.
  for (const char* id : {"203", "423", "503", "802"})
    items.push_back({static_cast<int>(game().master.getItemInfo(id)->itemCategory), id, "", 9999});
  GachaBonusWindow::open(items);
}

SCREEN(GachaSummoned) {
  MonPSummonResult::Response reply;
  reply.get_monsters = duplicates(1);
  reply.get_monsters.front().via_present = true;
  Dialog prize;
  // open() has to come first, since the result is then filled in through the opened body.
  prize.head("モンP召喚").body(Template("Prefabs/UI/Gacha/MonPSummon/MonPSummonResult")).close().open();
  prize.openedBody()->get<MonPSummonResult>().SetSummonResultData(reply);
}
