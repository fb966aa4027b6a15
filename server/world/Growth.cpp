/*
 * Reads the level tables once, in the constructor, into maps and lists that answer by key and
 * level. A caller first gets a Species by the monster's id, then passes it on to ask for the needs
 * of a monster's or a skill's level. Levels are not stored: a row's place in its list is its
 * level, so the order of rows in the tables matters.
 */
#include "server/world/Growth.h"

#include <stdexcept>

Growth::Growth(const Masters& masters) {
  // Leads from a skill to its table of experience. It must be complete before the monsters are
  // read, since each Species keeps the number of that table and not the skill's.
  std::map<std::int64_t, std::int64_t> tableOfSkill;
  for (const auto& row : masters.table("active_skill"))
    tableOfSkill[row.number("skillID")] = row.number("expTableID");
  // Rows are appended in the order of the table, so those of one expTableID must stand in rising
  // order of level, without gaps.
  for (const auto& row : masters.table("active_skill_exp"))
    skillNeeds_[row.number("expTableID")].push_back(row.number("needExp"));
  for (const auto& row : masters.table("monster")) {
    // A skill that has no row gets the table number 0 from the map's operator[]. When a monster's
    // id appears twice, the later row wins.
    allSpecies_[row.text("id")] = {row.number("growType"), row.number("rare"), row.number("levelMax"),
                                   tableOfSkill[row.number("activeSkillID")]};
  }
  // Here too the level comes from the order: the first row of a pair of typeID and rarityID is
  // level 1, the second is level 2.
  for (const auto& row : masters.table("monster_levelup")) {
    monsterLevels_[{row.number("typeID"), row.number("rarityID")}].push_back(
        {row.number("exp"), row.number("reinforceExp"), row.number("saleValue"), row.number("medalValue")});
  }
  for (const auto& row : masters.table("user_level")) {
    playerLevels_.push_back({row.number("needExp"), row.number("isNext") != 0, row.number("addHaveMonster"),
                             row.number("addFriend"), row.number("money"), row.number("addTeam")});
  }
}

// An unknown id throws. Callers that can't be sure of an id ask isSpecies first. The reference
// stays valid as long as the Growth object.
const Growth::Species& Growth::species(const std::string& monster) const {
  const auto found = allSpecies_.find(monster);
  if (found == allSpecies_.end()) throw std::runtime_error("there is no monster " + monster);
  return found->second;
}

// Level 1 is at index 0. A level of 0 or below becomes a huge index in the cast, so at() throws
// for it, just as for a level past the last row or an unknown pair of grow type and rarity.
const Growth::MonsterLevel& Growth::monsterLevel(const Species& kind, std::int64_t level) const {
  return monsterLevels_.at({kind.growType, kind.rarity}).at(static_cast<std::size_t>(level - 1));
}

// The level must be 1 or more. With three rows of 10, 20 and 0, level 1 gives 10, level 2 gives
// 20, and level 3 gives 0 because index 3 is no longer below the size. A skill table without rows
// gives 0 as well, so such a skill looks as if it were at its last level.
std::int64_t Growth::skillNeed(const Species& kind, std::int64_t level) const {
  const auto found = skillNeeds_.find(kind.skillTable);
  const auto index = static_cast<std::size_t>(level);  // the last level has a row too, but nothing above it
  return found == skillNeeds_.end() || index >= found->second.size() ? 0 : found->second[index - 1];
}

// Throws for a level outside the table, so callers look at hasNext before they ask for the level
// above.
const Growth::PlayerLevel& Growth::playerLevel(std::int64_t level) const {
  return playerLevels_.at(static_cast<std::size_t>(level - 1));
}
