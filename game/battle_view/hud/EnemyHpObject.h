#pragma once
#include "engine/text/Text.h"
#include "engine/ui/Slider.h"
#include "game/base/Engine.h"
#include "game/battle/BattleDataManager.h"

namespace Orvane {

// The plate above the enemy: name, element, rarity and life. Life that was just lost is shown by a second
// bar, which shrinks slowly.
class EnemyHpObject : public Component {
 public:
  Ref<Slider> _EnemyHpSlider, _DamageSlider;
  Ref<Image> _HpFillImage, _ElementImage, _FriendlyImage, _RarityImage;
  Ref<Text> _NameText;
  FIELDS(_EnemyHpSlider, _DamageSlider, _HpFillImage, _ElementImage, _FriendlyImage, _RarityImage, _NameText)

  void SetInit(const BattleEnemyData& enemy);
  void AddDamage(const BattleEnemyData& enemy);  // call it after the enemy has lost life

  // The second bar: how long it is now, and whether it still shrinks.
  float getDamageHpValue() const { return _DamageSlider->value(); }
  bool checkAfterDamage() const { return trail_.running(); }

 private:
  float showLife(const BattleEnemyData& enemy);
  Tween trail_;
};

}  // namespace Orvane
