#pragma once

#include <cstdint>
#include <random>
#include <string>
#include <vector>

#include "server/Json.h"
#include "server/world/World.h"

// The probability of each monster in one group of gachas. The rates shown to players and the draws use the
// same data. All monsters of a rarity share its rate, which is given in thousandths of a percent.
class GachaOdds {
 public:
  GachaOdds(World& world, const std::string& group);

  // The rates by rarity, in the form that the game reads. Empty for a group without draws.
  Json shown() const;

  const std::string& draw(std::mt19937_64& dice) const;
  // For the last draw of a series, which has better rates when the group promises a good monster.
  const std::string& drawLast(std::mt19937_64& dice) const;
  // Draws a monster of this rarity; any monster when the group has none of it.
  const std::string& drawOfRarity(std::mt19937_64& dice, std::int64_t rarity) const;

 private:
  struct Line {
    std::string monster;
    std::int64_t rarity, rate, promised;
  };
  template <class Weight>
  const Line* pick(std::mt19937_64& dice, Weight weight) const;

  std::vector<Line> lines_;
};
