#include "server/rules/Grants.h"

#include "server/world/Secrets.h"

void grantNewcomer(Call& call, std::int64_t player) {
  const Table& table = call.world.newcomer;
  int slot = 0;
  for (std::size_t row = 0; row < table.size(); ++row) {
    const std::int64_t category = table.number(row, "category"), count = table.number(row, "count");
    const std::string& item = table.text(row, "item");
    if (category != ItemCategory::monster) {
      grantItem(call.store, player, category, item, count);
      continue;
    }
    const std::int64_t monster = grantMonster(call, player, item, count);
    call.store.run("INSERT INTO members(player, team, slot, monster) VALUES(?, 0, ?, ?)", player, slot,
                   monster);
    if (slot++ == 0) {
      call.store.run("UPDATE players SET favourite = ?, image = ? WHERE id = ?", item, "monster:" + item,
                     player);
    }
  }
}

std::int64_t grantMonster(Call& call, std::int64_t player, const std::string& type, std::int64_t level) {
  call.store.run("INSERT INTO monsters(player, uuid, type, level, created_at) VALUES(?, ?, ?, ?, ?)", player,
                 randomText(16), type, level, call.now);
  const std::int64_t monster = call.store.lastId();
  call.store.run(
      "INSERT INTO book(player, monster, owned, owned_at, highest_level) VALUES(?, ?, 1, ?, ?)"
      " ON CONFLICT(player, monster) DO UPDATE SET owned = 1, owned_at = iif(owned, owned_at, "
      "excluded.owned_at),"
      " highest_level = max(highest_level, excluded.highest_level)",
      player, type, call.now, level);
  return monster;
}

void grantItem(Store& store, std::int64_t player, std::int64_t category, const std::string& item,
               std::int64_t count) {
  if (category == ItemCategory::coins) {
    store.run("UPDATE players SET money = min(money + ?, 2147483647) WHERE id = ?", count, player);
  } else if (category == ItemCategory::diamonds) {
    store.run("UPDATE players SET diamonds_free = min(diamonds_free + ?, 1000000000) WHERE id = ?", count,
              player);
  } else {
    store.run(
        "INSERT INTO items(player, category, item, count) VALUES(?, ?, ?, ?)"
        " ON CONFLICT(player, category, item) DO UPDATE SET count = min(count + excluded.count, 2147483647)",
        player, category, item, count);
  }
}
