/*
 * Shows a chance in percent as digits and stacked bars, and tints a pulsing frame around the
 * screen by it. BaseDataSetInit fills the two lower bars once per offer, while SetSuccessRate
 * rewrites the digits and slides the top bar. SetSuccessRate also stores the chance as a fraction,
 * which the frame effect reads again on every frame.
 */
#include "game/gacha/scout/SuccessRateMeter.h"

#include <fmt/format.h>

#include <numbers>

namespace Orvane {

COMPONENT(SuccessRateMeter)

std::string SuccessRateMeter::percentText(float rate) { return fmt::format("{:.5g}%", rate); }

void SuccessRateMeter::BaseDataSetInit(float baseRate, float rankBonus) {
  _BaseGage->amount = std::min(baseRate / 100, 1.f);
  // The bonus bar contains the base bar: a base of 30 and a bonus of 5 fill 0.3 and 0.35.
  _UserRankGage->amount = std::min((baseRate + rankBonus) / 100, 1.f);
  _RankBounusText->text = "ランクボーナス+" + percentText(rankBonus);
}

void SuccessRateMeter::SetSuccessRate(float rate) {
  // Rounds down to tenths. The small addition prevents that a float error turns 53 into 52.9.
  const int tenths = std::clamp(static_cast<int>(rate * 10 + 0.01f), 0, 999);
  // 537 tenths become 0.537 and the texts "53" and ".7%"; a rate of 100 stops at 999 tenths, shown
  // as 99.9%.
  nowPercent_ = static_cast<float>(tenths) / 1000;
  m_percentInteger->text = fmt::format("{:02}", tenths / 10);
  m_percentDecimal->text = fmt::format(".{}%", tenths % 10);

  // A slide left from an earlier call would otherwise go on writing the same bars.
  cancelTweens(object());
  m_topLine->setActive(nowPercent_ < 0.999f);
  tween(object(), _PlusGage->amount, nowPercent_, 0.2f, [this](float share) {
    _PlusGage->amount = share;
    _GageTopObject->amount = 1 - share;
    m_percentArrow->setAnchors({share, 1}, {share, 1});
    m_topLine->setAnchors({share, 0.5f}, {share, 0.5f});
    // The line widens from 45 to 55 while the share goes from 0.65 to 0.75; at 0.7 it is 50.
    m_topLine->setSize({45 + 10 * std::clamp((share - 0.65f) / 0.1f, 0.f, 1.f), m_topLine->size().y});
  }).ease(Ease::outCubic);
}

namespace {

// The glow at the sides of the screen. A better chance makes its colour warmer and its pulse quicker.
class BackFrameEffect : public Component {
 public:
  Ref<SuccessRateMeter> m_successRate;
  Ref<Image> m_leftFrame, m_topFrame, m_rightFrame;
  float m_targetHSVColorMin = 0, m_targetHSVColorMax = 0;  // hues in degrees
  FIELDS(m_successRate, m_leftFrame, m_topFrame, m_rightFrame, m_targetHSVColorMin, m_targetHSVColorMax)

 protected:
  void frame() override {
    const float rate = m_successRate->SuccessRate();
    // Adding up the phase lets a new rate change the speed without a jump in the pulse.
    pulses_ += world().frameSeconds() * (0.5f + rate / 2);
    const float pulse = 0.8f + 0.2f * std::cos(pulses_ * 2 * std::numbers::pi_v<float>);
    const Color glow = ofHue(m_targetHSVColorMin + rate * (m_targetHSVColorMax - m_targetHSVColorMin));
    for (const Ref<Image> piece : {m_leftFrame, m_topFrame, m_rightFrame})
      piece->color = glow.withAlpha(0.75f * pulse);
  }

 private:
  static Color ofHue(float degrees) {
    // Each channel is the same curve, shifted. For 120 degrees the sixths are 1, 5 and 3, which
    // give 0, 1 and 0: green.
    const auto channel = [degrees](float offset) {
      const float sixth = std::fmod(offset + degrees / 60, 6.f);
      return 1 - std::clamp(std::min(sixth, 4 - sixth), 0.f, 1.f);
    };
    return {channel(5), channel(3), channel(1), 1};
  }

  float pulses_ = 0;
};

}  // namespace

COMPONENT(BackFrameEffect)

}  // namespace Orvane
