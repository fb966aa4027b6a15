#pragma once
#include "game/battle_view/boss/ProductionEntryPortalBoss.h"
#include "game/net/api/CheckPortalBattleEntry.h"
#include "game/net/api/GetPortalList2.h"
#include "game/net/api/OrvApiStats.h"
#include "game/net/api/PortalBattleCalls.h"
#include "game/net/api/SummonPortalBoss.h"
#include "tests/BattleTest.h"
#include "tests/PreparedWorld.h"

// Fights against a portal boss, started from the home scene. Other players have their own accounts and use
// the game's own calls.
class BossTest : public BattleTest {
 protected:
  using Account = std::string;  // the account's session token
  using Data = Orvane::Net::Api::PortalBattleData;
  using Stats = Orvane::Net::Api::OrvApiStats;
  using Entry = Orvane::ProductionEntryPortalBoss;

  BossTest() { PreparedWorld(server).item("5", 99); }

  template <class Call, class... Arguments>
  typename Call::Response ask(Account who, Arguments... arguments) {
    const Account own = std::exchange(Stats::token, who);
    const auto call = Orvane::Net::Api::send<Call>(nullptr, arguments...);
    Stats::token = own;
    player.waitFor("the answer", [&] { return !call->isProcessing(); });
    return call->GetResponse();
  }
  Account signUp(const std::string& name) {
    const Account own = Stats::token;
    const std::int64_t id = Stats::userid;
    ask<Orvane::Net::Api::CreateUser>({}, "");
    PreparedWorld(server).item("5", 99).sql("UPDATE players SET name = ?2 WHERE id = ?1", name);
    Stats::userid = id;
    return std::exchange(Stats::token, own);
  }

  // Summons the boss of the nearest portal with this level, as another player.
  Data::PortalBossDetail summonAs(const Account& who, int level = 1) {
    using namespace Orvane::Net::Api;
    const auto around = ask<GetPortalList2>(who, 35.6812, 139.7671, 200, 2000, false).portal_infos;
    const auto portal = std::ranges::find(around, level, &PortalData2::PortalInfo2::portal_level);
    const auto summoned = ask<SummonPortalBoss>(who, portal->portal_id, Data::BossType::PortalBoss);
    EXPECT_TRUE(summoned.success) << summoned.message;
    if (who == Stats::token) summoned.updated.apply();
    boss = summoned.boss_detail.boss_info.portal_boss_id;
    return summoned.boss_detail;
  }
  void summon(int level = 1) {
    ASSERT_TRUE(session().setPortalBossMonster(summonAs(Stats::token, level)));
    Orvane::MonsterInfo look;
    look.objid = session().portalProgressInfo->GetNowEnemyInfo()->objid;
    Entry::ProductionStartFadeOut({}, look, Data::BossType::PortalBoss, 3);
  }
  void join() {
    const auto entry = ask<Orvane::Net::Api::CheckPortalBattleEntry>(Stats::token, boss);
    ASSERT_TRUE(entry.success) << entry.message;
    ASSERT_TRUE(session().setPortalBossMonster(entry.boss_detail, entry.battle_logs));
    Entry::ReChallengeStartFadeOut({});
  }
  void sendNeighboursAway() {
    PreparedWorld(server).sql("DELETE FROM fighters WHERE acts_at > 0 AND joined_at = 0 AND ?1");
  }
  // Another player summons the boss and calls everybody for help. None of the server's own players comes.
  Account strangerCallsForHelp() {
    using Call = Orvane::Net::Api::PortalBattleCallHelp;
    const Account finder = signUp("ハル");
    summonAs(finder);
    ask<Call>(finder, boss, Call::CALL_HELP_TYPE_WORLD);
    sendNeighboursAway();
    return finder;
  }

  // Waits from the end of the fight, through its result, until the panel with the exit shows.
  void reachEndPanel() {
    const auto isThere = [this] {
      if (game().state.state == StateManager::STATE::RESULT) player.pressKey(engine::key::back);
      return engine::ScriptedPlayer::find("Overlay").child("End").active();
    };
    player.waitFor("the end of the fight", isThere, 1200);
    player.wait(30);
  }
  void leaveFight(const char* button = "End/Window/Leave") {
    player.tapPath(button);
    press("UIButtonOK");
    leaveResult();
    expectSamePlayer();
  }

  std::int64_t boss = 0;
};
