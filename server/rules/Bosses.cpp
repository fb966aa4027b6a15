#include <algorithm>
#include <utility>

#include "server/rules/BossFighters.h"
#include "server/rules/Grants.h"
#include "server/rules/Neighbours.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"
#include "server/rules/Wording.h"

namespace {

constexpr std::int64_t longestMessage = 100, accessExp = 10, mostCalled = 20;
constexpr std::int64_t tutorialPortal = 100000001;

// Everything that the player earned in won fights.
struct Spoils {
  Json finder = Json::array(), attack = Json::array(), drop = Json::array();
  std::int64_t exp = 0;

  void take(Call& call, const BossFight& fight) {
    const auto add = [](Json& to, const Json& from) { to.insert(to.end(), from.begin(), from.end()); };
    if (fight.finder == call.player) add(finder, giveDrops(call, "boss_finder"));
    add(attack, giveDrops(call, ("boss" + std::to_string(fight.portalLevel())).c_str()));
    add(attack, giveDrops(call, "boss_attack"));
    add(drop, giveDrops(call, "boss_drop", standingOf(call, call.player, fight.portal).luck));
    exp += accessExp * fight.portalLevel();
    count(call, "boss_win");
    call.store.run("UPDATE fighters SET rewarded = 1 WHERE fight = ? AND player = ?", fight.id, call.player);
  }
};

std::vector<BossFight> fightsOf(Call& call, Sql query) {
  std::vector<std::int64_t> ids;
  for (Query row(call.store, query, call.player, call.now, call.now - fightsShown); row.next();)
    ids.push_back(row.number(0));
  std::vector<BossFight> fights;
  for (const std::int64_t id : ids) fights.push_back(fightOf(call, id, Code::refused));
  return fights;
}

// Whether the player has lost an attempt and not yet paid for the next one.
bool isDown(Call& call, const BossFight& fight) {
  return call.store.number(0, "SELECT challenges > paid + 1 FROM fighters WHERE fight = ? AND player = ?",
                           fight.id, call.player) != 0;
}

void checkAccessLevel(Call& call, const Place& place, Code otherwise) {
  if (call.store.number(0, "SELECT portal_access_level FROM players WHERE id = ?", call.player) < place.level)
    throw Refusal(otherwise, "the player's access level is below the portal's");
}

}  // namespace

Json summonBoss(Call& call) {
  const Place place = placeOf(call, call.idInPath(0));
  const std::int64_t type = call.idInPath(1);
  if (place.id == tutorialPortal) throw Refusal(Code::summonNoPortal, "no boss comes here");
  checkAccessLevel(call, place, Code::summonLowLevel);
  if (fightAt(call, place.id).id != 0) throw Refusal(Code::summonAlready, "a boss is here already");
  const Json stages = lineUpOf(call, place);
  const auto next =
      std::find_if(stages.begin(), stages.end(), [](const Json& stage) { return !stage.at("finished"); });
  if (next->at("boss_type") != type) throw Refusal(Code::summonNoBoss, "another boss is next");

  const std::int64_t cost = call.world.masters.table("portal_access_level")
                                .row("PortalAccessLv", std::to_string(place.level))
                                .number("SummonCrystalNum");
  const std::int64_t before = countOf(call, Currency::crystals);
  if (!takeItem(call, Currency::crystals, cost)) throw Refusal(Code::summonNoCrystal, "too few crystals");

  const BossFight fight = beginFight(call, place, *next, call.player);
  joinFight(call, fight);
  return {{"have_crystal", beforeAfter(-cost, before, before - cost)},
          {"boss_detail", bossDetailOf(call, fight)},
          {"updated", updatesOf(call)}};
}

Json enterBossFight(Call& call) {
  const BossFight fight = fightOf(call, call.idInPath(), Code::checkNoBoss);
  if (fight.isOver(call.now)) throw Refusal(Code::checkFinished, "this fight is over");
  checkAccessLevel(call, placeOf(call, fight.portal), Code::checkLowLevel);
  if (countOf(call, Currency::coins) < entryCostOf(call, fight))
    throw Refusal(Code::checkNoMoney, "the player cannot pay for it");
  joinFight(call, fight);
  return {{"status", true},
          {"reason", 0},
          {"boss_detail", bossDetailOf(call, fight)},
          {"battle_logs", latestBossLogsOf(call, fight)}};
}

// The game offers the retry again when it got no reply. By then the retry is paid for, so a player who can
// fight pays nothing.
Json payForRetry(Call& call) {
  const BossFight fight = attendFight(call, call.idInPath(), Code::chargeNoBoss);
  if (fight.isOver(call.now)) throw Refusal(Code::chargeFinished, "this fight is over");
  if (!isDown(call, fight)) return emptyObject();
  if (!takeItem(call, Currency::coins, retryCostOf(call, fight)))
    throw Refusal(Code::chargeNoMoney, "the player cannot pay for it");
  call.store.run("UPDATE fighters SET paid = paid + 1, challenges = paid + 2 WHERE fight = ? AND player = ?",
                 fight.id, call.player);
  return emptyObject();
}

Json showBossFight(Call& call) {
  const BossFight fight = watchFight(call, call.idInPath(), Code::statNoBoss);
  return {{"boss_stat", bossStatOf(call, fight)},
          {"battle_logs", bossLogsOf(call, fight, call.number("last_log_seq", 0, INT32_MAX))}};
}

Json callForHelp(Call& call) {
  const BossFight fight = attendFight(call, call.idInPath(), Code::helpNoBoss);
  call.number("help_call_type", 0, 3);
  if (fight.isOver(call.now)) throw Refusal(Code::helpFinished, "this fight is over");
  if (fight.finder != call.player) throw Refusal(Code::helpNotOwn, "only who found a boss calls for help");
  if (fight.helpCalled) throw Refusal(Code::helpAlready, "help was called before");
  // Friends first, then the players who played last. Players who take part already are not called again, and
  // nobody is called whom the portal's level would keep out.
  const std::int64_t level = placeOf(call, fight.portal).level;
  std::int64_t called = 0;
  for (const Sql wanted : {Sql("SELECT id FROM friends JOIN players ON id = other WHERE player = ?"
                               " AND portal_access_level >= ? ORDER BY last_access DESC"),
                           Sql("SELECT id FROM players WHERE id != ? AND portal_access_level >= ?"
                               " ORDER BY last_access DESC LIMIT 60")}) {
    for (Query row(call.store, wanted, call.player, level); called < mostCalled && row.next();) {
      if (!isNeighbour(call.world, row.number(0)))
        called += call.store.run("INSERT OR IGNORE INTO fighters(fight, player, called) VALUES(?, ?, 1)",
                                 fight.id, row.number(0));
    }
  }
  called += callNeighbours(call, fight);
  call.store.run("UPDATE fights SET help_called = 1 WHERE id = ?", fight.id);
  logBoss(call, fight, {call.player, call.now}, BossFight::callHelp, called);
  return {{"called", called}};
}

// A call without damage, or from a player who has lost his attempt, only shows that the player is still
// there.
Json attackBoss(Call& call) {
  BossFight fight = attendFight(call, call.idInPath(), Code::attackNoBoss);
  const std::int64_t damage = call.number("damage", 0, INT32_MAX);
  atLeast(call, "max_damage", call.number("max_damage", 0, INT32_MAX));
  count(call, "skill_use", call.number("askill_count", 0, 100000));
  if (damage > 0 && !fight.isOver(call.now) && !isDown(call, fight))
    strikeBoss(call, fight, {call.player, call.now}, damage);
  return emptyObject();
}

// While the fight is still running, this call means that the player has lost his attempt, whatever outcome
// the game reports. The rewards are fetched by another call.
Json finishBossFight(Call& call) {
  const BossFight fight = attendFight(call, call.idInPath(), Code::refused);
  if (!fight.isOver(call.now) && !isOfAnEarlierStay(call, fight))
    call.store.run("UPDATE fighters SET challenges = paid + 2 WHERE fight = ? AND player = ?", fight.id,
                   call.player);
  return {{"reward_finder", Json::array()},
          {"reward_attack", Json::array()},
          {"reward_drop", Json::array()},
          {"boss_stat", bossStatOf(call, fight)}};
}

Json leaveBossFight(Call& call) {
  const BossFight fight = fightOf(call, call.idInPath(), Code::refused);
  if (!isOfAnEarlierStay(call, fight)) leaveFight(call, fight, {call.player, call.now});
  return emptyObject();
}

// Gives the rewards of one fight, or with the id 0 those of all fights whose rewards were not taken yet.
Json takeBossRewards(Call& call) {
  Spoils spoils;
  if (const std::int64_t id = call.idInPath(); id != 0) {
    const BossFight fight = fightOf(call, id, Code::rewardUnknown);
    if (!fight.isOver(call.now)) throw Refusal(Code::rewardNotFinished, "this fight is still on");
    // A player who did no damage, or has already got the rewards, gets empty lists.
    const bool isDue = call.store.number(
        0, "SELECT damage > 0 AND NOT rewarded FROM fighters WHERE fight = ? AND player = ?", id,
        call.player);
    if (isDue && fight.isDefeated()) spoils.take(call, fight);
  } else {
    for (const BossFight& fight : fightsOf(
             call,
             "SELECT fight FROM fighters JOIN fights ON fights.id = fight WHERE player = ?1 AND remain_hp = 0"
             " AND damage > 0 AND NOT rewarded AND finished_at BETWEEN ?3 AND ?2"))
      spoils.take(call, fight);
  }
  Json reply = trainAccess(call, spoils.exp);
  reply["reward_finder"] = spoils.finder;
  reply["reward_attack"] = spoils.attack;
  reply["reward_drop"] = spoils.drop;
  reply["updated"] = updatesOf(call);
  return reply;
}

// Returns only the new log entry. The game gets the others with the next status, which it asks for by number.
Json sayInBossFight(Call& call) {
  const BossFight fight = attendFight(call, call.idInPath(), Code::messageNoBoss);
  std::string message = call.text("message", 4 * longestMessage);
  if (std::cmp_greater(unitsOf(message), longestMessage))
    throw Refusal(Code::refused, "the message is too long");
  // Only one line, because a second line could pass for another player's message.
  std::ranges::replace_if(
      message, [](unsigned char character) { return character < ' '; }, ' ');
  // The writer sees his line as it was sent, and would never learn of a refusal.
  message = readablePartOf(call, message, Written::comment);
  if (message.empty()) return {{"battle_logs", Json::array()}};
  logBoss(call, fight, {call.player, call.now}, BossFight::message, 0, message);
  return {{"battle_logs", latestBossLogsOf(call, fight, 1)}};
}

Json listBossFights(Call& call) {
  Json open = Json::array(), over = Json::array();
  for (const BossFight& fight :
       fightsOf(call,
                "SELECT fight FROM fighters JOIN fights ON fights.id = fight"
                " WHERE player = ?1 AND finished_at = 0 AND end_at >= ?2 AND start_at > ?3"
                " ORDER BY fight DESC LIMIT 100"))
    open.push_back(bossDetailOf(call, fight));
  for (const BossFight& fight :
       fightsOf(call,
                "SELECT fight FROM fighters JOIN fights ON fights.id = fight"
                " WHERE player = ?1 AND joined_at > 0 AND start_at > ?3"
                " AND (finished_at > 0 OR end_at < ?2) ORDER BY fight DESC LIMIT 100"))
    over.push_back(bossDetailOf(call, fight));
  return {{"battle_bosslist", open}, {"finish_bosslist", over}};
}
