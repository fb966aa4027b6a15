#pragma once
#include <cstdint>
#include <string>

#include "game/base/DateTime.h"
#include "game/data/EnemyInfo.h"

namespace Orvane {

struct MasterPortalBossBaseStatusInfo;
struct PortalInfo;

// A portal boss as an enemy. Its coefficients are combined with the base values of its type and level.
struct MasterPortalBossStatusInfo {
  std::string enemy_id, name;
  int rarity = 0, race = 0, ele = 0;
  int obj_id = 0;
  int scale = 0;
  int calu_type = 0;  // 1: coefficient + base, 2: coefficient * base
  float hp_col = 0, attack_col = 0, defence_col = 0, speed_col = 0, min_damage = 0;
  int skill_id = 0;
  float rate = 0;
  int bgm_id = 0;

  EnemyInfo toEnemyInfo(const MasterPortalBossBaseStatusInfo& base) const;

  FIELDS(enemy_id, name, rarity, race, ele, obj_id, scale, calu_type, hp_col, attack_col, defence_col,
         speed_col, min_damage, skill_id, rate, bgm_id)
};

struct MasterPortalBossBaseStatusInfo {
  int boss_type = 0, boss_lv = 0;
  int hp = 0, attack = 0, defence = 0;
  float speed = 0;
  int min_damage = 0;
  FIELDS(boss_type, boss_lv, hp, attack, defence, speed, min_damage)
};

struct MasterPortalBossInfo : Actor {
  ACTOR_ATTRIBUTE attribute = ACTOR_ATTRIBUTE::NONE;
  MONSTER_STATE state = MONSTER_STATE::DEFAULT;
  int rare = 0;
  int attack = 0, defence = 0;
  float speed = 0;
  std::int64_t maxHP = 0;
  int level = 1;
  float objectScale = 1;
  int rewardID = 0, skillID = 0, minDamage = 0, race = 0, soundID = 0;

  MasterPortalBossInfo() { actorType = ACTORTYPE::PORTALBOSS; }
  int getDamage(ACTOR_ATTRIBUTE) const { return attack; }
  int getDefence(ACTOR_ATTRIBUTE) const { return defence; }
  std::int64_t getMaxHP() const { return maxHP; }

  FIELDS_OF(Actor, attribute, state, rare, attack, defence, speed, maxHP, level, objectScale, rewardID,
            skillID, minDamage, race, soundID)
};

// An official title held at a portal, with the bonuses it gives.
struct MasterPortalOfficialInfo {
  int titleID = 0;
  std::string name;
  int totalCheckIn = 0, contribution = 0, weeklyCheck = 0, positionNum = 0;
  float battleBonus = 0, dropBonus = 0, bossTamingBonus = 0;  // per cent
  int cooldownReduce = 0;                                     // minutes
  int searchBonus = 0;

  bool isLowOffical() const { return titleID >= 1 && titleID <= 10; }
  bool isHighOffical() const { return titleID >= 11 && titleID <= 20; }
  bool isHonorOffical() const { return titleID >= 21 && titleID <= 29; }

  FIELDS(titleID, name, totalCheckIn, contribution, weeklyCheck, positionNum, battleBonus, dropBonus,
         bossTamingBonus, cooldownReduce, searchBonus)
};

struct MasterPortalAccessLevelInfo {
  int PortalAccessLv = 0;
  int SummonCrystalNum = 0;
  int PortalAccessLvExp = 0;
  int GuardianNeedSummonNum = 0;
  FIELDS(PortalAccessLv, SummonCrystalNum, PortalAccessLvExp, GuardianNeedSummonNum)
};

// One period of a portal that exists only for a limited time.
struct MasterSpecialPortalInfo {
  std::int64_t portalId = 0;
  std::string name;
  int themeId = 0, kindId = 0, brandId = 0;
  std::string address;
  int prefectureId = 0;
  std::string prefecture;
  int cityId = 0;
  std::string city, tel;
  double latitude = 0, longitude = 0;
  int portalLevel = 0, portalElement = 0, portalIconId = 0;
  DateTime startDate = minimumDate;  // the minimum date means "no limit", for both dates
  DateTime endDate = minimumDate;

  static const MasterSpecialPortalInfo* get(std::int64_t portal_id);  // the active period, or null
  static bool is_valid(std::int64_t portal_id) { return get(portal_id) != nullptr; }
  PortalInfo toPortalInfo() const;  // as the map shows it

  FIELDS(portalId, name, themeId, kindId, brandId, address, prefectureId, prefecture, cityId, city, tel,
         latitude, longitude, portalLevel, portalElement, portalIconId, startDate, endDate)
};

// The graphics of a portal.
struct PortalObjectInfo {
  int id = 0;
  std::string assetBundleName, assetName, pathName, iconName, iconImageName;
  float scale = 0, UIScale = 0;
  std::string name;
  FIELDS(id, assetBundleName, assetName, pathName, iconName, iconImageName, scale, UIScale, name)
};

// A ready-made phrase of the portal boss chat.
struct ChatFixedPhraseInfo {
  int id = 0;
  std::string value;
  FIELDS(id, value)
};

}  // namespace Orvane
