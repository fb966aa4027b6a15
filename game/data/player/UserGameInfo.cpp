/*
 * Sets the starting values of a player and answers small questions about progress, account age,
 * trophies and battle counters. The tutorial step is an entry in the same map as the other named
 * steps, so resetting it goes through setUserStep().
 */
#include "game/data/player/UserGameInfo.h"

#include <algorithm>

#include "engine/platform/Preferences.h"
#include "game/base/OrvaneCommon.h"
#include "game/base/Util.h"

namespace Orvane {

bool UserGameInfo::initUserData(bool) {
  level = 1;
  exp = money = medal = 0;
  nextexp = 50;
  userMonsterMax = OrvaneCommon::InitUserMonsterNum;
  monsterLevel = 1;
  lastRareAttacked = lastNestAttacked = 0;
  userInfo.userName.clear();
  userInfo.gamePurchase = 0;
  setTutorialStep(0);
  return true;
}

int UserGameInfo::getUserStep(const std::string& step_name) const {
  const int* step = userStep.get(step_name);
  return step ? *step : 0;
}

std::string UserInfo::GetUUID() { return engine::Preferences::current().text(OrvaneCommon::UUIDPrefsKey); }
void UserInfo::resetUUID() { engine::Preferences::current().erase(OrvaneCommon::UUIDPrefsKey); }

std::int64_t UserInfo::PlayTime() const { return Util::UnixNow() - created_at; }
// Both times are cut to whole days before subtracting, so an account made at second 86399 is one
// day old at second 86400.
std::int64_t UserInfo::nDays() const { return Util::UnixNow() / 86400 - created_at / 86400; }

int UserTrophyInfo::count(bool bOnlyPassiveSkill) const {
  return static_cast<int>(std::count_if(
      userTrophyList.begin(), userTrophyList.end(),
      [&](const UserTrophy& trophy) { return !bOnlyPassiveSkill || trophy.m_passiveSkillID != 0; }));
}

void UserAchievementInfo::addTap(int count, bool bBattle) {
  tapCount += count;
  if (bBattle) battleTapCount += count;
}

void UserAchievementInfo::setMaxDamage(std::int64_t damage) { maxDamage = std::max(maxDamage, damage); }

// Clears the counters of a single battle; tapCount and the battle totals run on.
void UserAchievementInfo::battleDataInit() {
  battleTapCount = useSkillCount = 0;
  maxDamage = 0;
}

}  // namespace Orvane
