#include <algorithm>

#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::int64_t goodTemper = 0;  // pickupType of an enemy that can be recruited without a diamond
constexpr std::int64_t mostBaits = 10;
constexpr std::int64_t forEverybody = 0;  // type of the gifts that every monster likes
constexpr int escaped = -1, refused = 0, joined = 1;

double chanceOf(Call& call) { return std::uniform_real_distribution<double>(0, 100)(call.world.dice); }

// What the player's level adds to the chance of recruiting an enemy of this rarity, in percent.
double rankBonus(Call& call, std::int64_t rarity) {
  if (rarity < 1 || rarity > 7) return 0;
  const std::string level = std::to_string(reachedOf(call, "player_level"));
  return call.world.masters.table("user_level")
      .row("level", level)
      .real(("addPicUpRate" + std::to_string(rarity)).c_str());
}

Json ratesOf(Call& call, const Table::Row& enemy, double escape) {
  return {{"pickup_rate", enemy.real("pickupRate")},
          {"pirckup_rank_bonus", rankBonus(call, enemy.number("rarity"))},
          {"escape_rate", escape}};
}

struct Baits {
  double pickup = 0, staying = 0;  // percent
  Json used = Json::array();
};

// Takes the gifts from the player and returns their effect. Each missing star costs a diamond instead.
Baits takeBaits(Call& call, const Table::Row& enemy) {
  const Json& items = call.object("bait_items");
  const std::int64_t liked =
      call.world.masters.table("monster").row("id", enemy.text("pickupMonsterID")).number("giftType");
  Baits baits;
  std::int64_t total = 0;
  for (const auto& entry : items.items()) {
    const std::int64_t count = numberOf(items, entry.key().c_str(), 0, mostBaits);
    const auto bait = call.world.masters.table("item_bait").findRow("itemID", entry.key());
    if (!bait || (bait->number("giftType") != liked && bait->number("giftType") != forEverybody))
      throw Refusal(Code::refused, "this monster has no use for item " + entry.key());
    if ((total += count) > mostBaits) throw Refusal(Code::refused, "too many gifts at once");
    const Item item = itemWithId(call, entry.key());
    std::int64_t missing = 0;
    if (bait->number("giftType") == forEverybody) {
      missing = std::max<std::int64_t>(count - countOf(call, item), 0);
      baits.pickup += enemy.real("pickupRate10") * static_cast<double>(count);
      baits.staying += enemy.real("loweringEscapeRate") * static_cast<double>(count);
    } else {
      baits.pickup += enemy.real(("pickupRate" + bait->text("value")).c_str()) * static_cast<double>(count);
    }
    if (!takeItem(call, item, count - missing)) throw Refusal(Code::offerTooFewItems, "too few gifts");
    if (missing > 0 && !takeItem(call, Currency::diamonds, missing))
      throw Refusal(Code::offerTooFewDiamonds, "too few diamonds for the missing stars");
    for (std::int64_t i = 0; i < count; ++i) baits.used.push_back(std::stoi(entry.key()));
  }
  return baits;
}

Json recruit(Call& call, const Table::Row& enemy) {
  Json monster = giveMonster(call, enemy.text("pickupMonsterID"));
  count(call, "scout");
  monster["enemy_id"] = enemy.text("id");
  monster["monster_id"] = monster.at("monster_type");
  monster["monster_level"] = monster.at("level");
  return monster;
}

}  // namespace

// An offer lasts until the battle's report arrives. When the game starts the same offer again, after a lost
// reply or a restart, the player pays nothing and the offer is unchanged. An offer that has ended belongs to an
// earlier battle, whose report may still be on its way.
Json startOffer(Call& call) {
  const auto enemy = call.world.masters.table("enemy").findRow("id", call.text("offer_enemy_id", 32));
  if (!enemy || !call.world.growth.isSpecies(enemy->text("pickupMonsterID")))
    throw Refusal(Code::offerNoEnemy, "this enemy joins nobody");
  std::int64_t escape =
      call.store.number(-1, "SELECT escape_rate FROM offers WHERE player = ? AND enemy = ? AND open",
                        call.player, enemy->text("id"));
  if (escape >= 0) {
    call.changes.currency = true;  // the reply with the new number of diamonds may have been lost
  } else {
    if (enemy->number("pickupType") != goodTemper && !takeItem(call, Currency::diamonds, 1))
      throw Refusal(Code::offerStartTooFewDiamonds, "this enemy wants a diamond first");
    escape = static_cast<std::int64_t>(enemy->real("escapeRate"));
    call.store.run("INSERT OR REPLACE INTO offers(player, enemy, escape_rate, result) VALUES(?, ?, ?, NULL)",
                   call.player, enemy->text("id"), escape);
  }
  Json reply = ratesOf(call, *enemy, static_cast<double>(escape));
  reply["result"] = 1;
  reply["updated_info"] = updatesOf(call);
  return reply;
}

Json makeOffer(Call& call) {
  std::string enemyId;
  double escape = 0;
  {
    Query row(call.store, "SELECT enemy, escape_rate FROM offers WHERE player = ? AND open", call.player);
    if (!row.next()) throw Refusal(Code::offerNoSession, "no enemy is waiting for an offer");
    enemyId = row.text(0);
    escape = static_cast<double>(row.number(1));
  }
  const Table::Row enemy = call.world.masters.table("enemy").row("id", enemyId);
  const Baits baits = takeBaits(call, enemy);
  const double pickup = enemy.real("pickupRate") + rankBonus(call, enemy.number("rarity")) + baits.pickup;

  Json reply;
  if (chanceOf(call) < pickup) {
    reply = {{"result", joined}, {"pickup_monster", recruit(call, enemy)}};
  } else {
    const bool leaves = chanceOf(call) < escape - baits.staying;
    escape = std::min(escape + enemy.real("addEscapeRate"), 100.0);
    reply = ratesOf(call, enemy, escape);
    reply["result"] = leaves ? escaped : refused;
  }
  // Stored for a game that was closed before it got the reply.
  Json kept = reply;
  kept["enemy_id"] = enemyId;
  kept["chance"] = static_cast<int>(pickup);
  kept["used_items"] = baits.used;
  call.store.run("UPDATE offers SET escape_rate = ?, open = ?, result = ? WHERE player = ?",
                 static_cast<std::int64_t>(escape), reply.at("result") == refused, kept.dump(), call.player);
  reply["updated_info"] = updatesOf(call);
  return reply;
}

// Returns the result of the last offer. The game may have missed the changes too, so they are sent again with
// the present values.
Json showOffer(Call& call) {
  Json kept;
  {
    Query row(call.store, "SELECT result FROM offers WHERE player = ? AND result IS NOT NULL", call.player);
    if (!row.next()) throw Refusal(Code::offerNoSession, "no offer was made");
    kept = Json::parse(row.text(0));
  }
  call.changes.player = call.changes.currency = true;
  for (const Json& gift : kept.at("used_items")) call.changes.items.insert(itemWithId(call, gift.dump()));
  if (kept.contains("pickup_monster")) {
    const std::string kind = kept.at("pickup_monster").at("monster_id");
    for (Query row(call.store, "SELECT id FROM monsters WHERE player = ? AND type = ?", call.player, kind);
         row.next();) {
      call.changes.monsters.insert(row.number(0));
      call.changes.book.insert(kind);
    }
  }
  kept["updated_info"] = updatesOf(call);
  return kept;
}
