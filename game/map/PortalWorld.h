#pragma once
#include "game/map/GeoPos.h"

// Everything that the map uses of the portals.
namespace Orvane::PortalWorld {

// Loads the list of portals again when the view has moved far enough; with `around`, always, for that place.
void refresh(GeoPos around = {});
bool isReady();  // the first list of portals is on the map
bool isFakePortalDue();

bool areCardsOnView();
bool doCardsHoldTouches();
void closeCards();

void openPendingCheckin();  // opens the portal that the home scene has asked for
void openShareList(bool history);

}  // namespace Orvane::PortalWorld
