/*
 * Strengthens a monster with items, and sells monsters for coins and medals. Both find monsters by
 * uuid together with the player, so another player's monster counts as not found. Both add
 * everything up first and then apply the total once, through `trainMonster` or `sell`, so that the
 * reply describes the whole change and not one step of it.
 */
#include <set>

#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"
#include "server/rules/Training.h"

namespace {

constexpr int monsterExp = 12, skillExp = 13;  // categories of strengthening items
constexpr std::size_t mostSold = 99;

}  // namespace

Json composeMonster(Call& call) {
  const std::int64_t monster = call.store.number(0, "SELECT id FROM monsters WHERE uuid = ? AND player = ?",
                                                 call.text("target_monster", 64), call.player);
  if (monster == 0) throw Refusal(Code::composeNotOwned, "this is none of the player's monsters");
  const Json& items = call.object("use_items");
  if (items.empty()) throw Refusal(Code::composeTooFewItems, "no items are given");
  std::int64_t exp = 0, skill = 0;
  for (const auto& entry : items.items()) {
    const std::int64_t count = numberOf(items, entry.key().c_str(), 1, INT32_MAX);
    const auto item = call.world.masters.table("item").findRow("itemID", entry.key());
    // An unknown item gets category 0 and is refused like one of the wrong kind.
    const std::int64_t category = item ? item->number("itemCategory") : 0;
    if (category != monsterExp && category != skillExp)
      throw Refusal(Code::composeWrongItem, "a monster does not grow by item " + entry.key());
    if (!takeItem(call, {category, entry.key()}, count))
      throw Refusal(Code::composeTooFewItems, "too few items");
    // The value is per piece, and the category decides which sum grows: three items of value 50
    // add 150.
    const std::int64_t value =
        call.world.masters.table("item_compose").row("itemID", entry.key()).number("value");
    (category == monsterExp ? exp : skill) += value * count;
  }
  count(call, "strengthen");
  const Json gained = trainMonster(call, monster, exp, skill);
  // Read after the training, so it shows the new level and strength.
  return {{"get_exp", gained},
          {"monster", monstersOf(call.store, call.player, monster).at(0)},
          {"items", itemsOf(call.store, call.player)}};
}

Json sellMonsters(Call& call) {
  std::int64_t coins = 0, medals = 0;
  // A set, so that a uuid sent twice is sold once. In a plain list the second one would be
  // refused, because its monster is already deleted by then.
  std::set<std::string> uuids;
  for (const Json& uuid : call.list("sell_monster_uuids", mostSold)) {
    if (!uuid.is_string()) throw Refusal(Code::refused, "sell_monster_uuids holds something else than texts");
    uuids.insert(uuid.get<std::string>());
  }
  if (uuids.empty()) throw Refusal(Code::refused, "no monsters are given");
  for (const std::string& uuid : uuids) {
    std::int64_t monster = 0;
    {
      // The braces end the query before the DELETE below changes the table that it reads.
      Query row(call.store,
                "SELECT monsters.id, type, monsters.level, type = favourite,"
                " EXISTS(SELECT 1 FROM members WHERE monster = monsters.id)"
                " FROM monsters JOIN players ON players.id = player WHERE uuid = ? AND player = ?",
                uuid, call.player);
      if (!row.next()) throw Refusal(Code::sellNotOwned, "one of them is none of the player's monsters");
      if (row.flag(3)) throw Refusal(Code::sellProfileMonster, "the monster of the profile is not sold");
      // Membership in any team counts, not only in the one in use.
      if (row.flag(4)) throw Refusal(Code::sellInTeam, "a member of a team is not sold");
      monster = row.number(0);
      const Growth::Species& kind = call.world.growth.species(row.text(1));
      const Growth::MonsterLevel& level = call.world.growth.monsterLevel(kind, row.number(2));
      coins += level.coins;
      medals += level.medals;
    }
    call.store.run("DELETE FROM monsters WHERE id = ?", monster);
  }
  // Paid in one sum, so the player's limits are applied to the total.
  return {{"sold_monsters", uuids}, {"sold_info", sell(call, coins, medals)}};
}
