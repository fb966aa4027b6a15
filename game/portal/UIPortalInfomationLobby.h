#pragma once
#include <memory>

#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/net/api/GetPortalDetail2.h"

namespace Orvane {

// The inside of a portal: what place it is, its bosses, who has been here, and the ways to all else that it
// offers. It shows the reply that the check-in has left, which stays while the player is at the portal.
class UIPortalInfomationLobby : public Component {
 public:
  using Response = Net::Api::GetPortalDetail2Response;

  // A reply that failed leaves none.
  static void setPortalDetailResponse(const Response& reply, bool isShare);
  static std::shared_ptr<const Response> portalResponse() {
    return m_portalResponse;
  }  // has a detail, or is null
  static std::string distanceText(float metres);

  Ref<Text> m_portalName, m_portalLevel, m_portalThema, m_portalDistance, m_portalCoolDown, m_portalAddress,
      m_storeInfomationText;
  Ref<Image> m_portalIcon;
  Ref<Object> m_portalOccupationIcon, m_portalMap, m_monpSummon, m_storeInfomationButton,
      m_storeInfomationObject, m_bossPanel;
  FIELDS(m_portalName, m_portalLevel, m_portalThema, m_portalDistance, m_portalCoolDown, m_portalAddress,
         m_storeInfomationText, m_portalIcon, m_portalOccupationIcon, m_portalMap, m_monpSummon,
         m_storeInfomationButton, m_storeInfomationObject, m_bossPanel)

  void challenge();
  void showInformation();
  void showRanking();
  void showSummon();
  void showMap();
  void showVisitors();
  void storeInfomationButtonEvent();
  void operations(Operations& list) override {
    OPERATION(challenge)
    OPERATION(showInformation)
    OPERATION(showRanking)
    OPERATION(showSummon)
    OPERATION(showMap)
    OPERATION(showVisitors)
    OPERATION(storeInfomationButtonEvent)
  }

 protected:
  void started() override { run(Init()); }

 private:
  Step<> Init();
  void initPortalInfo();
  Step<> guide(const char* step);
  void InitEnd();
  void FadeEnd();
  bool takeTap();
  Step<> rest(Step<> meanwhile);
  Step<> fight();

  static inline std::shared_ptr<Response> m_portalResponse;
  static inline bool m_isShare = false;
  std::shared_ptr<Response> shown_;
  bool ready_ = false;  // takes taps
};

}  // namespace Orvane
