#pragma once
#include <vector>

#include "game/battle/BattleMonsterData.h"
#include "game/battle_view/BattleUpdateManager.h"

namespace Orvane {

class BattleBuffIconManager;
class BattleMonsterIcon;

// The team in battle: a row of monster icons. Each member attacks by its own timer and fills
// its own skill gauge.
class BattleDeckObject : public Y_BattleBase {
 public:
  std::vector<Ref<Object>> _CharIconPoint;  // by place
  Ref<Object> _PlayerBuffPoint;
  Template _BattleMonsterIcon;
  Ref<BattleBuffIconManager> _BuffIconManager;
  void fields(Slots& slots) override;

  void UserDeckInit();
  void MyUpdate() override;
  void DeckDamageEffectStart();
  void levelUp(const std::vector<int>& places);
  Object& pointOf(int place) const { return *_CharIconPoint.at(place); }

 private:
  struct Member {
    BattleMonsterData* data;
    Ref<BattleMonsterIcon> icon;
    float time = 0;  // seconds since the last attack
  };
  void attack(Member& member);
  void SkillGageCountUp(Member& member, float points);
  void useSkill(Member& member);

  std::vector<Member> members_;  // never resized after the set-up: callbacks keep references
};

}  // namespace Orvane
