#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "game/data/MonsterInfo.h"
#include "game/data/master/SkillMasters.h"

namespace Orvane {

// The sum of many passive bonuses for one kind of beneficiary. The ids name the record that a screen shows
// for each value.
struct PassiveSkillState {
  int attackValueID = 0, attackRateID = 0, defenceValueID = 0, defenceRateID = 0, HPValueID = 0, HPRateID = 0,
      speedValueID = 0, speedRateID = 0, tapValueID = 0, tapRateID = 0;
  int attackValue = 0;
  float attackRate = 0;
  int defenceValue = 0;
  float defenceRate = 0;
  int HPValue = 0;
  float HPRate = 0;
  float speedValue = 0;
  float speedRate = 0;
  int tapValue = 0;
  float tapRate = 0;

  void add(const PassiveSkillState& state);  // the values, not the ids
  FIELDS(attackValueID, attackRateID, defenceValueID, defenceRateID, HPValueID, HPRateID, speedValueID,
         speedRateID, tapValueID, tapRateID, attackValue, attackRate, defenceValue, defenceRate, HPValue,
         HPRate, speedValue, speedRate, tapValue, tapRate)
};

// How far one passive skill of one kind of monster has been counted.
struct UserPassiveSkill {
  std::string monsterID;
  int passiveSkillID = 0;
  int countID = 0;
  int level = 0;
  int skillEffectID = 0;
};

struct TrophyPassiveSkill {
  std::int64_t trophyID = 0;
  int groupID = 0;
  int passiveSkillID = 0;
};

// The passive bonuses of all monsters in the player's book and of the earned trophies. They only grow; a full
// load of the player starts anew.
class UserPassiveSkillInfo {
 public:
  UserPassiveSkillInfo();

  engine::OrderedMap<std::string, std::vector<UserPassiveSkill>> dicPassiveSkill;
  engine::OrderedMap<std::int64_t, TrophyPassiveSkill> dicTrophyPassiveSkill;
  PassiveSkillState allState;
  PassiveSkillState tapState;

  // Count what is new. Call them after a reply that changed the book or the trophies.
  void reflectionPassiveSkill();  // both
  void addPassiveSkillFromDic();
  bool updateTrophyPassiveSkill();
  // bNew: the book's highest level counts, not the monster's own. True when a new stage was reached.
  bool addPassiveSkill(const MonsterInfo& monster, bool bNew);

  const UserPassiveSkill* getPassiveSkill(const std::string& monsterid, int passiveSkillID) const;
  const PassiveSkillState* getStateMyself(const std::string& monsterid) const {
    return m_dicStateMyself.get(monsterid);
  }
  const PassiveSkillState* getStateAttr(int attr) const { return m_dicStateAttr.get(attr); }
  const PassiveSkillState* getStateRace(int race) const { return m_dicStateRace.get(race); }
  const TrophyPassiveSkill* getTorophyPassiveSkill(std::int64_t trophyid) const {
    return dicTrophyPassiveSkill.get(trophyid);
  }

  PassiveSkillState getPassiveSkillState(
      const MonsterInfo& monster) const;                      // all that holds for this monster
  MonsterInfo& calcPassiveSkill(MonsterInfo& monster) const;  // raises its stats, and the maxima with them
  void calcPassiveSkillState(MonsterInfo& monster) const { calcPassiveSkill(monster); }
  std::vector<PassiveSkillState> getState() const;  // tap, all, six elements, thirteen races
  void StateIDSet();

 private:
  bool updateUserPassiveSkill(const MonsterInfo& monster, UserPassiveSkill& monsterskill);
  bool updateSkill(const MonsterInfo* monster, const MasterPassiveSkillInfo& skillinfo);

  engine::OrderedMap<std::string, PassiveSkillState> m_dicStateMyself;
  engine::OrderedMap<int, PassiveSkillState> m_dicStateAttr;
  engine::OrderedMap<int, PassiveSkillState> m_dicStateRace;
};

}  // namespace Orvane
