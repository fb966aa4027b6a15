#include "game/battle_view/hud/HitPointMeter.h"

namespace Orvane {

COMPONENT(HitPointMeter)

void HitPointMeter::SetInit(int maxhp, int nowHP) {
  moveTo(maxhp, nowHP);
  move_.cancel();
  show(fill(), fill());
}

void HitPointMeter::HP_Recover() { SetInit(m_maxhp, m_maxhp); }

void HitPointMeter::moveTo(int maxhp, int nowHP) {
  move_.cancel();
  m_maxhp = std::max(maxhp, 1);
  m_nowhp = nowHP;
  const float share = fill();
  if (share > m_hpFill) {
    move_ =
        tween(object(), m_hpFill, share, 1, [this](float life) { show(life, life); }).ease(Ease::outCubic);
    return;
  }
  show(share, m_damageFill);
  move_ = tween(object(), m_damageFill, share, 1, [this](float trail) { show(m_hpFill, trail); }).delay(1);
}

void HitPointMeter::show(float life, float trail) {
  m_hpFill = life;
  m_damageFill = trail;
  m_hpMeter->object().setAngle(std::lerp(m_MinRad, m_MaxRad, life));
  m_damageEffectMeter->object().setAngle(std::lerp(m_MinRad, m_MaxRad, trail));
  m_damageEffectMeter->setEnabled(trail > life);
  m_hpMeter->color = life > 0.5f ? GreenColor : life >= 0.25f ? YellowColor : OrangeColor;
}

}  // namespace Orvane
