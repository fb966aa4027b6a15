#pragma once
#include "engine/draw/Image.h"
#include "game/base/Engine.h"

namespace Orvane {

// The party's life as half a ring, which turns out of sight as life is lost. Damage shows at once and leaves
// a red part, which follows a second later; a heal fills the ring slowly.
class HitPointMeter : public Component {
 public:
  static constexpr engine::Color GreenColor{11 / 255.f, 226 / 255.f, 0, 1}, YellowColor{1, 210 / 255.f, 0, 1},
      OrangeColor{1, 144 / 255.f, 0, 1};

  Ref<Image> m_hpMeter, m_damageEffectMeter;
  float m_MinRad = 180, m_MaxRad = 0;  // degrees
  FIELDS(m_hpMeter, m_damageEffectMeter, m_MinRad, m_MaxRad)

  void SetInit(int maxhp, int nowHP);
  void moveTo(int maxhp, int nowHP);
  void HP_Recover();  // full at once

  // To try the meter by itself.
  void DebugDamage100() { add(-100); }
  void DebugDamage500() { add(-500); }
  void DebugDamage1000() { add(-1000); }
  void DebugDamage3000() { add(-3000); }
  void HP_Recover200() { add(200); }

 private:
  void add(int life) { moveTo(maxHp_, std::clamp(nowHp_ + life, 0, maxHp_)); }
  float fill() const { return static_cast<float>(nowHp_) / static_cast<float>(maxHp_); }
  void show(float life, float trail);

  int maxHp_ = 3000, nowHp_ = 3000;
  float hpFill_ = 1, damageFill_ = 1;
  Tween move_;
};

}  // namespace Orvane
