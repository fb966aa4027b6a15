/*
 * Runs gacha boxes without storing what is left in them: prizesOf computes it from the stock in
 * the world's table minus the draws counted in box_prizes. The record, the draws and the refill
 * all start from that list, so a draw only raises a count and a refill only deletes counts. Counts
 * are kept by player even for a shared box, whose remainder comes from their sum.
 */
#include "server/rules/GachaBoxes.h"

#include <algorithm>

#include "server/rules/Grants.h"
#include "server/rules/Records.h"

namespace {

constexpr int sharedBox = 1, ownBox = 2;
constexpr int inOrder = 1, atRandom = 2;  // how a group gives out its prizes

// A prize with what remains of it in this box. `left` is never negative: a stock of 5 with 8 taken
// gives 5 - min(8, 5) = 0.
struct Prize {
  Table::Row row;
  std::int64_t id, left;
};

// Keeps the order of the table, on which others rely: gachaBoxOf joins neighbouring rows into
// groups, and pick gives the first remaining prize of an ordered group.
std::vector<Prize> prizesOf(Call& call, const std::string& gachaId) {
  std::vector<Prize> prizes;
  for (const Table::Row& row : call.world.gachaBoxes) {
    if (row.text("gacha_id") != gachaId) continue;
    const std::int64_t id = row.number("id"), stock = row.number("stock");
    // With a shared stock of 10 of which two players took 3 and 4, 3 are left for everyone. In an
    // own box only this player's count matters.
    const std::int64_t taken =
        row.number("shared") != 0
            ? call.store.number(0, "SELECT total(taken) FROM box_prizes WHERE prize = ?", id)
            : call.store.number(0, "SELECT taken FROM box_prizes WHERE prize = ? AND player = ?", id,
                                call.player);
    prizes.push_back({row, id, stock - std::min(taken, stock)});  // an update may have lowered the stock
  }
  return prizes;
}

std::int64_t sumOf(const std::vector<Prize>& prizes) {
  std::int64_t sum = 0;
  for (const Prize& prize : prizes) sum += prize.left;
  return sum;
}

bool isShared(Call& call, const std::string& gachaId) {
  return call.world.gachaBoxes.row("gacha_id", gachaId).number("shared") != 0;
}

// Draws a prize; each remaining one is equally likely. In a group with a fixed order, the group's next prize
// is given instead.
const Prize& pick(Call& call, const std::vector<Prize>& prizes) {
  // The box must not be empty, or the range would end at -1. With 2, 0 and 3 left, luck runs from
  // 0 to 4; a 3 becomes 1, stays 1, then falls to -2 at the third prize. A prize with none left
  // can never be hit.
  std::int64_t luck = std::uniform_int_distribution<std::int64_t>(0, sumOf(prizes) - 1)(call.world.dice);
  const Prize& hit =
      *std::ranges::find_if(prizes, [&luck](const Prize& one) { return (luck -= one.left) < 0; });
  if (hit.row.number("in_order") == 0) return hit;
  // The draw has chosen only the group here, so its chance still follows all its remaining prizes.
  // The search always succeeds, because the hit itself fits.
  return *std::ranges::find_if(prizes, [&hit](const Prize& one) {
    return one.left > 0 && one.row.text("group") == hit.row.text("group");
  });
}

}  // namespace

std::int64_t remainingInBox(Call& call, const std::string& gachaId) { return sumOf(prizesOf(call, gachaId)); }

Json gachaBoxOf(Call& call, const std::string& gachaId, const Json& gacha) {
  Json groups = Json::array();
  std::int64_t all = 0, left = 0;
  for (const Prize& prize : prizesOf(call, gachaId)) {
    const std::string& name = prize.row.text("group");
    // A new group starts whenever the name differs from the previous row's, so the rows of a group
    // must be adjacent in the table.
    if (groups.empty() || groups.back().at("box_group_name") != name) {
      groups.push_back({{"box_group_name", name},
                        {"box_discharge_type", prize.row.number("in_order") ? inOrder : atRandom},
                        {"box_reset_flag", true},
                        {"box_icon_flag", false},
                        {"num", 0},
                        {"remain_num", 0},
                        {"discharge_items", Json::array()}});
    }
    const std::int64_t stock = prize.row.number("stock");
    Json& group = groups.back();
    group["num"] = group["num"].get<std::int64_t>() + stock;
    group["remain_num"] = group["remain_num"].get<std::int64_t>() + prize.left;
    group["discharge_items"].push_back({{"box_reward_group_id", groups.size()},
                                        {"item_category", prize.row.number("category")},
                                        {"item_id", prize.row.text("item")},
                                        {"item_num", prize.row.number("count")},
                                        {"num", stock},
                                        {"remain_num", prize.left},
                                        {"priority", prize.id},
                                        {"effect_obj", ""}});
    // The totals cover every prize, including those taken off the lists below.
    all += stock;
    left += prize.left;
  }
  // The game shows one of a group's prizes as its picture, so those that are gone are left out.
  for (Json& group : groups)
    if (group["remain_num"] > 0)
      std::erase_if(group["discharge_items"].get_ref<Json::array_t&>(),
                    [](const Json& prize) { return prize.at("remain_num") == 0; });
  return {{"gacha_info", gacha}, {"box_type", isShared(call, gachaId) ? sharedBox : ownBox},
          {"box_round", 1},      {"gacha_box_obj", ""},
          {"items", groups},     {"num", all},
          {"remain_num", left}};
}

BoxPrizes drawFromBox(Call& call, const std::string& gachaId, std::int64_t plays) {
  BoxPrizes won;
  for (std::int64_t i = 0; i < plays; ++i) {
    // Read again for each play, because the previous draw has changed what is left. The list must
    // outlive `prize`, which refers into it.
    const auto prizes = prizesOf(call, gachaId);
    const Prize& prize = pick(call, prizes);
    call.store.run(
        "INSERT INTO box_prizes(player, gacha, prize, taken) VALUES(?, ?, ?, 1)"
        " ON CONFLICT(player, prize) DO UPDATE SET taken = taken + 1",
        call.player, gachaId, prize.id);
    const Item item{prize.row.number("category"), prize.row.text("item")};
    const std::int64_t count = prize.row.number("count");
    won.items.push_back(itemOf(item, count));
    if (item.category == ItemCategory::monster)
      won.monsters.push_back(giveMonster(call, item.id));
    else
      giveItem(call, item, count);
  }
  return won;
}

// Without counts, prizesOf reports the full stock again. For a shared prize the counts of all
// players must go; for an own one, only this player's.
void refillIfEmpty(Call& call, const std::string& gachaId) {
  const auto prizes = prizesOf(call, gachaId);
  if (sumOf(prizes) > 0) return;
  for (const Prize& prize : prizes)
    if (prize.row.number("shared") != 0)
      call.store.run("DELETE FROM box_prizes WHERE prize = ?", prize.id);
    else
      call.store.run("DELETE FROM box_prizes WHERE prize = ? AND player = ?", prize.id, call.player);
}
