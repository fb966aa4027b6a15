/*
 * Turns experience into levels for monsters and for the player. Both functions read the current
 * values, carry the experience through the levels it pays for, store the result and mark in
 * call.changes what is new. The stored experience counts from the start of the current level.
 * Levels of the player also bring presents, room and teams.
 */
#include "server/rules/Training.h"

#include "server/rules/Grants.h"
#include "server/rules/Records.h"

Json trainMonster(Call& call, std::int64_t monster, std::int64_t exp, std::int64_t skillExp) {
  const Growth& growth = call.world.growth;
  std::string type, uuid;
  std::int64_t level = 0, had = 0, skillLevel = 0, hadSkill = 0;
  {
    Query row(call.store,
              "SELECT type, uuid, level, exp, askill_level, askill_exp FROM monsters WHERE id = ?", monster);
    row.next();
    type = row.text(0), uuid = row.text(1);
    level = row.number(2), had = row.number(3), skillLevel = row.number(4), hadSkill = row.number(5);
  }
  Json record = {{"monster_id", type},
                 {"monster_uuid", uuid},
                 {"exp_get", exp},
                 {"exp_before", had},
                 {"level_before", level},
                 {"askill_exp_get", skillExp},
                 {"askill_exp_before", hadSkill},
                 {"askill_level_before", skillLevel}};

  const Growth::Species& kind = growth.species(type);
  had += exp;
  // With needs of 100 and 150, a monster of level 1 that has 80 and gets 200 comes to level 2 with
  // 180 left, then to level 3 with 30.
  while (level < kind.lastLevel && had >= growth.monsterLevel(kind, level).need)
    had -= growth.monsterLevel(kind, level++).need;
  // The last level has nothing more to gain, so the rest is dropped.
  if (level >= kind.lastLevel) had = 0;
  hadSkill += skillExp;
  std::int64_t need = growth.skillNeed(kind, skillLevel);
  // A need of 0 means that the skill has no further level. Without the test for it, the second
  // condition would hold for good.
  while (need > 0 && hadSkill >= need) {
    hadSkill -= need;
    need = growth.skillNeed(kind, ++skillLevel);
  }
  if (need == 0) hadSkill = 0;

  call.store.run("UPDATE monsters SET level = ?, exp = ?, askill_level = ?, askill_exp = ? WHERE id = ?",
                 level, had, skillLevel, hadSkill, monster);
  // The book keeps the highest level for the type, so a weaker monster changes no row and the
  // entry isn't marked.
  if (call.store.run(
          "UPDATE book SET highest_level = ?1 WHERE player = ?2 AND monster = ?3 AND highest_level < ?1",
          level, call.player, type) > 0)
    call.changes.book.insert(type);
  call.changes.monsters.insert(monster);
  call.changes.progress = true;
  record.update({{"exp_after", had},
                 {"level_after", level},
                 {"askill_exp_after", hadSkill},
                 {"askill_level_after", skillLevel}});
  return record;
}

namespace {

// Automatic healing, automatic skills and the damage meter are presents for reaching these levels.
struct BattleAid {
  std::int64_t level, category;
  const char* item;
};
constexpr BattleAid battleAids[] = {{3, 19, "602"}, {10, 20, "603"}, {20, 21, "604"}};

}  // namespace

Json trainPlayer(Call& call, std::int64_t exp) {
  const Growth& growth = call.world.growth;
  std::int64_t level = 0, had = 0;
  {
    Query row(call.store, "SELECT level, exp FROM players WHERE id = ?", call.player);
    row.next();
    level = row.number(0), had = row.number(1);
  }
  const std::int64_t levelBefore = level, expBefore = had;
  had += exp;
  while (had >= growth.playerLevel(level).need) {
    // At the last level the experience stops at the full need, while that of a monster falls to 0.
    if (!growth.playerLevel(level).hasNext) {
      had = growth.playerLevel(level).need;
      break;
    }
    // The level rises here, so the coins and aids below belong to the level just reached. Each
    // level gets its own turn: going from 2 to 4 still brings the aid for 3.
    had -= growth.playerLevel(level++).need;
    const std::string greeting = "ランク" + std::to_string(level) + "のおいわい";
    sendPresent(call, Currency::coins, growth.playerLevel(level).coins, greeting);
    for (const BattleAid& aid : battleAids)
      if (aid.level == level) sendPresent(call, {aid.category, aid.item}, 1, greeting);
  }
  const Growth::PlayerLevel& reached = growth.playerLevel(level);
  // max() keeps room that is already larger than what the level brings.
  call.store.run(
      "UPDATE players SET level = ?, exp = ?, max_monsters = max(max_monsters, ?),"
      " friends_max = max(friends_max, ?) WHERE id = ?",
      level, had, reached.monsters, reached.friends, call.player);
  grantTeams(call, reached.teams);
  call.changes.player = call.changes.progress = true;
  return {{"player_exp", beforeAfter(exp, expBefore, had)},
          {"player_level", beforeAfter(level - levelBefore, levelBefore, level)}};
}
