/*
 * Moves items, currencies and monsters into and out of a player's possession. Coins, diamonds and
 * medals are columns of "players", while ordinary items are counted in "items"; giving, counting
 * and taking each choose the place by category, so a new currency needs a branch in all three.
 * What exceeds a limit becomes a present. A monster that the player already has turns into
 * experience or is sold, and the sale pays out through the same path as any other gift.
 */
#include "server/rules/Grants.h"

#include <algorithm>

#include "server/rules/Records.h"
#include "server/rules/Training.h"
#include "server/world/Secrets.h"

namespace {

// 90 days in seconds.
constexpr std::int64_t presentKept = 90 * 86400;

// A limit of 0 or less in the table means no limit, for which INT32_MAX stands in. An unknown item
// throws.
std::int64_t limitOf(Call& call, const std::string& item) {
  const auto row = call.world.masters.table("item").findRow("itemID", item);
  if (!row) throw std::runtime_error("there is no item " + item);
  const std::int64_t limit = row->number("numLimit");
  return limit > 0 ? limit : INT32_MAX;
}

}  // namespace

// The order matters. `max_monsters` must be set before the first monster is given, because
// `hasRoomFor` reads it, and team 0 must exist before the heal item is written into it, because an
// UPDATE without a matching row does nothing.
void grantNewcomer(Call& call) {
  const Table::Row level = call.world.masters.table("user_level").row("level", "1");
  call.store.run("UPDATE players SET max_monsters = ?, friends_max = ? WHERE id = ?",
                 level.number("addHaveMonster"), level.number("addFriend"), call.player);
  call.store.run("INSERT INTO teams(player, number, name, autoheal_threshold) VALUES(?, 0, 'チーム1', 20)",
                 call.player);
  // Counts only monsters, so items listed between them leave no gap in the team.
  int slot = 0;
  for (const Table::Row& row : call.world.newcomer) {
    const Item item{row.number("category"), row.text("item")};
    if (item.category != ItemCategory::monster) {
      giveItem(call, item, row.number("count"));
      // If several heal items are listed, the last one stays in the team.
      if (item.category == ItemCategory::heal)
        call.store.run("UPDATE teams SET heal_item = ? WHERE player = ?", item.id, call.player);
      continue;
    }
    // For a monster the column "count" holds its level. Each type may be listed only once and all
    // must fit the box: otherwise the record has no `monster_id` and `at` below throws.
    const Json monster = giveMonster(call, item.id, row.number("count"));
    call.store.run("INSERT INTO members(player, team, slot, monster) VALUES(?, 0, ?, ?)", call.player, slot,
                   monster.at("monster_id").get<std::int64_t>());
    // The first monster listed also becomes the favourite and the profile image.
    if (slot++ == 0) {
      call.store.run("UPDATE players SET favourite = ?, image = ? WHERE id = ?", item.id,
                     "monster:" + item.id, call.player);
    }
  }
}

// A type that the player already has always fits, since it takes no place of its own. With 50 of
// 50 places used, a new type gets false and an owned one true.
bool hasRoomFor(Call& call, const std::string& monster) {
  return call.store.number(0,
                           "SELECT count(*) < max_monsters OR sum(monsters.type = ?) > 0"
                           " FROM players LEFT JOIN monsters ON player = players.id WHERE players.id = ?",
                           monster, call.player) != 0;
}

Json giveMonster(Call& call, const std::string& type, std::int64_t level) {
  Json record = {{"monster_type", type}, {"monster_uuid", ""}, {"state", "DEFAULT"}, {"level", level}};
  // A monster that goes to the presents does not enter the book, so the call itself remembers which types it
  // has given.
  record["is_new"] = call.store.number(0, "SELECT owned FROM book WHERE player = ? AND monster = ?",
                                       call.player, type) == 0 &&
                     call.changes.firstSeen.insert(type).second;

  const Growth::Species& kind = call.world.growth.species(type);
  const Growth::MonsterLevel& worth = call.world.growth.monsterLevel(kind, level);
  // 0 means that the player has none of this type.
  const std::int64_t twin = call.store.number(
      0, "SELECT id FROM monsters WHERE player = ? AND type = ? ORDER BY level DESC, id LIMIT 1", call.player,
      type);
  if (twin != 0) {
    // The level of the owned monster decides, but the worth comes from the level of the one just
    // given.
    const bool isGrown =
        call.store.number(0, "SELECT level FROM monsters WHERE id = ?", twin) >= kind.lastLevel;
    record[isGrown ? "sold" : "eaten"] = true;
    if (isGrown)
      record["soldInfo"] = sell(call, worth.coins, worth.medals);
    else
      record["composedInfo"] = trainMonster(call, twin, worth.asMaterial, 1);
    return record;
  }
  // Only types that the player does not own get this far.
  if (!hasRoomFor(call, type)) {
    sendPresent(call, {ItemCategory::monster, type}, 1, "ボックスがいっぱいなので\nおあずかりしました");
    record["via_present"] = true;
    return record;
  }
  call.store.run("INSERT INTO monsters(player, uuid, type, level, created_at) VALUES(?, ?, ?, ?, ?)",
                 call.player, randomText(16), type, level, call.now);
  // Must be read before the next INSERT, which would replace it.
  const std::int64_t monster = call.store.lastId();
  // The right-hand sides see the old row. A type that was in the book without being owned gets its
  // date now, one that was owned before keeps its first date, and the highest level never falls.
  call.store.run(
      "INSERT INTO book(player, monster, owned, owned_at, highest_level) VALUES(?, ?, 1, ?, ?)"
      " ON CONFLICT(player, monster) DO UPDATE SET owned = 1,"
      " owned_at = iif(owned, owned_at, excluded.owned_at),"
      " highest_level = max(highest_level, excluded.highest_level)",
      call.player, type, call.now, level);
  call.changes.monsters.insert(monster);
  call.changes.book.insert(type);
  call.changes.progress = true;
  record.update(monstersOf(call.store, call.player, monster).at(0));
  return record;
}

Item itemWithId(const Call& call, const std::string& id) {
  return {call.world.masters.table("item").row("itemID", id).number("itemCategory"), id};
}

void giveItem(Call& call, const Item& item, std::int64_t count) {
  // Someone may hold more than the limit, which makes the room negative. Without the 0, more than
  // `count` would go to the presents and the rest would be taken from the player. With a limit of
  // 999 and 990 held, a gift of 20 adds 9 and presents 11.
  const std::int64_t room = std::max<std::int64_t>(roomFor(call, item), 0);
  if (count > room) {
    sendPresent(call, item, count - room, "持ちきれなかったので\nおあずかりしました");
    count = room;
  }
  if (item.category == ItemCategory::coins) {
    call.store.run("UPDATE players SET money = money + ? WHERE id = ?", count, call.player);
    call.changes.player = true;
  } else if (item.category == ItemCategory::diamonds) {
    // Gifts never touch the charged diamonds, which are counted apart.
    call.store.run("UPDATE players SET diamonds_free = diamonds_free + ? WHERE id = ?", count, call.player);
    call.changes.currency = true;
  } else if (item == Currency::medals) {
    call.store.run("UPDATE players SET medal = medal + ? WHERE id = ?", count, call.player);
    call.changes.player = true;
  } else if (item.category == ItemCategory::coupon) {
    // Each coupon is a row of its own with the time it was received, not a count.
    for (std::int64_t i = 0; i < count; ++i) {
      call.store.run("INSERT INTO coupons(player, item, got_at) VALUES(?, ?, ?)", call.player, item.id,
                     call.now);
    }
  } else {
    call.store.run(
        "INSERT INTO items(player, category, item, count) VALUES(?, ?, ?, ?)"
        " ON CONFLICT(player, category, item) DO UPDATE SET count = count + excluded.count",
        call.player, item.category, item.id, count);
    call.changes.items.insert(item);
  }
}

// An item without a row counts as 0.
std::int64_t countOf(Call& call, const Item& item) {
  if (item.category == ItemCategory::coins)
    return call.store.number(0, "SELECT money FROM players WHERE id = ?", call.player);
  if (item.category == ItemCategory::diamonds) {
    return call.store.number(0, "SELECT diamonds_free + diamonds_charged FROM players WHERE id = ?",
                             call.player);
  }
  if (item == Currency::medals)
    return call.store.number(0, "SELECT medal FROM players WHERE id = ?", call.player);
  return call.store.number(0, "SELECT count FROM items WHERE player = ? AND category = ? AND item = ?",
                           call.player, item.category, item.id);
}

// Can be negative when the player holds more than the limit. Coupons have none and skip the item
// table.
std::int64_t roomFor(Call& call, const Item& item) {
  if (item.category == ItemCategory::coupon) return INT32_MAX;
  return limitOf(call, item.id) - countOf(call, item);
}

// Diamonds lie in two columns, and both expressions use the values from before the update. With 30
// free and 100 charged, taking 50 leaves max(-20, 0) = 0 free and 100 - (50 - 30) = 80 charged.
bool takeItem(Call& call, const Item& item, std::int64_t count) {
  // A negative count would add instead of take.
  if (count < 0 || countOf(call, item) < count) return false;
  if (item.category == ItemCategory::coins) {
    call.store.run("UPDATE players SET money = money - ? WHERE id = ?", count, call.player);
    call.changes.player = true;
  } else if (item.category == ItemCategory::diamonds) {
    // Diamonds that the player got for free are spent first.
    call.store.run(
        "UPDATE players SET diamonds_free = max(diamonds_free - ?1, 0),"
        " diamonds_charged = diamonds_charged - max(?1 - diamonds_free, 0) WHERE id = ?2",
        count, call.player);
    call.changes.currency = true;
  } else if (item == Currency::medals) {
    call.store.run("UPDATE players SET medal = medal - ? WHERE id = ?", count, call.player);
    call.changes.player = true;
  } else {
    // The row stays when the count reaches 0.
    call.store.run("UPDATE items SET count = count - ? WHERE player = ? AND category = ? AND item = ?", count,
                   call.player, item.category, item.id);
    call.changes.items.insert(item);
  }
  return true;
}

// The amounts are measured rather than copied from the arguments: with a limit of 1000 and 990
// coins held, a sale for 50 reports 10, and the other 40 lie in the presents.
Json sell(Call& call, std::int64_t coins, std::int64_t medals) {
  const auto coinsHeld = [&] { return countOf(call, Currency::coins); };
  const auto medalsHeld = [&] { return countOf(call, Currency::medals); };
  const std::int64_t coinsBefore = coinsHeld(), medalsBefore = medalsHeld();
  giveItem(call, Currency::coins, coins);
  giveItem(call, Currency::medals, medals);
  return {{"money_get", coinsHeld() - coinsBefore},
          {"money_before", coinsBefore},
          {"money_after", coinsHeld()},
          {"medal_get", medalsHeld() - medalsBefore},
          {"medal_before", medalsBefore},
          {"medal_after", medalsHeld()}};
}

// Checks no limit and notes nothing in `Call::changes`.
void sendPresent(Call& call, const Item& item, std::int64_t count, const std::string& message) {
  call.store.run(
      "INSERT INTO presents(player, category, item, count, message, presented_at, expire_at)"
      " VALUES(?, ?, ?, ?, ?, ?, ?)",
      call.player, item.category, item.id, count, message, call.now, call.now + presentKept);
}
