#pragma once
#include <optional>

#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/gacha/GachaLayoutData.h"

// One page of the gacha list: a machine's poster and period, and the button that shows its odds.
class UIGachaMachine : public Component {
 public:
  Ref<Text> m_gachaTerm;  // its parent is the frame around it
  Ref<Image> m_banner;
  Ref<Button> m_bDischarge;
  FIELDS(m_gachaTerm, m_banner, m_bDischarge)

  void SetGachaInfo(GachaLayoutData page);
  const GachaLayoutData& info() const { return info_.value(); }
  void OnTapButtonEvent(std::size_t index);  // 0: the single button, 1: the multi button

 private:
  Step<> showRates();
  Step<> draw(std::size_t index);

  std::optional<GachaLayoutData> info_;
};
