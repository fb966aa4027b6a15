/*
 * Holds a copy of a portal's details for one screen and requests them only when they are absent or
 * belong to another portal. A new controller starts from the lobby's reply, and GetPortalDetail
 * checks that copy against the current portal before it calls back.
 */
#include "game/portal/lobby/PortalInfoController.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameManager.h"
#include "game/portal/lobby/UIPortalInfomationLobby.h"
#include "game/portal/world/PortalManager.h"
#include "game/ui/dialogs/Connecting_Anim.h"
#include "game/ui/navigation/FooterMenu.h"
#include "game/ui/navigation/LayerSet.h"
#include "game/ui/navigation/UIController.h"
#include "game/ui/navigation/UIPageFooter.h"

namespace Orvane {
namespace {

// Gives a screen its footer. The return button leads to the screen below, or to the map.
class PortalPage : public Component {
 public:
  bool isMenu = false;  // the screen was opened from the footer menu
  FIELDS(isMenu)

 protected:
  void started() override {
    // isMenu is read at the press, so it may still be set after this component has started.
    UIPageFooter::Create(object())->SetReturnEvent([this] {
      isMenu ? game().footerMenu->returnToMainScene() : object().get<UIController>().startFadeOut();
    });
  }
};

}  // namespace

COMPONENT(PortalPage)
COMPONENT(PortalInfoController)

Object& PortalInfoController::CreateMenu(const char* path) {
  return Template(path).instantiate(LayerSet::getParentCanvasPoint("UIFPoint"));
}

void PortalInfoController::created() {
  Instance = *this;
  if (const auto reply = UIPortalInfomationLobby::portalResponse()) PortalDetail = reply->detail;
}

Step<> PortalInfoController::GetPortalDetail(OnComplete callback) {
  const std::int64_t id = PortalManager::instance ? PortalManager::instance->getCurrentPortalId() : 0;
  // With details of portal 7 stored and portal 9 current, a request goes out. An id of 0 matches
  // whatever is stored and leads to a request only when nothing is.
  if (!PortalDetail || (id != 0 && PortalDetail->info.portal_id != id)) {
    const auto call = Net::Api::send<Net::Api::GetPortalDetail2>(nullptr, id);
    co_await replyTo(call);
    PortalDetail = call->GetResponse().detail;
    if (!PortalDetail) {
      AppManager::getInstance().createErrorDialog(returnMap, {}, &call->GetResponse());
      // The callback is not run on this path, so callers may dereference PortalDetail unchecked.
      co_return;
    }
  }
  callback();
}

void PortalInfoController::setCachePotalDetail(const Net::Api::GetPortalDetail2Response& reply) {
  // A failed reply leaves the earlier details in place.
  if (Instance && reply.success) Instance->PortalDetail = reply.detail;
}

void PortalInfoController::returnMap() {
  playSE(cancelSound);
  game().setUITransition(MENUTYPE::MAP);
}

}  // namespace Orvane
