/*
 * Answers the map's portal calls with fixed values: refresh() ignores the place and sets city id
 * 1, and openShareList() opens the same menu whatever its flag.
 */
#include "game/map/PortalWorld.h"

#include "game/core/GameManager.h"
#include "game/map/DataManager.h"

namespace Orvane::PortalWorld {

void refresh(GeoPos) { DataManager::instance->monster.SetCityId(1); }
bool isReady() { return true; }
bool isFakePortalDue() { return false; }

bool areCardsOnView() { return false; }
bool doCardsHoldTouches() { return false; }
void closeCards() {}

void openPendingCheckin() {}
void openShareList(bool) { game().setUITransition(MENUTYPE::PORTALSHAREMENU); }

}  // namespace Orvane::PortalWorld
