#pragma once
#include <functional>

#include "engine/draw/Image.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/battle/BattleMonsterData.h"

namespace Orvane {

// A member on the battle screen: its picture, its element and the gauge of its skill. It decides nothing.
class BattleMonsterIcon : public Component, public PointerListener {
 public:
  enum class AnimType { Come, Damage, SkillStart, SKillLoop, SkillTap };

  Ref<Object> _Face, _MonsterPoint;
  Ref<Image> _ElementImage, _BackGroundImage, _BarImage;
  Ref<Image> _SkillGageMask;  // covers what the gauge still lacks
  Ref<Skeleton> _DeckComeEffect, _SkillGageEffect;
  FIELDS(_Face, _MonsterPoint, _ElementImage, _BackGroundImage, _BarImage, _SkillGageMask, _DeckComeEffect,
         _SkillGageEffect)

  std::function<void()> onTouch;  // also of a finger that slides onto it

  void SetInit(const BattleMonsterData& data);
  void UpdateSkillGage(float now, bool isMax);
  void SkeletonAnimationStart(AnimType type);
  void lunge();  // shows whose shot is flying

  void pointerEntered(const PointerEvent&) override;

 private:
  std::string element_;  // as the names of the gauge's animations end
  float maxSkillGagePoint = 0;
  bool _SkillEffectFlag = false;  // it shows that its skill is ready
};

}  // namespace Orvane
