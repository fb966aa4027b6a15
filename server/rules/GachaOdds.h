#pragma once

#include <cstdint>
#include <random>
#include <string>
#include <vector>

#include "server/Json.h"
#include "server/world/World.h"

// How likely each monster is in one group of gachas. What players are shown and what is drawn come from the
// same lines. The monsters of a rarity share its rate, in thousandths of a percent.
class GachaOdds {
 public:
  GachaOdds(World& world, const std::string& group);

  // By rarity, as the game reads it. Empty for a group without draws.
  Json shown() const;

  const std::string& draw(std::mt19937_64& dice) const;
  // For the last of many, which has rates of its own where the group promises a good one.
  const std::string& drawLast(std::mt19937_64& dice) const;
  // As `draw` when the group has no such rarity.
  const std::string& drawOfRarity(std::mt19937_64& dice, std::int64_t rarity) const;

 private:
  struct Line {
    std::string monster;
    std::int64_t rarity, rate, promised;
  };
  template <class Weight>
  const Line* pick(std::mt19937_64& dice, Weight weight) const;

  std::vector<Line> lines;
};
