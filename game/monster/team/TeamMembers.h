#pragma once
#include "game/core/GameManager.h"

namespace Orvane {

inline constexpr int teamSlots = 5;

// The player's monster in a slot. Null for an empty slot, or when the monster is no longer in the box.
inline std::shared_ptr<MonsterInfo> memberOf(const DeckMember& slot) {
  return slot.m_enable ? game().user->userMonsterInfo.getMonsterInfo(slot.m_monsterKey) : nullptr;
}

// A monster with the values that it has in battle.
inline MonsterInfo withBonuses(MonsterInfo monster) {
  game().user->userPassiveSkillInfo.calcPassiveSkillState(monster);
  return monster;
}

}  // namespace Orvane
