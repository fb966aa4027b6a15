#include "game/battle_view/productions/ProductionAccessLevelUP.h"
#include "game/battle_view/result/PlayerResultView.h"
#include "game/core/GameManager.h"
#include "game/ui/dialogs/Awaited.h"

namespace Orvane {
namespace {

// The player's page after a fight against a portal boss: the access level, and the rewards for finding the
// boss, for attacking it, and by luck.
class PortalBattleResult : public PlayerResultView {
 public:
  Sprite m_rareBoxSprite;
  Ref<Object> m_footerText;
  FIELDS_OF(PlayerResultView, m_rareBoxSprite, m_footerText)

  void initialize(const ResultViewState& state) override {
    setGauge(state.accessParam.exp, state.accessParam.level, "レベルが最大です");
    for (const RewardBox* box : setItems(state.rewardParam.rewardFinder)) box->found->setActive(true);
    setItems(state.rewardParam.rewardAttack);
    for (const RewardBox* box : setItems(state.rewardParam.rewardDrop)) box->lid->sprite = m_rareBoxSprite;
    m_footerText->setActive(true);
  }

  Step<> close() override {
    co_await closeWindow(*m_rewardWindow);
    co_await closeWindow(*m_rankWindow);
  }

 protected:
  std::optional<int> needExp(int level) const override {
    const MasterGameInfo& master = game().master;
    const MasterPortalAccessLevelInfo* row = master.getPortalAccessLevelInfo(level);
    if (!row || row->PortalAccessLvExp <= 0 || !master.getPortalAccessLevelInfo(level + 1)) return {};
    return row->PortalAccessLvExp;
  }

  Step<> createLevelUpDialog(BeforeAfter level) override {
    const Template production = co_await bundleAsset("ui/ui", "AccessLelelUp");
    if (!production) co_return;
    auto& shown = production.instantiate<ProductionAccessLevelUP>(m_dialogParent.get());
    shown.closingSound = "SE-5FILED_TAP";  // as after a rise of the rank
    shown.init(level.after);
  }
};

}  // namespace

COMPONENT(PortalBattleResult)

}  // namespace Orvane
