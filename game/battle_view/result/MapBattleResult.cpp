/*
 * Fills the player's result page from the outcome of a battle and adds a kill record for nests.
 * The map page answers what its base class asks: how much experience a rank needs and which dialog
 * announces a new one. The nest page builds on the map page: `initialize` passes the state on and
 * keeps two values of its own, and `show` plays the kill record before it hands over to the
 * inherited sequence.
 */
#include "game/battle/BattleManager.h"
#include "game/battle_view/result/PlayerRankUpDialog.h"
#include "game/battle_view/result/PlayerResultView.h"
#include "game/core/GameManager.h"

namespace Orvane {
namespace {

// The player's page after a battle on the map: rank, coins and dropped items.
class MapBattleResult : public PlayerResultView {
 public:
  Ref<Text> m_getCoin;
  FIELDS_OF(PlayerResultView, m_getCoin)

  void initialize(const ResultViewState& state) override {
    setGauge(state.playerParam.exp, state.playerParam.rank, "ランクが最大です");
    setItems(state.rewardParam.rewardDrop);
    m_getCoin->text = "+" + std::to_string(state.playerParam.coinGet);
  }

 protected:
  std::optional<int> needExp(int rank) const override {
    const MasterUserLevelTable* row = game().master.getUserLevelTable(rank);
    // A missing row, a last rank or a need of zero or less gives no value. The gauge divides by
    // this number, so zero must not get through.
    if (!row || !row->isNext || row->needExp <= 0) return {};
    return row->needExp;
  }

  Step<> createLevelUpDialog(BeforeAfter rank) override {
    PlayerRankUpDialog::create(*m_dialogParent, rank);
    co_return;
  }
};

// The player's page after a nest, with the number of defeated enemies on top.
class NestBattleResult : public MapBattleResult {
 public:
  Ref<Object> m_killTitle;
  Ref<Text> m_killRecord;
  Ref<Image> m_killUnder, m_newRecordStamp;
  FIELDS_OF(MapBattleResult, m_killTitle, m_killRecord, m_killUnder, m_newRecordStamp)

  void initialize(const ResultViewState& state) override {
    MapBattleResult::initialize(state);
    kills_ = game().battle->progress.deletedEnemy;
    newRecord_ = state.newRecord;
  }

  Step<> show() override {
    co_await openWindow(m_killTitle);
    co_await countUp(m_killRecord, kills_);
    co_await animate(beat, Ease::linear, [this](float share) { m_killUnder->amount = share; });
    if (newRecord_) {
      co_await pause(0.3f);
      m_newRecordStamp->object().setActive(true);
      co_await animate(beat, Ease::outBack, [this](float pressed) {
        // The scale falls from 1.5 to 1 as `pressed` goes from 0 to 1. Ease::outBack overshoots 1
        // on the way, so alpha is capped.
        m_newRecordStamp->object().setScale(1.5f - pressed / 2);
        m_newRecordStamp->color.a = std::min(pressed, 1.f);
      });
    }
    co_await MapBattleResult::show();
  }

 private:
  int kills_ = 0;
  bool newRecord_ = false;
};

}  // namespace

COMPONENT(MapBattleResult)
COMPONENT(NestBattleResult)

}  // namespace Orvane
