#pragma once
#include <array>
#include <deque>
#include <memory>
#include <utility>
#include <vector>

#include "game/battle/BattleUserData.h"
#include "game/battle/SkillData.h"
#include "game/battle/UsedSkillData.h"

namespace Orvane {

// A member whose skill waits for its turn or is being played.
struct SkillParam {
  int deckIndex = 0;
  int played = 0;  // effects of the skill that have been made
};

// The skills of one battle: who has which, whose turn it is, and which effects are running. Of several buffs
// of one kind in one list only the strongest counts; those of the party, of an element and of a place add up.
class ActiveSkillManager {
 public:
  using Used = std::shared_ptr<UsedSkillData>;
  using List = std::vector<Used>;  // an effect on three members stands in three lists

  enum class BuffType : int { Attack, Deff, Spd };
  struct Buffs {
    List party;
    std::array<List, 6> attribute;  // by element
    std::array<List, 5> deck;       // by place
  };
  std::array<Buffs, 3> buffs;  // by BuffType
  List tapBuffData;
  List timeStopData;
  std::vector<int> barrierSkillData;  // per cent off each of the coming hits, the next one first
  // The skill being played stays in front until its last effect is made, so that a save keeps what is left.
  std::deque<SkillParam> skillQueue;

  // The members as they go into battle.
  void SetInit(const DeckMonsters& members);
  const DeckSkillData* skillOf(int place) const;  // null for an empty place

  void ADDUseSkillQueue(SkillParam param);  // nothing when no effect is left to be made
  bool SkillQueueCheck() const { return !skillQueue.empty(); }
  // The next effect of the skill in front. The first one counts as a used skill; with the last one the skill
  // leaves the queue.
  const SkillStep& ReceiveUseSkillQueue();

  // Makes the effect of that slot of a member's skill, and puts it where its kind belongs. Null when the
  // place or the slot is empty.
  Used ADDUseSkillData(int place, int slot);
  void restore(const UsedSkillData& saved);  // an effect of a battle that is taken up again
  void ADDBarrierValue(const UsedSkillData& data);
  int getNowUsedBarrierSkill();  // per cent off the hit being taken; uses it up

  // Once a frame: time passes for all effects, unless the battle holds them, and those that have ended go.
  void SkillTimeCheck(float seconds, bool held);

  float GetNowUsedPartyBuff(BuffType type) const { return strongest(of(type).party); }
  float GetNowUsedDeckMonsterBuff(int place, BuffType type) const;
  float GetNowUsedAttributeBuff(ACTOR_ATTRIBUTE attribute, BuffType type) const;
  float buffOf(const BattleMonsterData& member, BuffType type) const;  // 1 and all that helps this member
  std::pair<float, float> GetNowUsedTapBuff(
      float nowPower) const;                                    // what to add, and the rate; (0, 1) without
  float attackInterval(const BattleMonsterData& member) const;  // seconds, with speed buffs
  bool CheckNowUsedTimeStop() const { return !timeStopData.empty(); }
  bool CheckNowBlinkTimeStop() const;  // all of them are in their last phase
  bool SpeedBuffCheck() const;

  void SkillDataClear();  // at the battle's end
  List GetAllUsedSkillList() const;

 private:
  const Buffs& of(BuffType type) const { return buffs.at(static_cast<std::size_t>(type)); }
  static float strongest(const List& list);
  void file(const Used& used, int place);
  std::vector<int> chooseTargets(const UsedSkillData& used, int place) const;
  template <class Visit>
  void eachList(Visit visit);

  engine::OrderedMap<int, DeckSkillData> skills_;
  std::vector<int> places_;
};

}  // namespace Orvane
