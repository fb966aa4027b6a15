#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "game/base/OrvaneCommon.h"
#include "game/data/player/MapSpawnList.h"
#include "game/data/player/MonsterNestInfo.h"
#include "game/data/player/UserDeckInfo.h"
#include "game/data/player/UserInfo.h"
#include "game/data/player/UserItemInfo.h"
#include "game/data/player/UserMonsterInfo.h"
#include "game/data/player/UserPassiveSkillInfo.h"

namespace Orvane {

struct UserTrophyInfo {
  struct UserTrophy {
    std::int64_t m_trophyID = 0;
    int m_passiveSkillID = 0;  // 0: the trophy grants none
  };
  std::vector<UserTrophy> userTrophyList;

  void addUserTrophy(UserTrophy trophy) { userTrophyList.push_back(trophy); }
  void clearAll() { userTrophyList.clear(); }
  int count(bool bOnlyPassiveSkill) const;
};

// Counters that only the device keeps. Three of them are sent with battle reports.
struct UserAchievementInfo {
  std::int64_t tapCount = 0;
  int battleTapCount = 0;
  int weakBattleCount = 0, bossBattleCount = 0, portalBattleCount = 0;
  int useSkillCount = 0;
  int APGachaCount = 0;
  int deadCount = 0;
  std::int64_t totalGold = 0, totalWalk = 0;
  int advBattle = 0, advGold = 0;
  std::int64_t maxDamage = 0;  // in the running battle

  void addTap(bool bBattle) { addTap(1, bBattle); }
  void addTap(int count, bool bBattle);
  void addBattle() { ++weakBattleCount; }
  void addSkill() { ++useSkillCount; }
  void addGacha() { ++APGachaCount; }
  void addBattleDead() { ++deadCount; }
  void addAdventure() { ++advBattle; }
  void addGold() { ++totalGold; }
  void addWalk() { ++totalWalk; }
  std::int64_t getTotalBattle() const {
    return std::int64_t(weakBattleCount) + bossBattleCount + portalBattleCount;
  }
  void setMaxDamage(std::int64_t damage);
  void battleDataInit();
};

// The player's data: everything that the server stores, and a few values that only the device has. Each full
// load replaces the whole object; other replies change parts of it. Only for the frame thread.
class UserGameInfo {
 public:
  static constexpr const char* STEP_TUTORIAL = "Tutorial";

  int level = 0;
  int exp = 0;
  int money = 0;
  int medal = 0;
  int nextexp = 0;  // experience that this level needs
  int userMonsterMax = OrvaneCommon::InitUserMonsterNum;
  UserInfo userInfo;
  UserDeckInfo userDeckInfo;
  UserMonsterInfo userMonsterInfo;
  UserMonsterBookInfo userMonsterBookInfo;
  UserItemInfo userItemInfo;
  UserPassiveSkillInfo userPassiveSkillInfo;
  UserFriendInfo userFriendInfo;
  UserAchievementInfo achievement;
  UserTrophyInfo userTrophyInfo;
  MapSpawnList mapSpawnList;
  int monsterLevel = 0;  // decides the strength of wild enemies
  int portalAccessLevel = 0;
  int portalAccessLevelExp = 0;
  std::int64_t lastRareAttacked = 0;  // Unix seconds
  std::int64_t lastNestAttacked = 0;
  engine::OrderedMap<std::string, int> userStep;  // named progress steps
  MonsterNestInfo monsterNestInfo;

  bool initUserData(bool bMaster);  // sets the values of a new player
  int getMonsterLevel() const { return monsterLevel; }

  int getUserStep(const std::string& step_name) const;  // 0 when never set
  void setUserStep(const std::string& step_name, int step) { userStep[step_name] = step; }
  int getTutorialStep() const { return getUserStep(STEP_TUTORIAL); }
  void setTutorialStep(int step) { setUserStep(STEP_TUTORIAL, step); }
};

}  // namespace Orvane
