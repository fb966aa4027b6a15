#include "game/core/GameManager.h"
#include "game/gacha/GachaBonusWindow.h"
#include "game/gacha/GachaNotices.h"
#include "game/gacha/UIDischargeRate.h"
#include "game/gacha/summon/MonPSummonResult.h"
#include "game/ui/dialogs/UIDialog.h"
#include "tests/game_screens/Screens.h"

// The dialogs of the gachas. Their full screens load data from the server; tests/game_gacha takes pictures of
// those.
namespace {

using namespace Orvane;
using UserMonster = Net::Api::UserData::UserMonster;

// Duplicates, alternately merged and sold.
std::vector<UserMonster> duplicates(std::size_t count) {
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

}  // namespace

SCREEN(GachaComposed) { SingleGachaReinfoce::open(duplicates(1).back()); }
SCREEN(GachaSold) { SingleGachaReinfoce::open(duplicates(2).back()); }
SCREEN(GachaDuplicates) { MultiGachaReinfoce::open(duplicates(10)); }

SCREEN(GachaRates) {
  UIDischargeRate::GachaRates rates;
  for (const auto& [id, kind] : *game().master.dicMonster) {
    rates[kind.rare].rarity = kind.rare;
    rates[kind.rare].rare_rate = 20000;
    rates[kind.rare].monster_rate[id] = 12345;
  }
  UIDischargeRate::create(rates);
}

SCREEN(GachaBonus) {
  GachaBonusWindow::Items items;
  for (const char* id : {"203", "423", "503", "802"})
    items.push_back({static_cast<int>(game().master.getItemInfo(id)->itemCategory), id, "", 9999});
  GachaBonusWindow::open(items);
}

SCREEN(GachaSummoned) {
  MonPSummonResult::Response reply;
  reply.get_monsters = duplicates(1);
  reply.get_monsters.front().via_present = true;
  Dialog prize;
  prize.head("モンP召喚").body(Template("Prefabs/UI/Gacha/MonPSummon/MonPSummonResult")).close().open();
  prize.openedBody()->get<MonPSummonResult>().SetSummonResultData(reply);
}
