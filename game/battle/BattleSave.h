#pragma once
#include <array>
#include <string>
#include <vector>

#include "game/battle/BattleProgressInfo.h"
#include "game/battle/UsedSkillData.h"

namespace Orvane {

// The party of an interrupted battle.
struct Save_UserData {
  int hp = 0;
  int usedhealCount = 0;
  std::vector<int> activeSkillQueue;         // places whose skill is waiting
  std::vector<UsedSkillData> usedSkillData;  // effects still running
  std::vector<int> barrierSkillData;
  std::array<float, 5> monsterSkillGage{};  // by place
  FIELDS_AS(
      "hp, usedhealCount, activeSkillQueue, usedSkillData, barrierSkillData, gage0, gage1, gage2, gage3, "
      "gage4",
      hp, usedhealCount, activeSkillQueue, usedSkillData, barrierSkillData, monsterSkillGage[0],
      monsterSkillGage[1], monsterSkillGage[2], monsterSkillGage[3], monsterSkillGage[4])
};

// Its enemy.
struct Save_EnemyData {
  std::string enemyID;
  int hp = 0;
  float attackTime = 0;
  FIELDS(enemyID, hp, attackTime)
};

}  // namespace Orvane
