#pragma once
#include <functional>

#include "engine/draw/Image.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"
#include "game/battle/BattleMonsterData.h"

namespace Orvane {

// A member on the battle screen: its picture, its element and its skill gauge. It contains no rules.
class BattleMonsterIcon : public Component, public PointerListener {
 public:
  enum class AnimType { Come, Damage, SkillStart, SKillLoop, SkillTap };

  Ref<Object> _Face, _MonsterPoint;
  Ref<Image> _ElementImage, _BackGroundImage, _BarImage;
  Ref<Image> _SkillGageMask;  // covers the empty part of the gauge
  Ref<Skeleton> _DeckComeEffect, _SkillGageEffect;
  FIELDS(_Face, _MonsterPoint, _ElementImage, _BackGroundImage, _BarImage, _SkillGageMask, _DeckComeEffect,
         _SkillGageEffect)

  std::function<void()> onTouch;  // runs also when a finger slides onto the icon

  void SetInit(const BattleMonsterData& data);
  void UpdateSkillGage(float now, bool isMax);
  void SkeletonAnimationStart(AnimType type);
  void lunge();  // a small jump that shows who is attacking

  void pointerEntered(const PointerEvent&) override;

 private:
  std::string element_;  // the ending of the gauge's animation names
  float maxSkillGagePoint_ = 0;
  bool isEffectPlaying_ = false;  // the animation of a full gauge is playing
};

}  // namespace Orvane
