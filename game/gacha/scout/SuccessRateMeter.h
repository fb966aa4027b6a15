#pragma once
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "game/base/Engine.h"

namespace Orvane {

// The chance of a scout as a number and as three bars on top of each other: the enemy's own rate, the rate
// with the bonus of the player's rank, and the rate with the gifts. Rates are percentages.
class SuccessRateMeter : public Component {
 public:
  Ref<Text> m_percentInteger, m_percentDecimal, _RankBounusText;
  Ref<Image> _BaseGage, _UserRankGage, _PlusGage;
  Ref<Image> _GageTopObject;  // covers the part above the total
  Ref<Object> m_topLine;      // the line at the total
  Ref<Object> m_percentArrow;
  FIELDS(m_percentInteger, m_percentDecimal, _RankBounusText, _BaseGage, _UserRankGage, _PlusGage,
         _GageTopObject, m_topLine, m_percentArrow)

  static std::string percentText(float rate);  // "12.5%"

  void BaseDataSetInit(float baseRate, float rankBonus);
  void SetSuccessRate(float rate);
  float SuccessRate() const { return nowPercent_; }  // 0 to 0.999: no chance is shown as certain

 private:
  float nowPercent_ = 0;
};

}  // namespace Orvane
