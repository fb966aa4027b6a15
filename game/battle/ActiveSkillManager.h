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
  int played = 0;  // how many effects of the skill have been made
};

// The active skills of one battle: the skill of each member, the queue of skills to play, and the effects
// that are running. Of several buffs of one kind in one list only the strongest counts. The buffs for the
// party, for an element and for a single place add up.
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
  std::vector<int> barrierSkillData;  // percentage taken off each coming hit, the next hit first
  // The skill being played stays in front until its last effect is made, so that a save keeps what is left.
  std::deque<SkillParam> skillQueue;

  // Takes over the members at the start of a battle.
  void SetInit(const DeckMonsters& members);
  const DeckSkillData* skillOf(int place) const;  // null for an empty place

  void ADDUseSkillQueue(SkillParam param);  // ignored when all effects of the skill have been made
  bool SkillQueueCheck() const { return !skillQueue.empty(); }
  // Returns the next effect of the first skill in the queue. A skill's first effect counts it as used; after
  // its last effect the skill leaves the queue.
  const SkillStep& ReceiveUseSkillQueue();

  // Starts the effect in that slot of a member's skill and adds it to the list of its kind. Null when the
  // place or the slot is empty.
  Used ADDUseSkillData(int place, int slot);
  void restore(const UsedSkillData& saved);  // adds an effect of a saved battle
  void ADDBarrierValue(const UsedSkillData& data);
  int getNowUsedBarrierSkill();  // percentage taken off the current hit; removes it from the list

  // Called once a frame: advances all effects, unless the battle is held, and removes those that have ended.
  void SkillTimeCheck(float seconds, bool held);

  float GetNowUsedPartyBuff(BuffType type) const { return strongest(of(type).party); }
  float GetNowUsedDeckMonsterBuff(int place, BuffType type) const;
  float GetNowUsedAttributeBuff(ACTOR_ATTRIBUTE attribute, BuffType type) const;
  float buffOf(const BattleMonsterData& member, BuffType type) const;  // 1 plus all buffs for the member
  // The strongest tap buff as an amount to add and a factor; (0, 1) when there is no buff.
  std::pair<float, float> GetNowUsedTapBuff(float nowPower) const;
  float attackInterval(const BattleMonsterData& member) const;  // seconds, with speed buffs
  bool CheckNowUsedTimeStop() const { return !timeStopData.empty(); }
  bool CheckNowBlinkTimeStop() const;  // all time stops are in their last phase
  bool SpeedBuffCheck() const;

  void SkillDataClear();  // at the battle's end
  List GetAllUsedSkillList() const;

 private:
  const Buffs& of(BuffType type) const { return buffs.at(static_cast<std::size_t>(type)); }
  static float strongest(const List& list);
  // Chooses the targets of a new effect and adds the effect to the lists of its kind.
  void file(const Used& used, int place);
  std::vector<int> chooseTargets(const UsedSkillData& used, int place) const;
  template <class Visit>
  void eachList(Visit visit);

  engine::OrderedMap<int, DeckSkillData> skills_;
  std::vector<int> places_;
};

}  // namespace Orvane
