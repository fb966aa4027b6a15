/*
 * Shows one enemy's name, signs and life. SetInit sets both bars at once for a new enemy;
 * AddDamage moves the first bar at once and lets the second follow. Both go through showLife,
 * which sets the first bar and its colour and returns the share that the second bar is to reach.
 */
#include "game/battle_view/hud/EnemyHpObject.h"

#include "engine/draw/Sheets.h"
#include "game/battle_view/hud/HitPointMeter.h"
#include "game/core/GameManager.h"
#include "game/ui/icons/UITexutreSet.h"

namespace Orvane {

COMPONENT(EnemyHpObject)

void EnemyHpObject::SetInit(const BattleEnemyData& enemy) {
  const EnemyInfo& info = enemy.info;
  const char* const pictures = "Textures/UI/uibattle_com";
  _NameText->text = info.name;
  _ElementImage->sprite = game().GetTextureSet().GetCharAtrrImg(static_cast<int>(info.attribute));
  _ElementImage->setEnabled(static_cast<bool>(_ElementImage->sprite));
  _RarityImage->sprite = findSprite(pictures, "icon_star_" + std::to_string(std::clamp(info.rarity, 1, 7)));
  _RarityImage->setNativeSize();
  _FriendlyImage->sprite = findSprite(pictures, info.pickupType == ACTOR_TEMPER::BAD     ? "icon_unfriendly"
                                                : info.pickupType == ACTOR_TEMPER::EVENT ? "icon_evfriendly"
                                                                                         : "icon_friendly");
  _FriendlyImage->setEnabled(!enemy.isPortal);  // bosses cannot be recruited
  // A tween left from the enemy before would go on setting the second bar.
  trail_.cancel();
  _DamageSlider->set(showLife(enemy));
}

// The second bar goes on from its current length, so that many small hits look like one.
void EnemyHpObject::AddDamage(const BattleEnemyData& enemy) {
  trail_.cancel();
  trail_ = tween(object(), _DamageSlider->value(), showLife(enemy), 1, [this](float share) {
             _DamageSlider->set(share);
           }).ease(Ease::outSine);
}

// Life below 0 counts as 0, and a maximum below 1 as 1, which avoids a division by zero. 30 of 40
// is 0.75 and already yellow; 19 of 40 is 0.475 and orange.
float EnemyHpObject::showLife(const BattleEnemyData& enemy) {
  const float share =
      static_cast<float>(std::max(enemy.hp, 0)) / static_cast<float>(std::max(enemy.maxHp, 1));
  _EnemyHpSlider->set(share);
  _HpFillImage->color = share > 0.75f   ? HitPointMeter::GreenColor
                        : share >= 0.5f ? HitPointMeter::YellowColor
                                        : HitPointMeter::OrangeColor;
  return share;
}

}  // namespace Orvane
