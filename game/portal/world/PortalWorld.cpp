/*
 * Offers the map plain functions for the portal features, so that it needs none of their classes.
 * They forward to PortalInfoManager for the list's state and to the card view for touches, and
 * they open the check-in and share screens.
 */
#include "game/map/PortalWorld.h"

#include "game/core/GameManager.h"
#include "game/portal/lists/UIPortalListView.h"
#include "game/portal/lists/UIPortalShareList.h"
#include "game/portal/lobby/PortalCheckinView.h"
#include "game/portal/world/PortalInfoManager.h"

namespace Orvane::PortalWorld {
namespace {

const UIPortalListView& cards() { return game().UIPortalList->get<UIPortalListView>(); }

}  // namespace

void refresh(GeoPos around) {
  PortalInfoManager::instance->StartUpdateInfo(around.Latitude, around.Longitude);
}
bool isReady() { return PortalInfoManager::instance->IsInitDone(); }
bool isFakePortalDue() { return PortalInfoManager::instance->isVuvavadaPortalAppearable(); }

bool areCardsOnView() { return cards().isOnView(); }
// A swipe in progress or a finger still down both count as holding the touch.
bool doCardsHoldTouches() { return cards().isSwipe() || !cards().isTouchEnd(); }
void closeCards() { UIPortalListView::closeView(); }

void openPendingCheckin() {
  // Taking the request out clears it, so one request opens the check-in only once.
  if (const auto pending = std::exchange(game().CallUIMainGame, {}))
    PortalCheckinView::Create(pending->m_callUIPotalID, pending->m_callUICheckinType,
                              pending->m_callUIShareID);
}

void openShareList(bool history) {
  // The tab is a static member, so it is set before the transition that brings up the list.
  UIPortalShareList::initTab =
      history ? UIPortalShareList::InitTab::HISTORY : UIPortalShareList::InitTab::SHARE;
  game().setUITransition(MENUTYPE::PORTALSHAREMENU);
}

}  // namespace Orvane::PortalWorld
