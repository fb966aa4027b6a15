#include "game/base/Util.h"
#include "game/core/GameManager.h"
#include "game/net/api/GetGachaList.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/HeaderMenu.h"
#include "game/ui/navigation/LayerSet.h"
#include "tests/game_screens/SampleServer.h"
#include "tests/game_screens/Screens.h"

// The header and footer of home and map, and the menus between them.

namespace {

using namespace Orvane;

// Opens a menu with the largest values that a player can have, and with a badge on every button.
void openMenu(const char* name) {
  MenuBadgeInfo::addNewMosnterID("1");
  using Events = CommonEventInfo;
  for (const auto flag :
       {Events::fNewPresent, Events::fGetNewTrophy, Events::fNewFriend, Events::fFriendRequest})
    game().commonEventInfo.setFlag(flag, 150);

  HeaderMenu& header = Template("Prefabs/UI/HeaderMenu").instantiate<HeaderMenu>();
  header.setUserRank(999);
  header.setUserRankExpBar(99'999'999, 40'000'000);
  header.setHaveCoin(99'999'999);
  header.setHaveDiamond(999'999);
  header.setAccessLevel(99);
  header.setAccessLevelGauge(100, 70);
  closedByItsOwner(header.object());
  Object& footer = Template("Prefabs/UI/FooterMenu").instantiate();
  closedByItsOwner(footer);
  // waits until the footer exists, as in the real scene
  after(footer, 0.1f, [name] { Template(name).instantiate(LayerSet::getParentCanvasPoint("UIPoint")); });
}

// A machine with both of its buttons; in the coming days only when it is `dated`.
void addMachine(Net::Api::GetGachaList::Response& list, int category, int poster, int cost, bool dated) {
  GachaInfo gacha;
  gacha.gacha_id = gacha.category_group = gacha.preset_id = poster, gacha.category = category;
  gacha.display = 200 - poster, gacha.cost_id = "202";
  gacha.discharge_flg = true, gacha.date_flg = dated;
  gacha.start_date = Util::UTtoDT(Util::UnixNow()), gacha.end_date = Util::UTtoDT(Util::UnixNow() + 864000);
  gacha.roll = 1, gacha.value = cost, gacha.button_id = 501;
  list.gachas[poster].push_back(gacha);
  gacha.roll = 10, gacha.value = cost * 10, gacha.button_id = 502;
  list.gachas[poster].push_back(gacha);
  list.gacha_rates[poster];
}

}  // namespace

SCREEN(MainMenu, MAINMENU) { openMenu("Prefabs/UI/MenuList/MenuListMain"); }
SCREEN(MonsterMenu, MONSTERMENU) { openMenu("Prefabs/UI/MenuList/MenuListMonster"); }
SCREEN(FriendMenu, FRIENDMENU) { openMenu("Prefabs/UI/MenuList/MenuListFriend"); }
SCREEN(ShopMenu, SHOPMENU) { openMenu("Prefabs/UI/MenuList/MenuListShop"); }
SCREEN(GachaMenu, GACHA) {
  using Gachas = Net::Api::GachaData;
  Net::Api::GetGachaList::Response list;
  game().user->money = 99'999'999;
  addMachine(list, Gachas::diamond, 101, 5000, true);
  addMachine(list, Gachas::diamond, 104, 5000, true);
  addMachine(list, Gachas::coin, 102, 5000, false);
  addMachine(list, Gachas::ticket, 103, 1, false);
  SampleServer::answer(engine::toJson(list));
  openMenu("Prefabs/UI/Gacha/GachaMain");
}
