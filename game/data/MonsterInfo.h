#pragma once
#include "game/base/OrvaneCommon.h"
#include "game/data/Actor.h"

namespace Orvane {

// A monster. A master record has the values of level 1 and, as maxima, those of the last level. An
// owned monster is a copy with the level and values from the server. Screens and battles change
// copies of their own.
struct MonsterInfo : Actor {
  ACTOR_ATTRIBUTE attribute = ACTOR_ATTRIBUTE::NONE;
  MONSTER_STATE m_state = MONSTER_STATE::DEFAULT;
  int growType = 0;  // growth curve; with rare and level the key of the level-up row
  int race = 0;
  int rare = 0;
  int giftType = 0;  // the type of gifts that it likes
  int hp = 0;
  int attack = 0;
  int defence = 0;
  float speed = 0;
  int maxHP = 0;
  int maxAttack = 0;
  int maxDefence = 0;
  float maxSpeed = 0;
  int m_levelGroupID = 0;
  int levelMax = 10;
  float criticalRate = 0;
  float criticalDamageRate = 0;
  int passiveSkillID = 0;
  int activeSkillID = 0;
  int evolFlg = 0;
  std::string evolID = "0";
  int activeSkillLevel = 0;
  int activeSkillExp = 0;
  int level = 1;
  int exp = 0;
  int m_cost = 0;
  std::string Desc;
  std::int64_t createDate;  // Unix seconds of the day the player got it
  bool isEnable = false;
  bool isFavolite = false;
  int EvolutionID = 0;

  MonsterInfo();

  MonsterInfo clone(ACTORTYPE type) const;  // a copy of that kind with a key of its own

  int getDamage(ACTOR_ATTRIBUTE) const { return attack; }
  int getDefence(ACTOR_ATTRIBUTE) const { return defence; }
  int getHP() const { return hp; }
  float getDPS() const { return static_cast<float>(attack) * speed / 30; }
  int getMaterialExp() const;  // experience it gives as strengthening material; 0 without a level-up row
  int getSalesValue() const;   // coins it sells for; 0 without a level-up row

  FIELDS_OF(Actor, attribute, m_state, growType, race, rare, giftType, hp, attack, defence, speed, maxHP,
            maxAttack, maxDefence, maxSpeed, m_levelGroupID, levelMax, criticalRate, criticalDamageRate,
            passiveSkillID, activeSkillID, evolFlg, evolID, activeSkillLevel, activeSkillExp, level, exp,
            m_cost, Desc, createDate, isEnable, isFavolite, EvolutionID)
};

// The graphics of a monster or an enemy, and their size on the screen.
struct MonsterObjectInfo {
  int id = 0;
  std::string assetBundleName, assetName, pathName;
  std::string thumAssetBundleName, thumAssetName, thumPathName;  // the large thumbnail has the same bundle
  float scale = 1;
  float UIScale = 1;
  int m_scaleType = 0;
  std::string name;
  int StateType = 0;
  int overhead = 0;
  std::string frontEffectID, backEffectID;

  int scaleType() const { return m_scaleType < 1 ? 1 : m_scaleType > 5 ? 5 : m_scaleType; }
  std::string thumFullPathName() const { return std::string(OrvaneCommon::ABMonsterPath) + thumPathName; }
  std::string thumSPathName() const { return thumFullPathName() + "s"; }
  std::string thumSAssetName() const { return thumAssetName + "s"; }
  std::string thumLAssetName() const { return thumAssetName + "l"; }

  FIELDS_AS(
      "id, assetBundleName, assetName, pathName, thumAssetBundleName, thumAssetName, thumPathName,"
      "thumLAssetBundleName, scale, UIScale, scaleType, name, StateType, overhead, frontEffectID, "
      "backEffectID",
      id, assetBundleName, assetName, pathName, thumAssetBundleName, thumAssetName, thumPathName,
      thumAssetBundleName, scale, UIScale, m_scaleType, name, StateType, overhead, frontEffectID,
      backEffectID)
};

}  // namespace Orvane
