/*
 * Keeps the player's teams and the copied monster values in their places. A refresh passes from
 * the team list through each team to its places, which look their monsters up in the box by key.
 * Team lookups go through getDeckInfo(), so an index outside the list ends as null or an empty
 * name.
 */
#include "game/data/player/UserDeckInfo.h"

#include <algorithm>

#include "game/data/GameData.h"

namespace Orvane {

void DeckMember::initMember(const MonsterInfo& monster) {
  m_enable = true;
  m_monsterID = monster.id;
  m_monsterKey = monster.actorGuid;
  m_level = monster.level;
  m_hp = monster.hp;
  m_attack = monster.attack;
  m_defence = monster.defence;
  m_cost = monster.m_cost;
}

// Id and cost stay as initMember() set them. A place whose monster has left the box keeps its last
// values.
void DeckMember::resetParam() {
  const auto& user = gameData().user;
  const auto monster = user ? user->userMonsterInfo.getMonsterInfo(m_monsterKey) : nullptr;
  if (!monster) return;
  m_level = monster->level;
  m_hp = monster->hp;
  m_attack = monster->attack;
  m_defence = monster->defence;
}

DeckMember* DeckInfo::getMember(int idx) {
  return idx >= 0 && idx < std::ssize(member) ? &member[idx] : nullptr;
}

void DeckInfo::refresh() {
  for (DeckMember& place : member) place.refresh();
}

int DeckInfo::heal_item_count() const {
  const auto& user = gameData().user;
  const auto stack = user && !heal_item_id.empty() ? user->userItemInfo.find(heal_item_id) : nullptr;
  return stack ? stack->value : 0;
}

int DeckInfo::memberCount() const {
  return static_cast<int>(
      std::count_if(member.begin(), member.end(), [](const auto& place) { return place.m_enable; }));
}

std::shared_ptr<DeckInfo> UserDeckInfo::getDeckInfo(int deckIndex) const {
  return deckIndex >= 0 && deckIndex < std::ssize(deckList) ? deckList[deckIndex] : nullptr;
}

std::string UserDeckInfo::nameOf(int deckIndex) const {
  const auto deck = getDeckInfo(deckIndex);
  // The number shown starts at 1, so a nameless team at index 0 is called チーム1.
  return deck ? deck->deckname.value_or("チーム" + std::to_string(deckIndex + 1)) : "";
}

void UserDeckInfo::refresh() {
  for (const auto& deck : deckList) deck->refresh();
}

bool UserDeckInfo::addDeck() {
  const auto& user = gameData().user;
  if (deckCount >= OrvaneCommon::UserDeckNum || !user || user->userMonsterInfo.monsterDic.empty())
    return false;
  const MonsterDic& box = user->userMonsterInfo.monsterDic;
  std::shared_ptr<MonsterInfo> leader = box.begin()->second;
  // Without a match the first monster in the box leads; with several of the favourite kind, the
  // last one does.
  for (const auto& [key, monster] : box)
    if (monster->id == user->userInfo.faviorMonster) leader = monster;
  const auto deck = deckList.emplace_back(std::make_shared<DeckInfo>());
  deck->member[0].initMember(*leader);
  deckCount = static_cast<int>(deckList.size());
  return true;
}

}  // namespace Orvane
