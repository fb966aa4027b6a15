#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Slider.h"
#include "game/base/Engine.h"
#include "game/battle/BattleDataManager.h"

namespace Orvane {

// The plate over the enemy: who it is, and its life. What a blow has taken stays as a trail that drains.
class EnemyHpObject : public Component {
 public:
  Ref<Slider> _EnemyHpSlider, _DamageSlider;
  Ref<Image> _HpFillImage, _ElementImage, _FriendlyImage, _RarityImage;
  Ref<Text> _NameText;
  FIELDS(_EnemyHpSlider, _DamageSlider, _HpFillImage, _ElementImage, _FriendlyImage, _RarityImage, _NameText)

  void SetInit(const BattleEnemyData& enemy);
  void AddDamage(const BattleEnemyData& enemy);  // after its life has fallen

 private:
  float showLife(const BattleEnemyData& enemy);
  Tween trail_;
};

}  // namespace Orvane
