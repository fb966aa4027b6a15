#pragma once
#include <memory>

#include "engine/text/Text.h"
#include "engine/ui/Control.h"
#include "game/base/Engine.h"
#include "game/core/GameManager.h"
#include "game/net/api/GetPortalDetail2.h"

namespace Orvane {

class MapPortal;

// The lobby of a portal: its name and place, its bosses, its visitors, and buttons for everything else it
// offers. Shows the reply that the check-in has stored, which is kept while the player is at the portal.
class UIPortalInfomationLobby : public Component {
 public:
  using Response = Net::Api::GetPortalDetail2Response;

  // Set what the next lobby shows: a reply (a failed one clears the data), or a portal whose details the
  // lobby loads itself; null means the portal that was set last.
  static void setPortalDetailResponse(const Response& reply, CheckinType type);
  static void setShareFlag(bool isShare) { isShare_ = isShare; }
  static void setPortalInfo(std::shared_ptr<const MapPortal> portal);
  static void setPortalInfo(std::int64_t portalId);
  static std::shared_ptr<const Response> portalResponse() {
    return portalResponse_;
  }  // null, or a reply with details
  static std::string distanceText(float metres);

  Ref<Text> m_portalName, m_portalLevel, m_portalThema, m_portalDistance, m_portalCoolDown,
      m_portalPhoneNumber, m_portalAddress, m_storeInfomationText;
  Ref<Image> m_portalIcon;
  Ref<Object> m_portalOccupationIcon, m_portalMap, m_monpSummon, m_storeInfomationButton,
      m_storeInfomationOpenText, m_storeInfomationCloseText, m_storeInfomationObject, m_bossPanel;
  FIELDS(m_portalName, m_portalLevel, m_portalThema, m_portalDistance, m_portalCoolDown, m_portalPhoneNumber,
         m_portalAddress, m_storeInfomationText, m_portalIcon, m_portalOccupationIcon, m_portalMap,
         m_monpSummon, m_storeInfomationButton, m_storeInfomationOpenText, m_storeInfomationCloseText,
         m_storeInfomationObject, m_bossPanel)

  // How many bosses are left before the guardian, and whether a boss is there or the guardian is due. Unused
  // at present: the panel with the bosses counts its list.
  int remainBossToOwner() const;
  bool needLoadActorProcess() const;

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
  Step<> fetchDetail();
  void initPortalInfo();
  Step<> guide(const char* step);
  void InitEnd();
  void FadeEnd();
  bool takeTap();
  Step<> lockDuring(Step<> meanwhile);
  Step<> fight();
  Step<> shareMap();

  static inline std::shared_ptr<Response> portalResponse_;
  static inline std::shared_ptr<const MapPortal> beforePortalInfo_;
  static inline std::int64_t portalID_ = -1;
  static inline bool isShare_ = false;
  static inline bool isPortalSet_ = false;  // a portal or a reply has been set
  std::shared_ptr<Response> shown_;
  bool ready_ = false;  // the lobby accepts taps
};

}  // namespace Orvane
