#pragma once
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/Slider.h"
#include "game/base/Engine.h"
#include "game/core/GameManager.h"
#include "game/net/api/PortalCheckin.h"

namespace Orvane {

// Shows the rewards of a check-in: items fly out of an arch, and the gauge of the access level fills. A tap
// closes the view, which then destroys itself.
class CheckinView : public Component, public BackListener {
 public:
  Ref<Button> m_nextButton;
  Ref<CanvasGroup> m_backCanvas;  // the texts, shown after the items
  Ref<Object> m_ProductionPoint, m_crystalPoint, m_sharePortalNameArea;
  Ref<Text> m_portalName, m_sharePortalName, m_getExp, m_nowRank, m_remainingExpString, m_remainingExp,
      m_getCrystal;
  Ref<Slider> m_expBar;
  std::vector<Ref<Object>> m_rewardItemPoints;
  FIELDS(m_nextButton, m_backCanvas, m_ProductionPoint, m_crystalPoint, m_sharePortalNameArea, m_portalName,
         m_sharePortalName, m_getExp, m_nowRank, m_remainingExpString, m_remainingExp, m_getCrystal, m_expBar,
         m_rewardItemPoints)

  void setResponse(const Net::Api::PortalCheckinResponse& res, CheckinType type);
  void setPortalName(const std::string& name);
  void SetSharePortalName(const std::string& name);  // on the plate that appears when friends got a share

  void onButtonEvent();
  void operations(Operations& list) override { OPERATION(onButtonEvent) }
  bool backPressed() override { return onButtonEvent(), true; }

 protected:
  void started() override { run(present()); }

 private:
  Step<> present();
  Step<> play(int part);
  Step<> fillGauge();
  void showGauge(int level, float exp);
  void onKeyEvent(const std::string& event);

  Ref<Skeleton> production_, crystal_;
  Net::Api::BeforeAfter level_, exp_;
  std::size_t icons_ = 0;
  bool nextOK_ = false, partOver_ = false;
};

}  // namespace Orvane
