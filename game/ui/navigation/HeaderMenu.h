#pragma once
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"

namespace Orvane {

// The player's values at the top of home and map: rank, coins, diamonds, access level. The values are set by
// GameManager::updateUIHeader.
class HeaderMenu : public Component {
 public:
  Ref<Text> m_userRank, m_userRankExp, m_haveCoin, m_haveDiamond, m_accessLevel;
  Ref<Image> m_userRankExpGauge, m_accessExpGauge;
  Ref<Button> m_diamondPurchase;
  FIELDS(m_userRank, m_userRankExp, m_haveCoin, m_haveDiamond, m_accessLevel, m_userRankExpGauge,
         m_accessExpGauge, m_diamondPurchase)

  void setHeaderMenuDraw(bool isDraw);  // slides in or out
  void setUserRank(int rank);
  void setUserRankExpBar(int maxValue, int value);
  void setHaveCoin(int num);
  void setHaveDiamond(int num);
  void setAccessLevel(int level);
  void setAccessLevelGauge(int maxValue, int value);

 protected:
  void created() override;
  void started() override;
  void destroyed() override;

 private:
  bool shown_ = true;
};

}  // namespace Orvane
