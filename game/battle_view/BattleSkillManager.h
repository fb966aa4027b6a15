#pragma once
#include "engine/draw/Image.h"
#include "game/battle/SkillData.h"
#include "game/battle/UsedSkillData.h"
#include "game/battle_view/BattleUpdateManager.h"

namespace Orvane {

class SkillCutInProduction;
class SkillEffectGenerator;

// Plays the skills. The members' skills come one after the other, each with its cut-in; the enemy's skill
// plays at the same time.
class BattleSkillManager : public Y_BattleBase {
 public:
  Ref<Image> _SkillBackGround;   // darkens what is behind the enemy while skills play, in map battles only
  Ref<Image> _SkillBackGround2;  // darkens everything but the member during its cut-in
  Ref<Object> _DeckInitPoint, _DeckFrontPoint;
  FIELDS(_SkillBackGround, _SkillBackGround2, _DeckInitPoint, _DeckFrontPoint)

  void SetInit();
  void MyUpdate() override;
  void EnemySkillStart();
  void BattleEnd();

 protected:
  void frame() override;

 private:
  Step<> playChain();
  Step<> SkillStart();
  Step<> playEffect(int place, int slot);
  Step<> playEnemySkill();
  std::vector<int> membersFor(const UsedSkillData& effect) const;
  void strike(int place, const UsedSkillData& effect);
  void dim(Image& image, bool on) const;
  void endChain();
  void ResetDeckIconPoint();

  Ref<SkillCutInProduction> skillCutIn_;
  Ref<SkillEffectGenerator> effectGenerator_;
  Routine chain_, enemySkill_;
};

}  // namespace Orvane
