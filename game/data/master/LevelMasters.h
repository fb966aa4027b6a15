#pragma once
#include <string>
#include <vector>

#include "engine/fields/Fields.h"
#include "game/data/Enums.h"

namespace Orvane {

// One level of a growth curve; the row of level L is the list's entry L - 1.
struct MasterMonsterLevelupInfo {
  int typeID = 0;
  int rarityID = 0;
  int level = 0;
  int exp = 0;       // experience to the next level
  int totalExp = 0;  // total experience at the start of this level
  int grow = 0;      // a stat is base + grow * (maximum - base) / 100
  int reinforceExp = 0;
  int saleValue = 0;
  int medalValue = 0;
  FIELDS_AS(
      "typeID, rarityID, rarityAttribute, level, exp, totalExp, grow, reinforceExp, saleValue, medalValue",
      typeID, rarityID, rarityID, level, exp, totalExp, grow, reinforceExp, saleValue, medalValue)
};

struct MasterUserLevelTable {
  int level = 1;
  int needExp = 30;
  int addCost = 0, addStamina = 0, addWalk = 0;
  int addHaveMonster = 0, addFriend = 0, addTeam = 0;  // what the player may have at this level
  int tapDamage = 0;
  int money = 0, AP = 0, Dia = 0;
  std::string monsterID = "0";
  ITEMTYPE rewardType = ITEMTYPE::NONE;
  int rewardItem = 0;
  bool isNext = true;    // false on the last level
  int levelPlatoon = 0;  // above 0: decides the encounters instead of the city
  float addPicUpRate1 = 0, addPicUpRate2 = 0, addPicUpRate3 = 0, addPicUpRate4 = 0, addPicUpRate5 = 0,
        addPicUpRate6 = 0, addPicUpRate7 = 0;

  float addPicUpRate(int rarity) const;  // percentage points on the scout chance; 0 outside 1 to 7

  FIELDS(level, needExp, addCost, addStamina, addWalk, addHaveMonster, addFriend, addTeam, tapDamage, money,
         AP, Dia, monsterID, rewardType, rewardItem, isNext, levelPlatoon, addPicUpRate1, addPicUpRate2,
         addPicUpRate3, addPicUpRate4, addPicUpRate5, addPicUpRate6, addPicUpRate7)
};

struct MasterEnemyLevelInfo {
  int monsterLevel = 0;
  int hp = 0, attack = 0, defence = 0;
  float speed = 0;
  int minDamage = 0;
  int battleEvaluationValue = 0;
  int monsterExp = 0, playerExp = 0;
  int moneyMin = 0, moneyMax = 0;

  int getRnadMoney() const;  // a random number of coins from moneyMin to moneyMax

  FIELDS(monsterLevel, hp, attack, defence, speed, minDamage, battleEvaluationValue, monsterExp, playerExp,
         moneyMin, moneyMax)
};

// The platoon group from which an encounter's enemy is chosen.
struct MasterEnemyTableInfo {
  int popType = 0;  // POPTYPE
  int decisionValue = 0;
  bool isRare = false;
  int platoonGroupID = 0;
  int limitTime = 0;  // minutes
  FIELDS(popType, decisionValue, isRare, platoonGroupID, limitTime)
};

// One enemy of a platoon group, with its weight in the random choice.
struct MasterPlatoonGroup {
  int platoonGroupID = 0;
  int roundGroupID = 0;
  std::string enemyID = "0";
  int rarity = 0, race = 0;
  ACTOR_ATTRIBUTE attribute = ACTOR_ATTRIBUTE::NONE;
  bool isLeader = false, isBoss = false;
  int soundBGM = 0;
  int rate = 0;
  int reward = 0;
  bool isWave = false;
  FIELDS(platoonGroupID, roundGroupID, enemyID, rarity, race, attribute, isLeader, isBoss, soundBGM, rate,
         reward, isWave)
};

// One stage of a nest battle. It applies when clearNum enemies have been defeated.
struct MasterNestInfo {
  int nestId = 0;
  int clearNum = 0;
  int loopFlg = 0;
  int platoonGroup = 0;
  int monsterLevel = 0;
  int monsterExp = 0, playerExp = 0;
  int moneyMin = 0, moneyMax = 0;
  int rewardId = 0;

  FIELDS(nestId, clearNum, loopFlg, platoonGroup, monsterLevel, monsterExp, playerExp, moneyMin, moneyMax,
         rewardId)
};

struct MasterRaceInfo {
  int raceID = 0;
  std::string name;
  FIELDS(raceID, name)
};

struct MasterRarityInfo {
  int rarityID = 0;
  std::string name;
  FIELDS(rarityID, name)
};

// The game has no equipment at present, and no table contains any.
struct EquipmentInfo {
  int id = 0;
  std::string name;
  int damage = 0, defence = 0;
  bool isNull() const { return id < 1; }
  FIELDS(id, name, damage, defence)
};

struct EvolutionMaterial {
  int m_category = 0;
  std::string m_id = "0";
  FIELDS(m_category, m_id)
};

struct EvolutionInfo {
  int evolutionID = -1;
  std::string monsterID = "0";
  int evolutionMonsterID = -1;
  std::vector<EvolutionMaterial> materials;
  FIELDS(evolutionID, monsterID, evolutionMonsterID, materials)
};

}  // namespace Orvane
