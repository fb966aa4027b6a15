#pragma once
#include "engine/ui/ScrollRect.h"
#include "game/base/Engine.h"
#include "game/net/api/PortalBattleData.h"

namespace Orvane {

// A row of cards with the bosses of a portal, one for each stage. Always stops with a card in the middle; at
// first the card of the next boss, the only one that is not darkened.
class ChallengeBossListScroller : public Component {
 public:
  Ref<ScrollRect> m_scroll;
  Template m_elementPrefab;
  FIELDS(m_scroll, m_elementPrefab)

  void init(const std::vector<Net::Api::PortalBattleData::PortalBossSummary>& boss_list);
  int checkIndex() const;  // index of the card nearest to the middle

  // Moves a card to the middle. For buttons beside the row, which the lobby does not have at present.
  void setIndex(int index);
  void set0() { setIndex(0); }
  void set1() { setIndex(1); }
  void set2() { setIndex(2); }
  void set3() { setIndex(3); }
  void set4() { setIndex(4); }
  void operations(Operations& list) override {
    OPERATION(set0)
    OPERATION(set1)
    OPERATION(set2)
    OPERATION(set3)
    OPERATION(set4)
  }

 protected:
  void frame() override;

 private:
  float place() const;  // scroll position, counted in cards
  void setPlace(float place);

  std::vector<Ref<Object>> elements_;
  float elementWidth_ = 0;
};

}  // namespace Orvane
