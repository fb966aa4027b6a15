#include "game/core/GameManager.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/HeaderMenu.h"
#include "game/ui/navigation/LayerSet.h"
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

}  // namespace

SCREEN(MainMenu) { openMenu("Prefabs/UI/MenuList/MenuListMain"); }
SCREEN(MonsterMenu) { openMenu("Prefabs/UI/MenuList/MenuListMonster"); }
SCREEN(FriendMenu) { openMenu("Prefabs/UI/MenuList/MenuListFriend"); }
SCREEN(ShopMenu) { openMenu("Prefabs/UI/MenuList/MenuListShop"); }
