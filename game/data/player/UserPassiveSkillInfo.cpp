/*
 * Turns the monsters in the player's book and the earned trophies into running totals of bonuses,
 * and raises a monster's values by those totals. Both sources end in updateSkill, which looks up
 * the effect of a stage and adds it to the total of one monster, an element, a race, all monsters
 * or the taps. dicPassiveSkill and dicTrophyPassiveSkill remember what has been counted, so a
 * repeated call adds only what is new. The totals must be filled before calcPassiveSkill, which
 * only reads them.
 */
#include "game/data/player/UserPassiveSkillInfo.h"

#include <algorithm>

#include "game/data/GameData.h"
#include "game/data/player/PassiveSkillEffects.h"

namespace Orvane {
namespace {

// sType is the position in this table, so the order of the entries is fixed: 0 sets attackValueID,
// 3 sets defenceRateID, 9 sets tapRateID.
void setStateID(PassiveSkillState& state, const MasterPassiveSkillStateInfo& info) {
  int* const ids[] = {&state.attackValueID, &state.attackRateID, &state.defenceValueID, &state.defenceRateID,
                      &state.HPValueID,     &state.HPRateID,     &state.speedValueID,   &state.speedRateID,
                      &state.tapValueID,    &state.tapRateID};
  // A number outside the table leaves the state unchanged.
  if (info.sType >= 0 && info.sType < static_cast<int>(std::size(ids))) *ids[info.sType] = info.skillEffectID;
}

// A monster of the same kind at the highest level that the player has ever had it.
MonsterInfo probe(const MonsterInfo& monster, const MonsterBook& book) {
  // Works on a copy, so the master's record keeps its own level.
  MonsterInfo probe = monster;
  probe.level = book.highestLevel;
  return probe;
}

// The rate is a percentage of the plain stat, not of the stat with the value added, and its
// fraction is dropped: stat 201, value 30 and rate 50 give 201 + 30 + 100 = 331.
int raise(int stat, int value, float rate) {
  return stat + value + static_cast<int>(static_cast<float>(stat) * (rate / 100));
}

}  // namespace

// Rates are summed as plain percentages: 10 and 5 give 15.
void PassiveSkillState::add(const PassiveSkillState& state) {
  attackValue += state.attackValue;
  attackRate += state.attackRate;
  defenceValue += state.defenceValue;
  defenceRate += state.defenceRate;
  HPValue += state.HPValue;
  HPRate += state.HPRate;
  speedValue += state.speedValue;
  speedRate += state.speedRate;
  tapValue += state.tapValue;
  tapRate += state.tapRate;
}

UserPassiveSkillInfo::UserPassiveSkillInfo() {
  // Enters a zero total for each element, and below for each race. totalOf only looks keys up, so
  // a bonus for a key that is not entered here finds no total.
  for (int i = 0; i < static_cast<int>(ACTOR_ATTRIBUTE::ACTOR_ATTRIBUTE_NUM); ++i) byElement_[i];
  for (int i = 0; i < static_cast<int>(ACTOR_RACE::ACTOR_RACE_NUM); ++i) byRace_[i];
}

void UserPassiveSkillInfo::reflectionPassiveSkill() {
  addPassiveSkillFromDic();
  updateTrophyPassiveSkill();
}

void UserPassiveSkillInfo::addPassiveSkillFromDic() {
  if (!gameData().user) return;
  // A monster that the master does not know is skipped. The probe already has the highest level,
  // hence `false`.
  for (const MonsterBook& book : gameData().user->userMonsterBookInfo.monsterBookList)
    if (const MonsterInfo* monster = gameData().master.getMonsterInfo(book.monsterID))
      addPassiveSkill(probe(*monster, book), false);
}

// Counts each trophy once, under its trophy id. The result is true on every path, so it does not
// tell whether a bonus was added.
bool UserPassiveSkillInfo::updateTrophyPassiveSkill() {
  if (!gameData().user) return true;
  for (const auto& trophy : gameData().user->userTrophyInfo.userTrophyList) {
    if (dicTrophyPassiveSkill.contains(trophy.m_trophyID)) continue;
    const MasterTrophyInfo* record = gameData().master.getTrophyIDInfo(trophy.m_trophyID);
    const auto* stages = gameData().master.getPassiveSkillInfo(trophy.m_passiveSkillID);
    if (!record || !stages || stages->empty()) continue;  // tried again on the next call
    // A trophy has no level, so only the first stage counts. Without a monster, an effect of type
    // MYSELF finds no total and adds nothing.
    updateSkill(nullptr, stages->front());
    dicTrophyPassiveSkill[trophy.m_trophyID] = {trophy.m_trophyID, record->GroupID, trophy.m_passiveSkillID};
  }
  return true;
}

// With `bNew` it calls itself once more with a copy at the book's highest level; without a player
// or a book entry the result is false.
bool UserPassiveSkillInfo::addPassiveSkill(const MonsterInfo& monster, bool bNew) {
  if (bNew) {
    const auto& user = gameData().user;
    const MonsterBook* book = user ? user->userMonsterBookInfo.getMonsterBook(monster.id) : nullptr;
    return book && addPassiveSkill(probe(monster, *book), false);
  }
  // One monster id can have several skills, each with its own entry and progress.
  auto& skills = dicPassiveSkill[monster.id];
  const auto known = std::find_if(skills.begin(), skills.end(), [&](const UserPassiveSkill& skill) {
    return skill.passiveSkillID == monster.passiveSkillID;
  });
  if (known != skills.end()) return updateUserPassiveSkill(monster, *known);
  // A new entry starts at countID 0, so only stages with a countID above 0 can be added to it.
  UserPassiveSkill& added = skills.emplace_back();
  added.monsterID = monster.id;
  added.passiveSkillID = monster.passiveSkillID;
  return updateUserPassiveSkill(monster, added);
}

// Adds every stage that the level reaches and that was not counted before. With stages 1, 2 and 3
// at levels 1, 20 and 50, a monster of level 30 whose countID is 1 gets stage 2 only, and its
// countID becomes 2. The stages must be listed by rising countID, because a lower one after a
// higher one is passed over.
bool UserPassiveSkillInfo::updateUserPassiveSkill(const MonsterInfo& monster,
                                                  UserPassiveSkill& monsterskill) {
  const auto* stages = gameData().master.getPassiveSkillInfo(monsterskill.passiveSkillID);
  if (!stages) return false;
  bool reached = false;
  for (const MasterPassiveSkillInfo& stage : *stages) {
    if (monster.level < stage.level || monsterskill.countID >= stage.countID) continue;
    updateSkill(&monster, stage);
    monsterskill.countID = stage.countID;
    monsterskill.level = stage.level;
    monsterskill.skillEffectID = stage.skillEffectID;
    reached = true;
  }
  return reached;
}

// The total of the monsters that such a bonus helps. Null when it helps only one monster, or there is no such group.
PassiveSkillState* UserPassiveSkillInfo::totalOf(const MasterPassiveSkillStateInfo& bonus) {
  switch (static_cast<PASSIVESKILL_TYPE>(bonus.type)) {
    case PASSIVESKILL_TYPE::ALL:
      return &allState;
    case PASSIVESKILL_TYPE::ATTRIBUTE:
      return byElement_.get(bonus.attribute);
    case PASSIVESKILL_TYPE::RACE:
      return byRace_.get(bonus.race);
    case PASSIVESKILL_TYPE::TAP:
      return &tapState;
    default:
      return nullptr;
  }
}

// Adds the bonus of one stage to the total of the group that it helps. False when there is no
// such bonus or group.
bool UserPassiveSkillInfo::updateSkill(const MonsterInfo* monster, const MasterPassiveSkillInfo& skillinfo) {
  const auto* effect = gameData().master.getPassiveSkillStateInfo(skillinfo.skillEffectID);
  if (!effect) return false;
  const bool forItself = effect->type == static_cast<int>(PASSIVESKILL_TYPE::MYSELF);
  // The monster's own total is created with its first bonus of this kind.
  PassiveSkillState* state = forItself && monster ? &byMonster_[monster->id] : totalOf(*effect);
  if (state) addEffect(*state, effect->sType, effect->value);
  return state != nullptr;
}

// The pointer leads into the stored list, so it may no longer be valid after another skill is
// added for the same monster.
const UserPassiveSkill* UserPassiveSkillInfo::getPassiveSkill(const std::string& monsterid,
                                                              int passiveSkillID) const {
  if (const auto* skills = dicPassiveSkill.get(monsterid))
    for (const UserPassiveSkill& skill : *skills)
      if (skill.passiveSkillID == passiveSkillID) return &skill;
  return nullptr;
}

// Sums the monster's own, its element's, its race's and the common total. tapState is not part of
// it.
PassiveSkillState UserPassiveSkillInfo::getPassiveSkillState(const MonsterInfo& monster) const {
  PassiveSkillState sum;
  const auto add = [&](const PassiveSkillState* state) {
    if (state) sum.add(*state);
  };
  // The monster's own total counts only if its present passive skill has an entry.
  if (getPassiveSkill(monster.id, monster.passiveSkillID)) add(getStateMyself(monster.id));
  add(getStateAttr(static_cast<int>(monster.attribute)));
  add(getStateRace(monster.race));
  sum.add(allState);
  return sum;
}

// Uses the present values as the base and overwrites them, so it must run once on a monster with
// plain values; a second call would raise the raised values again.
MonsterInfo& UserPassiveSkillInfo::calcPassiveSkill(MonsterInfo& monster) const {
  const PassiveSkillState state = getPassiveSkillState(monster);
  monster.maxAttack = monster.attack = raise(monster.attack, state.attackValue, state.attackRate);
  monster.maxDefence = monster.defence = raise(monster.defence, state.defenceValue, state.defenceRate);
  monster.maxHP = monster.hp = raise(monster.hp, state.HPValue, state.HPRate);
  // Bonuses lower the speed number: 2.0 with rate 10 and value 0.3 becomes 2.0 - (0.2 + 0.3) =
  // 1.5. The next line keeps it at 0.1 or more.
  monster.speed = monster.speed - (monster.speed * (state.speedRate / 100) + state.speedValue);
  monster.maxSpeed = monster.speed = std::max(monster.speed, 0.1f);
  return monster;
}

std::vector<PassiveSkillState> UserPassiveSkillInfo::getState() const {
  std::vector<PassiveSkillState> states = {tapState, allState};
  for (const auto& [attribute, state] : byElement_) states.push_back(state);
  for (const auto& [race, state] : byRace_) states.push_back(state);
  return states;
}

// Sets only the ids, not the values. When several records share a total and an sType, the last one
// stays. The master's table must be loaded, because it is dereferenced here.
void UserPassiveSkillInfo::StateIDSet() {
  const auto isFor = [](const MasterPassiveSkillStateInfo& info, PASSIVESKILL_TYPE type) {
    return info.type == static_cast<int>(type);
  };
  for (const auto& [id, info] : *gameData().master.dicPassiveSkillStateInfo) {
    // Element 0 and race 0 get no ids here, although the constructor enters totals for them.
    if (isFor(info, PASSIVESKILL_TYPE::ATTRIBUTE) && info.attribute <= 0) continue;
    if (isFor(info, PASSIVESKILL_TYPE::RACE) && info.race <= 0) continue;
    if (PassiveSkillState* total = totalOf(info)) setStateID(*total, info);
  }
}

}  // namespace Orvane
