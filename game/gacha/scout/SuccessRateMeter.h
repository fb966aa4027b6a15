#pragma once
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"

namespace Orvane {

// The chance of a scout as a number and as three bars over one another: what the enemy gives by itself, with
// the bonus of the player's rank, and with the gifts. Rates are per cent.
class SuccessRateMeter : public Component {
 public:
  Ref<Text> m_percentInteger, m_percentDecimal, _RankBounusText;
  Ref<Image> _BaseGage, _UserRankGage, _PlusGage;
  Ref<Image> _GageTopObject;  // covers what is missing
  Ref<Object> m_topLine;      // stands at the total
  Ref<Object> m_percentArrow;
  FIELDS(m_percentInteger, m_percentDecimal, _RankBounusText, _BaseGage, _UserRankGage, _PlusGage,
         _GageTopObject, m_topLine, m_percentArrow)

  static std::string percentText(float rate);  // "12.5%"

  void BaseDataSetInit(float baseRate, float rankBonus);
  void SetSuccessRate(float rate);
  float SuccessRate() const { return m_nowPercent; }  // from 0 to 0.999: nothing is ever shown as sure

 private:
  float m_nowPercent = 0;
};

}  // namespace Orvane
