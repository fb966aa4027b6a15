/*
 * Lists the gachas that are open and plays them. A draw passes its refusals first, then takes the
 * price, then hands out monsters from a box or by the odds of the gacha's group, and last stores
 * the result in the table "draws", from which the history is read back. The records in the replies
 * are built from the gacha table and the player's present holdings, so the moment at which one is
 * built matters.
 */
#include "server/rules/GachaBoxes.h"
#include "server/rules/GachaOdds.h"
#include "server/rules/Grants.h"
#include "server/rules/Progress.h"
#include "server/rules/Records.h"
#include "server/rules/Rules.h"

namespace {

constexpr std::int64_t ofBox = 3;       // the category of box gachas, which are found at portals
constexpr std::int64_t mostPlays = 10;  // in one call
// Per player: older draws are deleted after each new one, and the history shows no more than this.
constexpr std::int64_t drawsListed = 100;

// Both ends belong to the period, so a gacha is still open in the very second of its end_date.
bool isOpen(const Table::Row& gacha, std::int64_t now) {
  return now >= timeOf(gacha.text("start_date"), 0) && now <= timeOf(gacha.text("end_date"), INT64_MAX);
}

// `cost_remain` is what the player holds at the moment of the call, so a record built after `pay`
// shows the reduced amount. Throws when the item table lacks the gacha's cost_id.
Json recordOf(Call& call, const Table::Row& gacha) {
  return {{"gacha_id", gacha.number("gacha_id")},
          {"category", gacha.number("category")},
          {"category_group", gacha.number("category_group")},
          {"name", gacha.text("name")},
          {"description", gacha.text("description")},
          {"roll", gacha.number("roll")},
          {"value", gacha.number("value")},
          {"preset_id", gacha.number("preset_id")},
          {"display", gacha.number("display")},
          {"button_id", gacha.number("button_id")},
          {"discharge_flg", gacha.number("discharge_flg") != 0},
          {"date_flg", gacha.number("date_flg") != 0},
          {"start_date_long", timeOf(gacha.text("start_date"), 0)},
          {"end_date_long", timeOf(gacha.text("end_date"), 0)},
          {"scenario_id", gacha.text("scenario_id")},
          {"cost_id", gacha.text("cost_id")},
          {"cost_remain", countOf(call, itemWithId(call, gacha.text("cost_id")))},
          {"detail_type", gacha.text("detail_type")},
          {"detail_value", gacha.text("detail_value")}};
}

// The price is per play, not per monster: with a value of 50 and a roll of 11, two plays cost 100
// and give 22 monsters.
void pay(Call& call, const Table::Row& gacha, std::int64_t plays) {
  const Item price = itemWithId(call, gacha.text("cost_id"));
  if (takeItem(call, price, gacha.number("value") * plays)) return;
  // Whatever is neither coins nor diamonds is reported as a lack of tickets.
  throw Refusal(price == Currency::coins      ? Code::gachaTooFewCoins
                : price == Currency::diamonds ? Code::gachaTooFewDiamonds
                                              : Code::gachaTooFewTickets,
                "the player cannot pay for it");
}

// For trying things out: a rarity in the setting "next_rarity" determines the rarity of the next monster.
Json drawMonsters(Call& call, const Table::Row& gacha, std::int64_t plays) {
  const GachaOdds odds(call.world, gacha.text("category_group"));
  // `atoi` gives 0 for text that does not start with a number, and 0 means that no rarity is
  // forced.
  const std::int64_t rolls = gacha.number("roll"),
                     nextRarity = std::atoi(call.store.setting("next_rarity").c_str());
  // Cleared before the draw, so it works for one call only. The setting is not tied to a player:
  // whoever next draws from a gacha without a box uses it up.
  if (nextRarity != 0) call.store.setSetting("next_rarity", "");
  Json monsters = Json::array();
  // Counting from 1 makes `i % rolls == 0` true for the last roll of each play. With 11 rolls and
  // 2 plays these are 11 and 22, which use `drawLast`; a gacha with a single roll never does. A
  // forced rarity takes precedence, but only for the first monster of the call.
  for (std::int64_t i = 1; i <= plays * rolls; ++i) {
    monsters.push_back(giveMonster(call, i == 1 && nextRarity != 0
                                             ? odds.drawOfRarity(call.world.dice, nextRarity)
                                         : rolls > 1 && i % rolls == 0 ? odds.drawLast(call.world.dice)
                                                                       : odds.draw(call.world.dice)));
  }
  return monsters;
}

}  // namespace

Json listGachas(Call& call) {
  Json groups = emptyObject(), rates = emptyObject();
  for (const Table::Row& gacha : call.world.masters.table("gacha")) {
    if (gacha.number("category") == ofBox || !isOpen(gacha, call.now)) continue;
    const std::string& group = gacha.text("category_group");
    groups[group].push_back(recordOf(call, gacha));
    // The rates depend on the group alone, so they are worked out once for the first open gacha of
    // each group.
    if (!rates.contains(group)) rates[group] = GachaOdds(call.world, group).shown();
  }
  return {{"gacha_list", groups}, {"gacha_rates", rates}};
}

Json showGachaRates(Call& call) {
  const auto gacha = call.world.masters.table("gacha").findRow("gacha_id", call.parts.at(0));
  if (!gacha) throw Refusal(Code::gachaWithoutRates, "there is no such gacha");
  return {{"gacha_rates", GachaOdds(call.world, gacha->text("category_group")).shown()}};
}

// Only used for box gachas; all others are in the list.
Json showGacha(Call& call) {
  const auto gacha = call.world.masters.table("gacha").findRow("gacha_id", call.parts.at(0));
  if (!gacha || gacha->number("category") != ofBox)
    throw Refusal(Code::gachaNotFound, "there is no such box");
  // Comes before the box is read, so that the reply describes the box after a refill.
  refillIfEmpty(call, gacha->text("gacha_id"));
  return {{"gacha_info", gachaBoxOf(call, gacha->text("gacha_id"), recordOf(call, *gacha))}};
}

Json drawGacha(Call& call) {
  const auto gacha = call.world.masters.table("gacha").findRow("gacha_id", call.parts.at(0));
  if (!gacha) throw Refusal(Code::gachaNotFound, "there is no such gacha");
  if (!isOpen(*gacha, call.now)) throw Refusal(Code::gachaClosed, "this gacha is closed");
  const std::string& id = gacha->text("gacha_id");
  const bool isBox = gacha->number("category") == ofBox;
  const std::int64_t plays = call.number("play_count", 1, mostPlays), rolls = gacha->number("roll");
  // Checked before `pay`, so that nobody is charged for plays that the box cannot serve.
  if (isBox && plays > remainingInBox(call, id))
    throw Refusal(Code::gachaClosed, "the box holds less", "箱の中身が足りません");
  // Paid before anything is given, so that prizes of this draw cannot help to pay for it.
  pay(call, *gacha, plays);

  // Also holds the result of a gacha without a box, so that the code below treats both kinds
  // alike.
  BoxPrizes won;
  if (isBox) {
    won = drawFromBox(call, id, plays);
  } else {
    won.monsters = drawMonsters(call, *gacha, plays);
    // The extra items are given once per play, however many monsters a play yields.
    for (std::int64_t play = 0; play < plays; ++play)
      for (const Json& bonus : giveDroppedItems(call, "gacha" + id)) won.items.push_back(bonus);
  }
  count(call, "gacha", plays * rolls);
  call.store.run("INSERT INTO draws(player, gacha, time, monsters) VALUES(?, ?, ?, ?)", call.player, id,
                 call.now, won.monsters.dump());
  // The inner query finds the 101st newest draw, and that one and all older ones go. With 100
  // draws or fewer it finds nothing, the comparison is with NULL, and no row is deleted.
  call.store.run(
      "DELETE FROM draws WHERE player = ?1 AND id <="
      " (SELECT id FROM draws WHERE player = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
      call.player, drawsListed);
  // Built after the payment and the prizes, so the amounts in it are the new ones.
  Json reply = {{"get_monsters", won.monsters},
                {"gacha_info", recordOf(call, *gacha)},
                {"get_items", won.items},
                {"updated_info", updatesOf(call)}};
  if (isBox) reply["gacha_box_info"] = gachaBoxOf(call, id, recordOf(call, *gacha));
  return reply;
}

Json listDraws(Call& call) {
  Json draws = Json::array();
  for (Query row(call.store,
                 "SELECT gacha, time, monsters FROM draws WHERE player = ? ORDER BY id DESC LIMIT ?",
                 call.player, drawsListed);
       row.next();) {
    // A stored draw can outlive its gacha's row in the table; its info is then null. Otherwise the
    // record shows what the player holds now, not what he held at the time of the draw.
    const auto gacha = call.world.masters.table("gacha").findRow("gacha_id", row.text(0));
    draws.push_back({{"gachaed_date", row.number(1)},
                     {"gacha_info", gacha ? recordOf(call, *gacha) : Json()},
                     {"get_monsters", Json::parse(row.text(2))}});
  }
  return {{"results", draws}};
}
