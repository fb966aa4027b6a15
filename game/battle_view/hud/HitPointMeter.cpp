/*
 * Turns two pictures to angles that stand for shares of life. moveTo stores the numbers and
 * decides what moves slowly, and show writes the shares, angles and colour.
 */
#include "game/battle_view/hud/HitPointMeter.h"

namespace Orvane {

COMPONENT(HitPointMeter)

void HitPointMeter::SetInit(int maxhp, int nowHP) {
  moveTo(maxhp, nowHP);
  // moveTo has stored the numbers that fill() divides, but its animation is not wanted here.
  move_.cancel();
  show(fill(), fill());
}

void HitPointMeter::HP_Recover() { SetInit(maxHp_, maxHp_); }

void HitPointMeter::moveTo(int maxhp, int nowHP) {
  move_.cancel();
  maxHp_ = std::max(maxhp, 1);
  nowHp_ = nowHP;
  const float share = fill();
  if (share > hpFill_) {
    move_ = tween(object(), hpFill_, share, 1, [this](float life) { show(life, life); }).ease(Ease::outCubic);
    return;
  }
  show(share, damageFill_);
  // A further hit starts the wait again, and the trail goes on from where it stands.
  move_ = tween(object(), damageFill_, share, 1, [this](float trail) { show(hpFill_, trail); }).delay(1);
}

void HitPointMeter::show(float life, float trail) {
  hpFill_ = life;
  damageFill_ = trail;
  // With the default limits a share of 0.75 gives 180 - 135 = 45 degrees.
  m_hpMeter->object().setAngle(std::lerp(m_MinRad, m_MaxRad, life));
  m_damageEffectMeter->object().setAngle(std::lerp(m_MinRad, m_MaxRad, trail));
  m_damageEffectMeter->setEnabled(trail > life);
  m_hpMeter->color = life > 0.5f ? GreenColor : life >= 0.25f ? YellowColor : OrangeColor;
}

}  // namespace Orvane
