/*
 * Builds sample data from a running number and passes it to list screens through show(). player()
 * and portal() supply the parts from which fights, shares and visits are put together. The open
 * functions first create the list, then fill it. Equal numbers give equal data, except that the
 * times of fights are counted from the current clock.
 */
#pragma once
#include "game/base/Util.h"
#include "game/net/api/GetPortalBossList.h"
#include "game/net/api/GetPortalDetail2.h"
#include "game/portal/boss/FightLists.h"
#include "game/portal/lists/UIPortalShareList.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"

// Portals, players and fights with the longest texts, and lists filled with them without a server.
namespace PortalSamples {

using namespace Orvane;
using namespace Net::Api;

// The remainder by 3 picks the relation: 0 is neither friend nor request, 1 a friend, 2 a request.
// Number 1 gives id 501, level 998, image "monster:102000020" and contribution 49999.
inline UserData::UserProfilData player(int number) {
  UserData::UserProfilData one;
  one.user_id = 500 + number, one.name = "とてもながいなまえの人", one.level = 999 - number;
  one.profilImage = "monster:10" + std::to_string(1 + number % 9) + "000020";
  one.friend_flag = number % 3 == 1, one.friend_request_flag = number % 3 == 2;
  one.contribution = 99999 / (number + 1);
  return one;
}

inline PortalData2::PortalInfo2 portal() {
  PortalData2::PortalInfo2 info;
  info.portal_id = 5, info.theme_id = 9, info.portal_level = 12, info.portal_element = 5;
  info.name = "きんもくせいふれあい広場の見晴らし台", info.prefecture = "神奈川県";
  info.address = "神奈川県桜川台市若葉台4丁目16 ながい名前のビル";
  info.portal_functions = 1, info.occupied = true;
  return info;
}

// `info` and `stat` refer into `one`, so writing to them fills the result. Number 4 gives enemy
// 12000005 with 1999999 of 9999999 life left. `isOver` sets only `finished`; even numbers count as
// defeated and helped either way.
inline PortalBattleData::PortalBossDetail fight(int number, bool isOver) {
  PortalBattleData::PortalBossDetail one;
  auto& [info, stat] = one;
  info.portal_info = portal(), info.enemy_id = std::to_string(12000001 + number % 12);
  info.boss_type = static_cast<PortalBattleData::BossType>(number % 2), info.boss_level = 99;
  info.find_user_id = player(0).user_id, info.find_user_name = player(0).name;
  info.max_hp = 9999999, info.end_at = Util::UnixNow() + 1799, info.finished_at = Util::UnixNow() - 80000;
  stat.remain_hp = info.max_hp / (1 + number % 5), stat.finished = isOver, stat.defeated = number % 2 == 0;
  stat.is_helped = stat.is_friend_help = number % 2 == 0, stat.retry_cost = 19800;
  stat.helpers = stat.battlers = {player(0), player(1)};
  stat.helpers[0].contribution = 14400450;  // the life of the strongest boss
  return one;
}

// Opens a list. It is switched off, so that it does not ask the server.
template <class List>
List& openList(const char* path) {
  // The qualified call to OnViewChange runs ListView's own version, even if the list type
  // overrides it.
  List& list = Template(path).instantiate<List>(LayerSet::getParentCanvasPoint("UIPoint"));
  list.setEnabled(false);
  list.object().template get<UIController>().startFadeIn();
  list.ListView::OnViewChange(true);
  return list;
}

// Each number goes into both lists, so a count of 3 makes six fights; 0 shows empty lists.
inline ListView& openFights(const char* path, int count) {
  GetPortalBossListResponse fights;
  for (int i = 0; i < count; ++i) {
    fights.battle_bosslist.push_back(fight(i, false));
    fights.finish_bosslist.push_back(fight(i, true));
  }
  FightList& list = openList<FightList>(path);
  list.show(fights);
  return list;
}

// Share and visit with the same index have the same player.
inline ListView& openShares(int count) {
  std::vector<PortalData2::PortalShareDetailInfo> shares;
  std::vector<PortalData2::PortalVisitedDetailInfo> visits;
  for (int i = 0; i < count; ++i) {
    shares.push_back({{.is_new = true}, portal(), player(i)});
    visits.push_back({{.visit_time = 1798000000}, portal(), player(i)});
  }
  auto& list = openList<UIPortalShareList>("Prefabs/UI/PortalShare/UIPortalShareList");
  list.show(shares, visits);
  return list;
}

}  // namespace PortalSamples
