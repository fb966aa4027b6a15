#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/fields/OrderedMap.h"
#include "game/data/MonsterInfo.h"
#include "game/data/master/SkillMasters.h"

namespace Orvane {

// The sum of the passive bonuses for one group, such as an element, a race, or the player's taps. The ids
// refer to the records that screens show for each value.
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

// The last stage of a passive skill that was added for one kind of monster.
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

// The passive bonuses of all monsters in the player's book and of the earned trophies. Bonuses are only
// added, never removed; a full load of the player begins from zero.
class UserPassiveSkillInfo {
 public:
  UserPassiveSkillInfo();

  engine::OrderedMap<std::string, std::vector<UserPassiveSkill>> dicPassiveSkill;
  engine::OrderedMap<std::int64_t, TrophyPassiveSkill> dicTrophyPassiveSkill;
  PassiveSkillState allState;
  PassiveSkillState tapState;

  // These functions add new bonuses. Call them after a reply that has changed the book or the trophies.
  void reflectionPassiveSkill();  // calls the next two
  void addPassiveSkillFromDic();
  bool updateTrophyPassiveSkill();
  // `bNew`: use the highest level in the book instead of the monster's own. True when a
  // new stage was reached.
  bool addPassiveSkill(const MonsterInfo& monster, bool bNew);

  const UserPassiveSkill* getPassiveSkill(const std::string& monsterid, int passiveSkillID) const;
  const PassiveSkillState* getStateMyself(const std::string& monsterid) const {
    return byMonster_.get(monsterid);
  }
  const PassiveSkillState* getStateAttr(int attr) const { return byElement_.get(attr); }
  const PassiveSkillState* getStateRace(int race) const { return byRace_.get(race); }
  const TrophyPassiveSkill* getTorophyPassiveSkill(std::int64_t trophyid) const {
    return dicTrophyPassiveSkill.get(trophyid);
  }

  // The sum of all bonuses that apply to this monster.
  PassiveSkillState getPassiveSkillState(const MonsterInfo& monster) const;
  MonsterInfo& calcPassiveSkill(MonsterInfo& monster) const;  // adds the bonuses to its values and maxima
  void calcPassiveSkillState(MonsterInfo& monster) const { calcPassiveSkill(monster); }
  std::vector<PassiveSkillState> getState() const;  // tap, all, six elements, thirteen races
  void StateIDSet();

 private:
  bool updateUserPassiveSkill(const MonsterInfo& monster, UserPassiveSkill& monsterskill);
  PassiveSkillState* totalOf(const MasterPassiveSkillStateInfo& bonus);
  bool updateSkill(const MonsterInfo* monster, const MasterPassiveSkillInfo& skillinfo);

  engine::OrderedMap<std::string, PassiveSkillState> byMonster_;
  engine::OrderedMap<int, PassiveSkillState> byElement_;
  engine::OrderedMap<int, PassiveSkillState> byRace_;
};

}  // namespace Orvane
