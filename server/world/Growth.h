#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "server/world/Masters.h"

// The level tables of monsters, their skills and players, prepared for quick access. Levels begin at 1.
class Growth {
 public:
  struct MonsterLevel {
    std::int64_t need;  // experience from this level to the next
    std::int64_t asMaterial, coins, medals;
  };
  struct Species {
    std::int64_t growType, rarity, lastLevel, skillTable;
  };
  struct PlayerLevel {
    std::int64_t need;
    bool hasNext;
    std::int64_t monsters, friends, coins, teams;
  };

  explicit Growth(const Masters& masters);

  const Species& species(const std::string& monster) const;
  bool isSpecies(const std::string& monster) const { return allSpecies_.contains(monster); }
  const MonsterLevel& monsterLevel(const Species& kind, std::int64_t level) const;
  // Experience from this skill level to the next; 0 at the last level.
  std::int64_t skillNeed(const Species& kind, std::int64_t level) const;
  const PlayerLevel& playerLevel(std::int64_t level) const;

 private:
  std::map<std::string, Species> allSpecies_;
  // By grow type and rarity.
  std::map<std::pair<std::int64_t, std::int64_t>, std::vector<MonsterLevel>> monsterLevels_;
  std::map<std::int64_t, std::vector<std::int64_t>> skillNeeds_;
  std::vector<PlayerLevel> playerLevels_;
};
