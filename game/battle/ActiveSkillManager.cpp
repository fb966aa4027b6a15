/*
 * Runs the skills of a team in battle. SetInit comes first, since it fills the skills and places
 * that later calls look up. Activated skills wait in a queue and are handed out step by step;
 * their effects are filed in lists by type and target, aged by SkillTimeCheck and read by the buff
 * getters, which take the strongest entry of a list. One effect object may be shared by several
 * lists, so a change to it shows in all of them. Barriers are kept apart as one number per hit.
 */
#include "game/battle/ActiveSkillManager.h"

#include <algorithm>
#include <set>

#include "game/base/OrvaneCommon.h"
#include "game/base/Random.h"
#include "game/data/GameData.h"

namespace Orvane {

// Visits party, member and attribute lists, then tap and time stop. Barriers are plain numbers
// without a running time and are not visited.
template <class Visit>
void ActiveSkillManager::eachList(Visit visit) {
  for (Buffs& kind : buffs) visit(kind.party);
  for (Buffs& kind : buffs)
    for (List& list : kind.deck) visit(list);
  for (Buffs& kind : buffs)
    for (List& list : kind.attribute) visit(list);
  visit(tapBuffData);
  visit(timeStopData);
}

// Replaces only the skills and occupied places. Running effects, barriers and the queue stay as
// they are.
void ActiveSkillManager::SetInit(const DeckMonsters& members) {
  skills_.clear();
  places_.clear();
  for (const auto& [place, member] : members) {
    skills_[place].SetSkillData(member->info);
    places_.push_back(place);
  }
}

const DeckSkillData* ActiveSkillManager::skillOf(int place) const { return skills_.get(place); }

void ActiveSkillManager::ADDUseSkillQueue(SkillParam param) {
  const DeckSkillData* skill = skillOf(param.deckIndex);
  // Entries without a skill or with no effect left are dropped, as ReceiveUseSkillQueue looks up
  // both without checking.
  if (skill && param.played < skill->effectCount()) skillQueue.push_back(param);
}

// Hands out the next step of the front skill, so a skill with three steps takes three calls. The
// queue must not be empty.
const SkillStep& ActiveSkillManager::ReceiveUseSkillQueue() {
  SkillParam& skill = skillQueue.at(0);
  const std::vector<SkillStep>& steps = skillOf(skill.deckIndex)->steps;
  // Counted at the first step only, so a skill with several steps is one use.
  if (const auto& user = gameData().user; user && skill.played == 0) user->achievement.addSkill();
  const SkillStep& step = steps.at(skill.played++);
  // After the pop, the reference to the queue entry is dead. The step belongs to the skill data
  // and stays valid until that is replaced.
  if (&step == &steps.back()) skillQueue.pop_front();
  return step;
}

ActiveSkillManager::Used ActiveSkillManager::ADDUseSkillData(int place, int slot) {
  const DeckSkillData* skill = skillOf(place);
  // Null tells the caller that the place has no skill or the slot no effect.
  if (!skill || !skill->stepOfSlot(slot)) return nullptr;
  const auto used = std::make_shared<UsedSkillData>();
  used->SetInit(*skill, slot);
  file(used, place);
  return used;
}

// Chooses the places that an effect applies to, out of the occupied ones.
std::vector<int> ActiveSkillManager::chooseTargets(const UsedSkillData& used, int place) const {
  // Exactly one target means the user itself, without drawing a random number.
  if (used._Target_Min == 1 && used._Target_Max == 1) return {place};
  std::vector<int> candidates = places_, targets;
  for (int count = Random::between(used._Target_Min, used._Target_Max); count > 0 && !candidates.empty();
       --count) {
    const auto drawn = candidates.begin() + Random::between(0, static_cast<int>(candidates.size()) - 1);
    targets.push_back(*drawn);
    // A drawn place is removed so that it cannot be hit twice. If three targets are wanted but two
    // places are occupied, both are taken and the loop ends.
    candidates.erase(drawn);
  }
  return targets;
}

void ActiveSkillManager::file(const Used& used, int place) {
  const auto buff = [&](BuffType type) {
    Buffs& kind = buffs[static_cast<std::size_t>(type)];
    // 5 to 5 means the whole team. Such an effect stands once in the party list, or in the list of
    // its attribute if it has one, instead of in the list of each place.
    if (used->_Target_Min == 5 && used->_Target_Max == 5) {
      used->_TargetDeckALL = used->_Target_Attr == ACTOR_ATTRIBUTE::NONE;
      (used->_TargetDeckALL ? kind.party : kind.attribute.at(static_cast<std::size_t>(used->_Target_Attr)))
          .push_back(used);
      return;
    }
    used->_TargetDeckIndex = chooseTargets(*used, place);
    for (const int target : used->_TargetDeckIndex) kind.deck.at(target).push_back(used);
  };
  switch (used->_Type) {
    case SKILL_TYPE::BUFF_ATACK:
      return buff(BuffType::Attack);
    case SKILL_TYPE::BUFF_DEFFENCE:
      return buff(BuffType::Deff);
    case SKILL_TYPE::BUFF_SPEED:
      return buff(BuffType::Spd);
    case SKILL_TYPE::TAP_DAMAGE:
      used->_TargetDeckALL = true;
      return tapBuffData.push_back(used);
    case SKILL_TYPE::TIME_STOP:
      return timeStopData.push_back(used);
    case SKILL_TYPE::BARRIER:
      used->_TargetDeckALL = true;
      // A barrier is used up by hits, not by time, so it is turned into numbers and gets no list.
      return ADDBarrierValue(*used);
    case SKILL_TYPE::NONE:
      // Such an effect is only shown, so it needs its targets but stands in no list.
      if (used->_Target_Min == 5 && used->_Target_Max == 5)
        used->_TargetDeckALL = used->_Target_Attr == ACTOR_ATTRIBUTE::NONE;
      else
        used->_TargetDeckIndex = chooseTargets(*used, place);
      return;
    default:
      return;
  }
}

void ActiveSkillManager::restore(const UsedSkillData& saved) {
  // Works on a copy with the targets chosen earlier, so nothing is drawn again and the saved
  // record stays untouched.
  const auto used = std::make_shared<UsedSkillData>(saved);
  const auto buff = [&](BuffType type) {
    Buffs& kind = buffs[static_cast<std::size_t>(type)];
    // An attribute alone does not decide the list: file also gives effects with an attribute to
    // single places. Only those without places belong in the attribute list.
    if (used->_Target_Attr != ACTOR_ATTRIBUTE::NONE && used->_TargetDeckIndex.empty())
      kind.attribute.at(static_cast<std::size_t>(used->_Target_Attr)).push_back(used);
    else if (used->_TargetDeckALL)
      kind.party.push_back(used);
    for (const int target : used->_TargetDeckIndex) kind.deck.at(target).push_back(used);
  };
  if (used->_Type == SKILL_TYPE::BUFF_ATACK) buff(BuffType::Attack);
  if (used->_Type == SKILL_TYPE::BUFF_DEFFENCE) buff(BuffType::Deff);
  if (used->_Type == SKILL_TYPE::BUFF_SPEED) buff(BuffType::Spd);
  if (used->_Type == SKILL_TYPE::TAP_DAMAGE) tapBuffData.push_back(used);
  if (used->_Type == SKILL_TYPE::TIME_STOP) timeStopData.push_back(used);
}

// Here _LifeTime counts hits, and entry i holds the value for the hit i places ahead. With 30, 30
// in store, three hits of 20 give 30, 30, 20, and one hit of 50 gives 50, 30.
void ActiveSkillManager::ADDBarrierValue(const UsedSkillData& data) {
  const auto hits = static_cast<std::size_t>(std::max(data._LifeTime, 0.0f));
  const int value = static_cast<int>(data._Value);
  for (std::size_t i = 0; i < std::min(hits, barrierSkillData.size()); ++i)
    barrierSkillData[i] = std::max(barrierSkillData[i], value);
  if (hits > barrierSkillData.size()) barrierSkillData.resize(hits, value);
}

// Uses up one hit with each call, so call it once per hit. 0 means that no barrier is left.
int ActiveSkillManager::getNowUsedBarrierSkill() {
  if (barrierSkillData.empty()) return 0;
  const int value = barrierSkillData.front();
  barrierSkillData.erase(barrierSkillData.begin());
  return value;
}

// While held, no effect ages, but those already ended are still removed.
void ActiveSkillManager::SkillTimeCheck(float seconds, bool held) {
  std::set<const UsedSkillData*> stepped;  // an effect may stand in several lists
  eachList([&](List& list) {
    // Without the set, an effect on two members would age by twice the time in each frame.
    for (const Used& used : list)
      if (!held && stepped.insert(used.get()).second) used->step(seconds);
  });
  eachList([](List& list) { std::erase_if(list, [](const Used& used) { return used->_EndFlag; }); });
}

// Values are percentages of normal: 150 gives 0.5. Entries do not add up, and since the search
// starts at 0, a value below 100 has no effect.
float ActiveSkillManager::strongest(const List& list) {
  float best = 0;
  for (const Used& used : list) best = std::max(best, (used->_Value - 100) / 100);
  return best;
}

float ActiveSkillManager::GetNowUsedDeckMonsterBuff(int place, BuffType type) const {
  return place >= 0 && place < 5 ? strongest(of(type).deck[place]) : 0;
}

float ActiveSkillManager::GetNowUsedAttributeBuff(ACTOR_ATTRIBUTE attribute, BuffType type) const {
  return strongest(of(type).attribute.at(static_cast<std::size_t>(attribute)));
}

// The strongest buffs of the three kinds add up: 150 on the member and 120 on the party give 0.5 +
// 1 + 0.2 = 1.7.
float ActiveSkillManager::buffOf(const BattleMonsterData& member, BuffType type) const {
  return GetNowUsedDeckMonsterBuff(member.deckIndex, type) + 1 +
         GetNowUsedAttributeBuff(member.attribute(), type) + GetNowUsedPartyBuff(type);
}

// Returns the fixed part and the rate of the best effect, or 0 and 1 if none beats the plain
// power. At power 100, a rate of 150 percent gives 150, but 80 fixed at 100 percent gives 180 and
// wins.
std::pair<float, float> ActiveSkillManager::GetNowUsedTapBuff(float nowPower) const {
  std::pair<float, float> buff(0, 1);
  float best = nowPower;
  for (const Used& used : tapBuffData) {
    const float rate = used->_Value / 100;
    const float power = used->_ValueFix + rate * nowPower;
    if (power <= best) continue;
    best = power;
    buff = {used->_ValueFix, rate};
  }
  return buff;
}

// Buffs shorten the interval: a speed of 2 with a buff of 150 gives 2 - 2 * 0.5 = 1.
float ActiveSkillManager::attackInterval(const BattleMonsterData& member) const {
  const float faster = -GetNowUsedPartyBuff(BuffType::Spd) -
                       GetNowUsedAttributeBuff(member.attribute(), BuffType::Spd) -
                       GetNowUsedDeckMonsterBuff(member.deckIndex, BuffType::Spd);
  return std::max(member.speed + member.speed * faster, OrvaneCommon::MinMonsterAttackSpeed);
}

// Also true when no time stop is running, as all_of is for an empty list.
bool ActiveSkillManager::CheckNowBlinkTimeStop() const {
  return std::all_of(timeStopData.begin(), timeStopData.end(),
                     [](const Used& used) { return used->_FlashingFlag; });
}

bool ActiveSkillManager::SpeedBuffCheck() const {
  const Buffs& speed = of(BuffType::Spd);
  const auto isFilled = [](const List& list) { return !list.empty(); };
  return isFilled(speed.party) || std::any_of(speed.deck.begin(), speed.deck.end(), isFilled) ||
         std::any_of(speed.attribute.begin(), speed.attribute.end(), isFilled);
}

// The queue of waiting skills and the members' skills are kept.
void ActiveSkillManager::SkillDataClear() {
  eachList([](List& list) { list.clear(); });
  barrierSkillData.clear();
}

ActiveSkillManager::List ActiveSkillManager::GetAllUsedSkillList() const {
  List all;
  // eachList is not const because other visitors change the lists. This one only reads. An effect
  // on several places appears once for each.
  const_cast<ActiveSkillManager*>(this)->eachList(
      [&](const List& list) { all.insert(all.end(), list.begin(), list.end()); });
  return all;
}

}  // namespace Orvane
