#pragma once
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane {

// The bosses of a portal in a row, a card a stage. It comes to rest with a card in its middle, at first with
// that of the next boss, the only bright one.
class ChallengeBossListScroller : public Component {
 public:
  Ref<ScrollRect> m_scroll;
  Template m_elementPrefab;
  FIELDS(m_scroll, m_elementPrefab)

  void init(const std::vector<Net::Api::PortalBattleData::PortalBossSummary>& boss_list);
  int checkIndex() const;  // of the card nearest to the middle

 protected:
  void frame() override;

 private:
  float place() const;  // in cards
  void setPlace(float place);

  std::vector<Ref<Object>> m_elements;
  float m_elementWidth = 0;
};

}  // namespace Orvane
