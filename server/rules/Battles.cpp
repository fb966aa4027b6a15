#include <algorithm>

#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"
#include "server/rules/Training.h"

namespace {

constexpr std::int64_t againstRare = 2, inNest = 100;  // kinds of battle
// For each player; a game sends only one report at a time. The game does not repeat older reports: its number
// `serverRemembers` (game/battle/BattleReport.cpp) must not be greater.
constexpr int answersKept = 20;
// Every enemy in a nest takes more than a second of the nest's time, however strong the team is.
constexpr std::int64_t mostDefeatedAMinute = 100;
constexpr std::int64_t nestOffset = 10;  // difficulty 1 is nest 11
constexpr std::int64_t nestMinutes[] = {1, 3, 5};

struct Loot {
  std::int64_t monsterExp = 0, playerExp = 0, coins = 0;

  void add(Call& call, const Table::Row& defeated) {
    monsterExp += defeated.number("monsterExp");
    playerExp += defeated.number("playerExp");
    coins += std::uniform_int_distribution<std::int64_t>(defeated.number("moneyMin"),
                                                         defeated.number("moneyMax"))(call.world.dice);
  }
};

// Each tap on the enemy gives a coin. A report can't bring more of these coins than taps fit into the time
// since the previous report, or into ten minutes. This uses the server's clock, because the times in a report
// could be false.
std::int64_t tapCoinsOf(Call& call, const Json& battle) {
  constexpr std::int64_t tapsASecond = 20, longest = 600;
  const std::int64_t claimed = numberOf(battle, "tap_coins", 0, INT32_MAX);
  // A time that lies ahead is from before the clock was put back. If it stayed, there would be no limit until then.
  call.store.run("DELETE FROM counters WHERE player = ? AND name = 'tapped_until' AND value > ?", call.player,
                 call.now);
  const std::int64_t since = std::max(reachedOf(call, "tapped_until"), call.now - longest);
  const std::int64_t coins = std::clamp<std::int64_t>((call.now - since) * tapsASecond, 0, claimed);
  atLeast(call, "tapped_until", since + (coins + tapsASecond - 1) / tapsASecond);
  return coins;
}

// Gives the battle's rewards to the team and the player, and returns them in the form that the result screen
// reads.
Json share(Call& call, const Json& battle, const Loot& loot, const char* place) {
  Json monsters = Json::array();
  std::vector<std::int64_t> team;
  for (Query row(call.store, "SELECT monster FROM members WHERE player = ? AND team = ? ORDER BY slot",
                 call.player, numberOf(battle, "deck_no", 0, 2));
       row.next();)
    team.push_back(row.number(0));
  for (const std::int64_t monster : team) monsters.push_back(trainMonster(call, monster, loot.monsterExp, 0));

  const std::int64_t coins = loot.coins + tapCoinsOf(call, battle);
  const std::int64_t before = countOf(call, Currency::coins);
  giveItem(call, Currency::coins, coins);
  Json result = {{"battle_coin", coins},
                 {"have_coin", beforeAfter(coins, before, countOf(call, Currency::coins))},
                 {"monsters_exp", monsters},
                 {"reward_items", giveDrops(call, place)}};
  result.update(trainPlayer(call, loot.playerExp));
  return result;
}

// Adjusts the level of wild monsters to the player: it rises up to the player's own level, and falls after a
// defeat. It rises slowly and falls quickly, so that a team at its limit loses about one fight in thirteen,
// not every other one.
std::int64_t adjustMonsterLevel(Call& call, bool won) {
  constexpr std::int64_t winsForALevel = 4, levelsForADefeat = 3;
  const std::int64_t step = !won ? -levelsForADefeat : reachedOf(call, "win") % winsForALevel == 1 ? 1 : 0;
  const auto last = static_cast<std::int64_t>(call.world.masters.table("enemy_level").size());
  call.store.run("UPDATE players SET monster_level = max(1, min(monster_level + ?, level, ?)) WHERE id = ?",
                 step, last, call.player);
  call.changes.player = true;
  return call.store.number(1, "SELECT monster_level FROM players WHERE id = ?", call.player);
}

void countBattle(Call& call) {
  const Json& stats = call.object("battle_stats");
  atLeast(call, "max_damage", numberOf(stats, "max_damage", 0, INT32_MAX));
  count(call, "skill_use", numberOf(stats, "askill_count", 0, 100000));
}

Json settleMapBattle(Call& call) {
  const bool won = call.flag("win_or_loose");
  const Json& battle = call.object("battle_info");
  const bool isRare = numberOf(battle, "battle_type", 1, 2) == againstRare;
  // The report is sent after the scout, so the offer is over.
  call.store.run("DELETE FROM offers WHERE player = ?", call.player);
  if (isRare) call.store.run("UPDATE players SET last_rare_attacked = ? WHERE id = ?", call.now, call.player);

  Loot loot;
  if (won) {
    const std::int64_t level =
        call.store.number(1, "SELECT monster_level FROM players WHERE id = ?", call.player);
    loot.add(call, call.world.masters.table("enemy_level").row("monsterLevel", std::to_string(level)));
    count(call, "win");
    if (isRare) count(call, "rare_win");
  }
  countBattle(call);
  Json result = share(call, battle, loot, !won ? "lost" : isRare ? "rare" : "map");
  result["new_monster_level"] = adjustMonsterLevel(call, won);
  return {{"battle_response_info", result}};
}

// In a nest all defeated enemies count, even when the player had to flee.
Json settleNest(Call& call) {
  const std::int64_t minutes = call.number("timelimit", 1, 5), difficulty = call.number("difficulty", 1, 3);
  const std::int64_t defeated =
      std::min(call.number("defeated_enemies", 0, INT32_MAX), minutes * mostDefeatedAMinute);
  if (std::find(std::begin(nestMinutes), std::end(nestMinutes), minutes) == std::end(nestMinutes))
    throw Refusal(Code::refused, "no nest lasts so long");
  Loot loot;
  const std::string nest = std::to_string(difficulty + nestOffset);
  for (std::int64_t i = 0; i < defeated; ++i) {
    std::optional<Table::Row> stage;
    for (const Table::Row& row : call.world.masters.table("nest"))
      if (row.text("nestId") == nest && row.number("clearNum") <= i) stage = row;
    loot.add(call, stage.value());
  }
  const std::int64_t record =
      call.store.number(0, "SELECT score FROM nest_records WHERE player = ? AND level = ? AND minutes = ?",
                        call.player, difficulty, minutes);
  if (defeated > record) {
    call.store.run("INSERT OR REPLACE INTO nest_records(player, level, minutes, score) VALUES(?, ?, ?, ?)",
                   call.player, difficulty, minutes, defeated);
  }
  call.store.run("UPDATE players SET last_nest_attacked = ? WHERE id = ?", call.now, call.player);
  count(call, "nest_win", defeated);
  countBattle(call);
  Json result = share(call, call.object("battle_info"), loot, defeated > 0 ? "nest" : "lost");
  result["new_monster_level"] =
      call.store.number(1, "SELECT monster_level FROM players WHERE id = ?", call.player);
  return {{"is_new_record", defeated > record}, {"battle_response", result}};
}

// Settles a battle only once. A game sends its report until it gets an answer, also after a restart. For a
// repeated report the first answer is returned, with the player's present data.
Json once(Call& call, std::int64_t kind, const char* result, Json (*settle)(Call&)) {
  const std::int64_t start = numberOf(call.object("battle_info"), "start_time", 0, INT64_MAX);
  if (Query known(call.store, "SELECT answer FROM battles WHERE player = ? AND start_time = ? AND kind = ?",
                  call.player, start, kind);
      known.next()) {
    Json answer = Json::parse(known.text(0));
    call.changes.player = true;
    for (Query row(call.store,
                   "SELECT id, type FROM monsters WHERE id IN (SELECT monster FROM members WHERE player = ?)",
                   call.player);
         row.next();) {
      call.changes.monsters.insert(row.number(0));
      call.changes.book.insert(row.text(1));
    }
    for (const Json& drop : answer.at(result).at("reward_items")) {
      const Json& item = drop.at("reward").at("itemInfo");
      // Gives nothing, but puts the item into the reply's changes.
      giveItem(call, {item.at("itemCategory"), item.at("itemID")}, 0);
    }
    return answer;
  }
  Json answer = settle(call);
  call.store.run("INSERT INTO battles(player, start_time, kind, answer) VALUES(?, ?, ?, ?)", call.player,
                 start, kind, answer.dump());
  call.store.run(
      "DELETE FROM battles WHERE player = ?1 AND rowid NOT IN"
      " (SELECT rowid FROM battles WHERE player = ?1 ORDER BY rowid DESC LIMIT ?2)",
      call.player, answersKept);
  return answer;
}

}  // namespace

Json finishMapBattle(Call& call) {
  const std::int64_t kind = numberOf(call.object("battle_info"), "battle_type", 1, againstRare);
  Json answer = once(call, kind, "battle_response_info", settleMapBattle);
  answer["updated_info"] = updatesOf(call);
  return answer;
}

Json finishNest(Call& call) {
  Json answer = once(call, inNest, "battle_response", settleNest);
  answer["updated"] = updatesOf(call);
  answer["my_record_tmp"] = nestRecordsOf(call.store, call.player);
  return answer;
}

Json showNestRecords(Call& call) {
  Json best = emptyObject();
  for (Query row(call.store,
                 "SELECT level, minutes, score, player FROM"
                 " (SELECT *, row_number() OVER (PARTITION BY level, minutes ORDER BY score DESC, player)"
                 " AS place FROM nest_records) WHERE place <= 10 ORDER BY level, minutes, place");
       row.next();) {
    best[std::to_string(row.number(0))][std::to_string(row.number(1))].push_back(
        {{"user_id", row.number(3)},
         {"score", row.number(2)},
         {"profil", profilOf(call.store, row.number(3))}});
  }
  return {{"my_record", nestRecordsOf(call.store, call.player)}, {"all_record", best}};
}
