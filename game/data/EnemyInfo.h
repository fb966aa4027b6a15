#pragma once
#include "game/data/Actor.h"

namespace Orvane {

// An enemy. The master record is copied for every spawn and battle; the copy also says how and where the
// enemy has appeared.
struct EnemyInfo : Actor {
  float scaleMap = 1;
  float scale = 1;
  int calcType = 0;
  float basicHP = 0, basicAttack = 0, basicDefence = 0, basicSpeed = 0;  // factors on the enemy level row
  int rarity = 0;
  int race = 0;
  ACTOR_ATTRIBUTE attribute = ACTOR_ATTRIBUTE::NONE;
  int minDamage = 0;  // the least damage that its attacks do
  int skillID = 0;
  int skillRate = 0;  // chance that it uses its skill, in percent
  int monsterLevel = 0;
  int hp = 0, attack = 0, defence = 0;
  float speed = 0;
  ACTOR_TEMPER pickupType = ACTOR_TEMPER::NONE;
  std::string pickupMonsterID = "0";  // the monster that the player gets by scouting it
  std::string pickupFlaver;
  int giftRate = 0, escapeRate = 0, addEscapeRate = 0, loweringEscapeRate = 0, pickupRate = 0;
  float pickupRate1 = 0, pickupRate2 = 0, pickupRate3 = 0, pickupRate10 = 0;  // by the gift's grade
  int popType = 0;
  int decisionValue = 0;  // the key in the encounter table: a city, a level or a nest
  bool isRare = false;
  int platoonGroup = 0;
  int roundGroup = 0;
  int popLimitTime = 0;  // minutes that it stays on the map
  bool isBoss = false;
  double lat = 0, lng = 0;

  FIELDS_OF(Actor, scaleMap, scale, calcType, basicHP, basicAttack, basicDefence, basicSpeed, rarity, race,
            attribute, minDamage, skillID, skillRate, monsterLevel, hp, attack, defence, speed, pickupType,
            pickupMonsterID, pickupFlaver, giftRate, escapeRate, addEscapeRate, loweringEscapeRate,
            pickupRate, pickupRate1, pickupRate2, pickupRate3, pickupRate10, popType, decisionValue, isRare,
            platoonGroup, roundGroup, popLimitTime, isBoss, lat, lng)
};

// A monster nest on the map.
struct NestInfo : Actor {
  std::string assetBundleName, assetName, pathName;
  float scale = 1;
  int groupID = 0;
  FIELDS_OF(Actor, assetBundleName, assetName, pathName, scale, groupID)
};

}  // namespace Orvane
