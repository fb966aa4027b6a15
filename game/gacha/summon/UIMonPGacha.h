#pragma once
#include <optional>

#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/net/api/RuzarovodeGenerateItem.h"

// The altar at a portal, where the player spends the monster points from walking to summon
// an item or a monster.
class UIMonPGacha : public Component {
 public:
  Ref<Object> m_bg;
  Ref<CanvasGroup> m_cg;  // all but the background
  Ref<Text> m_nowMonP, m_monPCost;
  Ref<Image> m_monPGauge;
  Ref<Skeleton> m_monP_SummonUI;
  Ref<CanvasGroup> m_prizeIcon;
  FIELDS(m_bg, m_cg, m_nowMonP, m_monPCost, m_monPGauge, m_monP_SummonUI, m_prizeIcon)

  void SummonButtonEvent() { run(summon()); }
  void peepReward();
  void HideMenu(bool visible);  // fades all but the background out, or in again
  void operations(Operations& list) override {
    OPERATION(SummonButtonEvent)
    OPERATION(peepReward)
  }

 protected:
  void started() override;
  void frame() override;
  void destroyed() override;

 private:
  using Summon = std::shared_ptr<const Orvane::Net::Api::RuzarovodeGenerateItem>;

  Step<> Inititialize();
  Step<Orvane::Net::Api::OrvApiBase::APIResponseBase> checkGenerator();
  Step<> summon();
  Step<> StartSummonAnimation(Summon call);
  Step<> tellResult(Summon call);
  void showPoints(float points);

  std::int64_t portal_ = 0;
  std::optional<int> cost_;  // of a summon, when the server has told it
  std::vector<Orvane::UserItemInfo::Stack> shownItems_;
};
