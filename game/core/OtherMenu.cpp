/*
 * Each shortcut's tap passes two checks: canMenuOpen() in the click handler, then isUIProcessing
 * in setTranstion(), before the game is asked to switch. The offer wall button has a path of its
 * own: it is registered with the GameController under a fixed key at the start and removed under
 * the same key in destroyed(). Badges are redrawn as a whole from one MenuBadgeInfo, first from a
 * default one.
 */
#include "game/core/OtherMenu.h"

#include "game/audio_fx/SoundManager.h"
#include "game/core/AppManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"

using namespace Orvane;

COMPONENT(OtherMenu)

void OtherMenu::created() { updateBadge({}); }

void OtherMenu::started() {
  opens(*m_rescue, MENUTYPE::RELIEFMENU);
  opens(*m_share, MENUTYPE::PORTALSHAREMENU);
  opens(*m_trophy, MENUTYPE::TROPHY);
  opens(*m_present, MENUTYPE::PRESENT);
  opens(*m_ruzarovode, MENUTYPE::PROFILE);
  opens(*m_steps, MENUTYPE::RUZAROVODE);
  initOfferWallObject();
}

void OtherMenu::opens(Button& button, MENUTYPE type) {
  button.onClick.add(*this, [this, type] {
    if (!game().state.canMenuOpen()) return;
    playSE(tapSound);
    setTranstion(type);
  });
}

// Does not ask canMenuOpen(); a caller other than the shortcut buttons has to do that itself.
void OtherMenu::setTranstion(MENUTYPE type) {
  if (!game().state.isUIProcessing) game().setUITransition(type);
}

void OtherMenu::initOfferWallObject() {
  AppManager& app = AppManager::getInstance();
  Object& wall = m_offerWallButton->object();
  const bool wanted = ADManager::enableOfferWallSdk() && app.CheckFunctionEnabled_OfferWallSdk() &&
                      app.CheckFunctionEnabled_OfferWall();
  // The connection only decides whether the button shows. The handler is added without it, so
  // offerWallOffer() asks isConnect() again at the tap.
  wall.setActive(wanted && app.ad.isConnect() && app.ad.enableOfferView());
  if (!wanted) return;
  GameController::getInstance()->addOfferWallObject(m_offerWallObjectKey, wall);
  m_offerWallButton->onClick.add(*this, [] { offerWallOffer(); });
}

void OtherMenu::offerWallOffer() {
  ADManager& wall = AppManager::getInstance().ad;
  if (!game().state.canMenuOpen() || !wall.isConnect()) return;
  playSE(SoundManager::TAP_OK);
  wall.viewOffer({});
}

void OtherMenu::destroyed() {
  // The controller may already be gone when the scene is torn down.
  if (GameController* controller = GameController::getInstance())
    controller->removeOfferWallObject(m_offerWallObjectKey);
}

void OtherMenu::updateBadge(const MenuBadgeInfo& mbi) {
  showBadge(RESCUE, mbi.portalMenu, "!");
  showBadge(SHARE, mbi.share, MenuBadgeInfo::text(mbi.shareCount));
  showBadge(TROPHY, mbi.tropy, MenuBadgeInfo::text(mbi.tropyCount));
  showBadge(PRESENT, mbi.present, MenuBadgeInfo::text(mbi.presentCount));
}

void OtherMenu::showBadge(OtherMenuType type, bool shown, const std::string& text) {
  // at() throws when an entry is missing, so both lists need entries for RESCUE to PRESENT, in the
  // order of the enumeration, before created() runs.
  m_badges.at(type)->setActive(shown);
  m_badgeCount.at(type)->text = text;
}
