#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "game/data/MonsterInfo.h"

namespace Orvane {

// Monsters by instance key. A screen can still use a monster that has left the box, because the pointers are
// shared. For deep copies there is CloneHelper.
using MonsterDic = engine::OrderedMap<std::string, std::shared_ptr<MonsterInfo>>;

// The monster box.
class UserMonsterInfo {
 public:
  MonsterDic monsterDic;

  int haveCount() const { return static_cast<int>(monsterDic.size()); }
  int count() const { return haveCount(); }
  std::shared_ptr<MonsterInfo> getMonsterInfo(const std::string& key) const;  // null when not in the box
  bool isSameMonster(const std::string& monsterid) const;  // true when the box holds one of this kind
  int getMaxLevelFromAllMonster() const;                   // 1 for an empty box

  // These functions return the instance key, or an empty text when nothing was done. Adding replaces a
  // monster with the same key.
  std::string addMonster(std::shared_ptr<MonsterInfo> monster);
  std::string updateMonster(std::shared_ptr<MonsterInfo> monster) { return addMonster(std::move(monster)); }
  std::string addNewMonster(const std::string& monsterid);  // a new monster of this kind
  std::string removeMonster(const MonsterInfo& monster);
};

// What the player has seen and owned of one kind of monster. The members have the names that the server uses.
struct MonsterBook {
  std::string monsterID = "0";
  bool getMonster = false;
  bool viewMonster = false;
  std::int64_t getTime = 0;
  int highestLevel = 0;  // passive skills count at this level
  FIELDS(monsterID, getMonster, viewMonster, getTime, highestLevel)
};

// The monster book, with one entry for each kind.
class UserMonsterBookInfo {
 public:
  std::vector<MonsterBook> monsterBookList;

  MonsterBook* getMonsterBook(const std::string& monsterid);
  const MonsterBook* getMonsterBook(const std::string& monsterid) const;
  bool addBook(const std::string& monsterid);  // false when the book has it
  std::string updateBook(const MonsterBook& monster);
  bool possessionCheckisMonster(const std::string& monsterid) const;

  FIELDS(monsterBookList)
};

}  // namespace Orvane
