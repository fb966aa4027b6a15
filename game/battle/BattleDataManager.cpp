/*
 * Builds and updates the state of a running battle. The team's places are matched with the
 * player's monsters, the party's totals are formed from the members found, and a save is laid over
 * the result. Growth changes the members first and the totals after them. The enemy is set
 * separately and replaced as a whole.
 */
#include "game/battle/BattleDataManager.h"

#include "game/battle/BattleManager.h"
#include "game/data/GameData.h"

namespace Orvane {

// The members are initialised in the order of their declaration, info first. The others must read
// info, because the parameter has been moved from by then.
BattleEnemyData::BattleEnemyData(EnemyInfo enemy, std::optional<int> remainingHp)
    : info(std::move(enemy)),
      isPortal(remainingHp.has_value()),
      maxHp(info.hp),
      hp(remainingHp.value_or(info.hp)),
      attack(info.attack),
      defence(info.defence),
      speed(info.speed) {
  info.actorType = ACTORTYPE::ENEMY;
  skillData.SetSkillData(info);
}

bool BattleDataManager::SetInit(const Save_UserData* saved) {
  const auto deck = gameData().battle->team();
  return deck && SetInit(*deck, gameData().user->userMonsterInfo.monsterDic, saved);
}

bool BattleDataManager::SetInit(const DeckInfo& deck, const MonsterDic& box, const Save_UserData* saved) {
  userDeckMonster.clear();
  for (int place = 0; place < std::ssize(deck.member); ++place) {
    const DeckMember& member = *deck.getMember(place);
    const auto* owned = member.m_enable ? box.get(member.m_monsterKey) : nullptr;
    // The place stays empty and later members keep their own numbers, so places can have gaps.
    if (!owned) continue;
    auto data = std::make_shared<BattleMonsterData>();
    data->SetInit(**owned, place);
    if (saved) data->nowSkillGage = std::min(saved->monsterSkillGage[place], data->maxSkillGage);
    userDeckMonster[place] = std::move(data);
  }
  userData = {};
  userData.SetInit(userDeckMonster, deck);
  if (saved) {
    // Not as one sum: a member that leaps to its last level keeps the stats that it had before.
    for (const int experience : gameData().battle->getNestMonsterExp()) MonsterGrowth(experience);
    // The growth above has to come first: it can raise maxHP, and the saved life would otherwise
    // be cut to the lower limit.
    userData.hp = std::clamp(saved->hp, 0, userData.maxHP);
    userData.coin = saved->coin;
    userData.usedHealCount = saved->usedhealCount;
  }
  return !userDeckMonster.empty();
}

void BattleDataManager::EnemyDataSet(const EnemyInfo& enemy, const Save_EnemyData* saved) {
  // The new enemy starts with full life and an empty timer; a save then replaces both.
  battleEnemyData.emplace(enemy);
  if (!saved) return;
  battleEnemyData->hp = saved->hp;
  battleEnemyData->attackTime = saved->attackTime;
}

std::vector<int> BattleDataManager::MonsterGrowth(int experience) {
  std::vector<int> grown;
  for (const auto& [place, member] : userDeckMonster)
    if (member->LevelUpCheck(experience) != -1) grown.push_back(place);
  // The party's totals come from the members' stats, so they are renewed once all members have
  // grown.
  userData.UpdateUserData(userDeckMonster);
  return grown;
}

float BattleDataManager::getDeckPower() const {
  float sum = 0;
  // Attack 100 every 2 seconds with defence 40 counts as 50 + 20 = 70.
  for (const auto& [place, member] : userDeckMonster)
    sum += static_cast<float>(member->attack) / member->speed + static_cast<float>(member->defence) * 0.5f;
  return sum;
}

std::vector<int> BattleDataManager::places() const {
  std::vector<int> occupied;
  for (const auto& [place, member] : userDeckMonster) occupied.push_back(place);
  return occupied;
}

}  // namespace Orvane
