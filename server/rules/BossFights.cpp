/*
 * Creates, loads and describes boss fights, whose state lives in the tables fights, fighters,
 * fight_logs and victories. lineUpOf() works out a player's stages from his victories,
 * beginFight() turns one of them into a stored fight, and fightOf() and fightAt() read it back as
 * a BossFight. That value is a snapshot, so code that changes the store must also change the copy
 * it goes on using. The replies combine the snapshot with fresh queries for the calling player,
 * while logBoss() appends the numbered entries that bossLogsOf() later hands out in portions.
 */
#include "server/rules/BossFights.h"

#include <algorithm>

#include "server/rules/Records.h"

namespace {

// costPerLevel in coins; `strongest` is the rarity of guardians.
constexpr std::int64_t costPerLevel = 100, strongest = 5;
// In seconds. The second at end_at still belongs to the fight, because isOver() tests for a later
// time.
constexpr std::int64_t lasts = 30 * 60;
// Value of "calu_type": the boss's own number multiplies the level's; otherwise it is added.
constexpr int multiplied = 2;

// Combines the hit points of the level with the boss's own value and cuts off the fraction: 1000
// and 1.5 give 1500 when multiplied, but 1001 when added.
std::int64_t hpOf(Call& call, const std::string& enemy, std::int64_t type, std::int64_t level) {
  const Table::Row own = call.world.masters.table("portal_boss_status").row("enemy_id", enemy);
  for (const Table::Row& base : call.world.masters.table("portal_boss_base")) {
    if (base.number("boss_type") != type || base.number("boss_lv") != level) continue;
    // In single precision, because the game calculates it that way.
    const auto ofLevel = static_cast<float>(base.real("hp")), ofBoss = static_cast<float>(own.real("hp_col"));
    // A float holds whole numbers exactly only up to 16,777,216, so a calculation in double or in
    // integers could give other hit points than the game's for a strong boss.
    return static_cast<std::int64_t>(own.number("calu_type") == multiplied ? ofLevel * ofBoss
                                                                           : ofLevel + ofBoss);
  }
  // Reached before beginFight() inserts anything, so a gap in the master tables leaves no fight
  // without hit points behind.
  throw std::runtime_error("no boss of type " + std::to_string(type) + " has the level " +
                           std::to_string(level));
}

// Reads by position from SELECT *, so the order of the columns in the table fights must stay as it
// is here.
BossFight fightIn(const Query& row) {
  return {.id = row.number(0),
          .portal = row.number(1),
          .type = row.number(2),
          .level = row.number(3),
          .enemy = row.text(4),
          .finder = row.number(5),
          .maxHp = row.number(6),
          .remainHp = row.number(7),
          .startAt = row.number(8),
          .endAt = row.number(9),
          .finishedAt = row.number(10),
          .helpCalled = row.flag(11)};
}

// The enemy of a stage, always the same one for a stage of a portal.
std::string enemyOf(Call& call, const Place& place, std::int64_t stage, bool isGuardian) {
  std::vector<std::string> enemies;
  for (const Table::Row& row : call.world.masters.table("portal_boss_status"))
    if ((row.number("rarity") >= strongest) == isGuardian) enemies.push_back(row.text("enemy_id"));
  // Depends on the number and order of the rows in the master table, so a new row can change the
  // line-ups, but not a running fight, which stores its enemy. With 10 candidates, stage 2 of
  // place 5 gives (155 + 14) % 10 = 9, the last one.
  return enemies.at(static_cast<std::size_t>(place.id * 31 + stage * 7) % enemies.size());
}

struct Profils {
  Json present = Json::array(), all = Json::array();
};

// Only players who have been in the fight count; those merely called, and neighbours still on
// their way, have no joined_at. Sorting by present first makes the limit cut off players who have
// left, not those still fighting.
Profils profilsOf(Call& call, const BossFight& fight) {
  Profils profils;
  for (Query row(call.store,
                 "SELECT player, damage, present FROM fighters WHERE fight = ? AND joined_at > 0"
                 " ORDER BY present DESC, player LIMIT 30",
                 fight.id);
       row.next();) {
    Json profil = profilSeenBy(call, row.number(0));
    profil["contribution"] = row.number(1);
    // Has to copy, because the next line moves the profile away.
    if (row.flag(2)) profils.present.push_back(profil);
    profils.all.push_back(std::move(profil));
  }
  return profils;
}

// The time for the next status. The game only accepts a status that is newer than its last one, so two within
// a second need different times.
std::int64_t stampFor(Call& call, const BossFight& fight) {
  // With told_at 100, a second status at time 100 gets 101, while one at time 105 gets 105.
  call.store.run("UPDATE fighters SET told_at = max(told_at + 1, ?) WHERE fight = ? AND player = ?", call.now,
                 fight.id, call.player);
  // Somebody who only watches may have no row in fighters. The update then changes nothing, and he
  // gets the present time.
  return call.store.number(call.now, "SELECT told_at FROM fighters WHERE fight = ? AND player = ?", fight.id,
                           call.player);
}

}  // namespace

BossFight fightOf(Call& call, std::int64_t id, Code otherwise) {
  Query row(call.store, "SELECT * FROM fights WHERE id = ?", id);
  if (!row.next()) throw Refusal(otherwise, "there is no such boss");
  return fightIn(row);
}

std::int64_t victoriesAt(Call& call, std::int64_t portal, BossFight::Type type) {
  return call.store.number(0, "SELECT times FROM victories WHERE player = ? AND portal = ? AND type = ?",
                           call.player, portal, static_cast<int>(type));
}

BossFight fightAt(Call& call, std::int64_t portal) {
  // The exact opposite of isOver(): a fight that ran out of time keeps finished_at = 0, so without
  // the test of end_at it would block the portal for ever.
  Query row(call.store, "SELECT * FROM fights WHERE portal = ? AND finished_at = 0 AND end_at >= ?", portal,
            call.now);
  return row.next() ? fightIn(row) : BossFight{};
}

BossFight beginFight(Call& call, const Place& place, const Json& stage, std::int64_t finder) {
  const std::int64_t type = stage.at("boss_type"), number = stage.at("stage_num");
  // The level rises by one every second stage and stays within the six of the portal: at portal
  // level 3, stage 4 gives 12 + 3 = 15, and from stage 10 on it is 18. portalLevel() relies on
  // this to get back to 3.
  const std::int64_t level =
      (place.level - 1) * BossFight::levelsAPortal + std::min(1 + number / 2, BossFight::levelsAPortal);
  const std::string enemy = stage.at("enemy_id");
  const std::int64_t hp = hpOf(call, enemy, type, level);
  call.store.run(
      "INSERT INTO fights(portal, type, level, enemy, finder, max_hp, remain_hp, start_at, end_at)"
      " VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?)",
      place.id, type, level, enemy, finder, hp, hp, call.now, call.now + lasts);
  // Read back so that the columns not set above have the table's values. lastId() has to be asked
  // before anything else is inserted.
  return fightOf(call, call.store.lastId(), Code::refused);
}

// With three ordinary bosses, stages 1 to 3 are ordinary, 4 is the guardian and 5 the endless one.
// Victories in other players' fights count too, so helping also moves a player forward. The
// endless stage is never finished, which is why summonBoss() can rely on finding a next stage.
Json lineUpOf(Call& call, const Place& place) {
  const auto row =
      call.world.masters.table("portal_access_level").findRow("PortalAccessLv", std::to_string(place.level));
  const std::int64_t ordinary = row ? row->number("GuardianNeedSummonNum") : 1;
  const std::int64_t bosses = victoriesAt(call, place.id, BossFight::boss),
                     guardians = victoriesAt(call, place.id, BossFight::guardian);
  Json stages = Json::array();
  for (std::int64_t stage = 1; stage <= ordinary + 2; ++stage) {
    const bool isGuardian = stage == ordinary + 1, isEndless = stage == ordinary + 2;
    // The endless stage uses the number of victories in place of its own number, so that another
    // win can bring another enemy.
    stages.push_back({{"stage_num", stage},
                      {"enemy_id", enemyOf(call, place, isEndless ? bosses + guardians : stage, isGuardian)},
                      {"boss_type", isGuardian ? BossFight::guardian : BossFight::boss},
                      {"endless_flag", isEndless},
                      {"finished", isGuardian ? guardians > 0 : !isEndless && stage <= bosses}});
  }
  return stages;
}

// joinFight() starts with challenges = 1, and a lost attempt sets it to paid + 2, which is at
// least 2. Without a row the answer is no.
bool hasFought(Call& call, const BossFight& fight) {
  return call.store.number(0,
                           "SELECT damage > 0 OR challenges > 1 FROM fighters WHERE fight = ? AND player = ?",
                           fight.id, call.player) != 0;
}

// At portal level 3, a player who has paid once before pays 100 * 3 * 2 = 600. For somebody who
// never joined, the query finds no row and the price is 0.
std::int64_t retryCostOf(Call& call, const BossFight& fight) {
  return costPerLevel * fight.portalLevel() *
         call.store.number(0,
                           "SELECT paid + 1 FROM fighters WHERE fight = ? AND player = ? AND challenges > 0",
                           fight.id, call.player);
}

// enterBossFight() only checks that the player has this much. The coins are taken in
// payForRetry(), since joinFight() lets a returning fighter in as one who still has to pay.
std::int64_t entryCostOf(Call& call, const BossFight& fight) {
  return hasFought(call, fight) ? retryCostOf(call, fight) : 0;
}

Json bossInfoOf(Call& call, const BossFight& fight) {
  return {{"portal_info", portalInfoOf(placeOf(call, fight.portal))},
          {"bg_image_info", Json::array({Json::object({{"url", "street/arena.png"}})})},
          {"portal_boss_id", fight.id},
          {"boss_type", fight.type},
          {"boss_level", fight.level},
          {"find_user_id", fight.finder},
          {"find_user_name", profilOf(call.store, fight.finder).at("name")},
          {"enemy_id", fight.enemy},
          {"max_hp", fight.maxHp},
          {"start_at", fight.startAt},
          {"end_at", fight.endAt},
          {"finished_at", fight.finishedAt}};
}

Json bossStatOf(Call& call, const BossFight& fight) {
  std::int64_t damage = 0, challenges = 0;
  bool called = false, rewarded = false;
  {
    // The block ends this query before the calls below run their own, among them stampFor(), which
    // writes to the same row.
    Query own(call.store,
              "SELECT damage, challenges, called, rewarded FROM fighters WHERE fight = ? AND player = ?",
              fight.id, call.player);
    if (own.next()) {
      damage = own.number(0), challenges = own.number(1);
      called = own.flag(2), rewarded = own.flag(3);
    }
  }
  Profils profils = profilsOf(call, fight);
  // There is one such entry at most, because nobody strikes a boss after its defeat.
  const std::int64_t finisher =
      !fight.isDefeated()
          ? 0
          : call.store.number(0, "SELECT player FROM fight_logs WHERE fight = ? AND action = ?", fight.id,
                              static_cast<int>(BossFight::finishBlow));
  return {{"portal_boss_id", fight.id},
          {"before_hp", fight.remainHp},
          {"remain_hp", fight.remainHp},
          {"finished", fight.isOver(call.now)},
          {"defeated", fight.isDefeated()},
          {"help_called", fight.helpCalled},
          {"reward_received", rewarded},
          {"is_find_by_oneself", fight.finder == call.player},
          {"is_helped", hasFought(call, fight)},
          {"is_attacked", damage > 0},
          {"is_called", called},
          {"is_friend_help", profilSeenBy(call, fight.finder).at("friend_flag")},
          {"challenged_count", challenges},
          {"combos", 0},
          {"combo_bonus", 0},
          {"special_flag", 0},
          {"battlers", std::move(profils.present)},
          {"helpers", std::move(profils.all)},
          {"finisher", finisher ? profilOf(call.store, finisher) : Json()},
          {"retry_cost", retryCostOf(call, fight)},
          {"info_created_at", stampFor(call, fight)}};
}

Json bossDetailOf(Call& call, const BossFight& fight) {
  return {{"boss_info", bossInfoOf(call, fight)}, {"boss_stat", bossStatOf(call, fight)}};
}

Json bossLogsOf(Call& call, const BossFight& fight, std::int64_t after) {
  Json logs = Json::array();
  // Oldest first, so that when the limit cuts the list, the game can continue from the last number
  // it got.
  for (Query row(
           call.store,
           "SELECT seq, time, player, name, action, before_hp, damage, after_hp, message FROM fight_logs"
           " JOIN players ON players.id = player WHERE fight = ? AND seq > ? ORDER BY seq LIMIT ?",
           fight.id, after, mostBossLogs);
       row.next();) {
    // strikeBoss() logs a deadly hit twice, as an attack and as finishBlow; only the attack is
    // marked as finishing_blow. For callHelp the column damage holds the number of players called.
    logs.push_back({{"log_seq", row.number(0)},
                    {"action_time", row.number(1)},
                    {"user_id", row.number(2)},
                    {"user_name", row.text(3)},
                    {"self_log", row.number(2) == call.player},
                    {"action_type", row.number(4)},
                    {"before_hp", row.number(5)},
                    {"damage", row.number(6)},
                    {"after_hp", row.number(7)},
                    {"finishing_blow", row.number(4) == BossFight::normalAttack && row.number(7) == 0},
                    {"called_helpers", row.number(4) == BossFight::callHelp ? row.number(6) : 0},
                    {"message", row.text(8)}});
  }
  return logs;
}

// Numbers have no gaps, so with 620 entries and a count of 500, those from 121 on are returned. A
// count above mostBossLogs would lose the newest entries, because the limit keeps the oldest.
Json latestBossLogsOf(Call& call, const BossFight& fight, std::int64_t count) {
  return bossLogsOf(
      call, fight, call.store.number(0, "SELECT max(seq) FROM fight_logs WHERE fight = ?", fight.id) - count);
}

// Expects the hit points from before the blow, so strikeBoss() calls it first and subtracts
// afterwards: 1000 left and a damage of 60 are logged as 1000 and 940.
void logBoss(Call& call, const BossFight& fight, BossFight::Deed deed, BossFight::Action action,
             std::int64_t damage, const std::string& message) {
  const bool isAttack = action == BossFight::normalAttack;
  // max() yields a row even for an empty log, so the first entry gets the number 1. The plain
  // question marks continue after ?1, which is used twice.
  call.store.run(
      "INSERT INTO fight_logs(fight, seq, time, player, action, before_hp, damage, after_hp, message)"
      " SELECT ?1, ifnull(max(seq), 0) + 1, ?, ?, ?, ?, ?, ?, ? FROM fight_logs WHERE fight = ?1",
      fight.id, deed.time, deed.player, static_cast<int>(action), fight.remainHp, damage,
      isAttack ? fight.remainHp - damage : fight.remainHp, message);
}
