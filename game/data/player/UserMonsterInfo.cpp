/*
 * Manages the monster box, keyed by instance, and the monster book, searched by kind. Several
 * monsters of one kind can be in the box under different keys, while the book's methods look for
 * an entry before adding one. New monsters are cloned from the master data and then take the same
 * path into the box as any other.
 */
#include "game/data/player/UserMonsterInfo.h"

#include <algorithm>

#include "game/base/Util.h"
#include "game/data/GameData.h"

namespace Orvane {

std::shared_ptr<MonsterInfo> UserMonsterInfo::getMonsterInfo(const std::string& key) const {
  const auto* monster = monsterDic.get(key);
  return monster ? *monster : nullptr;
}

bool UserMonsterInfo::isSameMonster(const std::string& monsterid) const {
  return std::any_of(monsterDic.begin(), monsterDic.end(),
                     [&](const auto& entry) { return entry.second->id == monsterid; });
}

int UserMonsterInfo::getMaxLevelFromAllMonster() const {
  int highest = 1;
  for (const auto& [key, monster] : monsterDic) highest = std::max(highest, monster->level);
  return highest;
}

std::string UserMonsterInfo::addMonster(std::shared_ptr<MonsterInfo> monster) {
  if (!monster || monster->actorGuid.empty()) return {};
  // The key is copied first, because the pointer is moved into the map in the next step and is
  // null afterwards.
  const std::string key = monster->actorGuid;
  monsterDic.insert_or_assign(key, std::move(monster));
  return key;
}

std::string UserMonsterInfo::addNewMonster(const std::string& monsterid) {
  const MonsterInfo* found = gameData().master.getMonsterInfo(monsterid);
  // The clone needs an instance key of its own; with an empty one, addMonster() refuses it and the
  // result is an empty text.
  return found ? addMonster(std::make_shared<MonsterInfo>(found->clone(ACTORTYPE::MONSTER))) : std::string();
}

std::string UserMonsterInfo::removeMonster(const MonsterInfo& monster) {
  const std::string key = monster.actorGuid;  // a copy, because erase may destroy `monster`
  return monsterDic.erase(key) ? key : std::string();
}

const MonsterBook* UserMonsterBookInfo::getMonsterBook(const std::string& monsterid) const {
  const auto entry = std::find_if(monsterBookList.begin(), monsterBookList.end(),
                                  [&](const MonsterBook& book) { return book.monsterID == monsterid; });
  return entry == monsterBookList.end() ? nullptr : &*entry;
}
// The pointer leads into the vector, so adding an entry to the book can make it invalid.
MonsterBook* UserMonsterBookInfo::getMonsterBook(const std::string& monsterid) {
  // std::as_const picks the const overload; without it this function would call itself without
  // end.
  return const_cast<MonsterBook*>(std::as_const(*this).getMonsterBook(monsterid));
}

bool UserMonsterBookInfo::addBook(const std::string& monsterid) {
  if (getMonsterBook(monsterid)) return false;
  monsterBookList.push_back({.monsterID = monsterid, .getMonster = true, .getTime = Util::UnixNow()});
  return true;
}

// Replaces the whole entry, so fields left at their defaults in `monster` overwrite what the book
// had.
std::string UserMonsterBookInfo::updateBook(const MonsterBook& monster) {
  if (MonsterBook* entry = getMonsterBook(monster.monsterID))
    *entry = monster;
  else
    monsterBookList.push_back(monster);
  return monster.monsterID;
}

// An entry alone does not prove possession, since its getMonster flag may be false.
bool UserMonsterBookInfo::possessionCheckisMonster(const std::string& monsterid) const {
  const MonsterBook* entry = getMonsterBook(monsterid);
  return entry && entry->getMonster;
}

}  // namespace Orvane
