/*
 * Turns the rates of a group into one line of whole-number weights per monster and draws from
 * these lines. The three draws differ only in the weight they pass to pick; drawLast and
 * drawOfRarity fall back to draw when their weights add up to 0, while draw itself throws.
 */
#include "server/rules/GachaOdds.h"

#include <stdexcept>

GachaOdds::GachaOdds(World& world, const std::string& group) {
  for (const Table::Row& row : world.gachaRates) {
    if (row.text("category_group") != group) continue;
    const std::int64_t rarity = row.number("rarity");
    std::vector<std::string> monsters;
    for (const Table::Row& monster : world.masters.table("monster"))
      if (monster.number("rare") == rarity) monsters.push_back(monster.text("id"));
    const auto count = static_cast<std::int64_t>(monsters.size());
    for (std::int64_t i = 0; i < count; ++i) {
      // Gives the remainder to the first monsters so that the shares add up exactly: 100 among 3
      // becomes 34, 33 and 33. A rarity without monsters never gets here, so count is not 0.
      const auto share = [&](std::int64_t whole) { return whole / count + (i < whole % count ? 1 : 0); };
      lines_.push_back({monsters[static_cast<std::size_t>(i)], rarity, share(row.number("rate")),
                        share(row.number("promised"))});
    }
  }
}

Json GachaOdds::shown() const {
  Json rates = Json::object();
  for (const Line& line : lines_) {
    Json& rate = rates[std::to_string(line.rarity)];
    if (rate.is_null()) rate = {{"rarity", line.rarity}, {"rare_rate", 0}};
    rate["rare_rate"] = rate["rare_rate"].get<std::int64_t>() + line.rate;
    rate["monster_rate"][line.monster] = line.rate;
  }
  return rates;
}

// Draws a line with a probability in proportion to its weight. Null when all weights are 0.
template <class Weight>
const GachaOdds::Line* GachaOdds::pick(std::mt19937_64& dice, Weight weight) const {
  std::int64_t sum = 0;
  for (const Line& line : lines_) sum += weight(line);
  if (sum <= 0) return nullptr;
  // With weights 3, 0 and 2, a luck of 3 becomes 0, stays 0, then falls to -2 at the third line. A
  // weight of 0 is never drawn.
  std::int64_t luck = std::uniform_int_distribution<std::int64_t>(0, sum - 1)(dice);
  for (const Line& line : lines_)
    if ((luck -= weight(line)) < 0) return &line;
  return nullptr;
}

const std::string& GachaOdds::draw(std::mt19937_64& dice) const {
  const Line* line = pick(dice, [](const Line& one) { return one.rate; });
  if (!line) throw std::runtime_error("a gacha without monsters");
  return line->monster;
}

const std::string& GachaOdds::drawLast(std::mt19937_64& dice) const {
  const Line* line = pick(dice, [](const Line& one) { return one.promised; });
  return line ? line->monster : draw(dice);
}

const std::string& GachaOdds::drawOfRarity(std::mt19937_64& dice, std::int64_t rarity) const {
  const Line* line = pick(dice, [rarity](const Line& one) { return one.rarity == rarity ? one.rate : 0; });
  return line ? line->monster : draw(dice);
}
